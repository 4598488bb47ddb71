#include "modules/map/summon/SummonBuildingBannerViewModel.h"

#include "ui/Texts.h"

namespace Palvo {

void SummonBuildingBannerViewModel::Show(const char* header, const QString& title, const char* tint) {
    SetHeaderText(header);
    SetCallingCardText(title);
    SetTint(tint);
}

void SummonBuildingBannerViewModel::SelectBanner(SummonedBuildingType type) {
    using Tier = OutpostTierLevelEnum;
    SetShouldShowLocation(type == SummonedBuildingType::Base || type == SummonedBuildingType::MovedBase);
    switch (type) {
    case SummonedBuildingType::Base:
        return Show("THIS LAND IS YOURS", "YOUR NEW BASE", "go");
    case SummonedBuildingType::MovedBase:
        return Show("YOU HAVE ARRIVED", "YOUR BASE HAS MOVED", "go");
    case SummonedBuildingType::CardDealer:
        return Show("YOU SUMMONED A", "CARD DEALER", "magic");
    case SummonedBuildingType::OutlawTrader:
        return Show("YOU SUMMONED AN", "OUTLAW TRADER", "battle");
    case SummonedBuildingType::Outpost: {
        const Tier tier = OutpostRarity == Tier::None ? Tier::Common : OutpostRarity;
        const char* tint = tier == Tier::Uncommon    ? "go"
                           : tier == Tier::Rare      ? "map"
                           : tier == Tier::Epic      ? "magic"
                           : tier == Tier::Legendary ? "gold"
                                                     : "stone";
        return Show("YOU BUILT", QString::fromStdString(ToString(tier)).toUpper() + " OUTPOST", tint);
    }
    }
}

void SummonBuildingBannerViewModel::SetupLocationText(const std::string& city, const std::string& state,
                                                      const std::string& country) {
    SetBaseCityName(QString::fromStdString(city));
    const bool hasState = !state.empty();
    GetTextOr(_textProvider, this, hasState ? "State." + state : country, hasState ? state : country)
        .Then(this, [this](const std::string& name) {
            SetBaseSecondaryLocationName(QString::fromStdString(name));
        });
}

} // namespace Palvo

#include "moc_SummonBuildingBannerViewModel.cpp"

#include "modules/map/hud/BaseViewButtonViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "foundation/contracts/GameState.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {
namespace {

using Alert = AlertTypeEnum;

const std::vector<Alert> news = {Alert::BuildingConstructionComplete,
                                 Alert::NewTroopDiscovered,
                                 Alert::OutpostConstructionComplete,
                                 Alert::OutpostAtMaximumCapacity,
                                 Alert::CitizenAvailable,
                                 Alert::TaxAtMaximumCapacity,
                                 Alert::TreasuryUnlocked,
                                 Alert::LumberYardUnlocked,
                                 Alert::StoneStorageUnlocked,
                                 Alert::HouseUnlocked,
                                 Alert::BarracksUnlocked,
                                 Alert::UniversityUnlocked,
                                 Alert::TrainingGroundUnlocked,
                                 Alert::WallUnlocked,
                                 Alert::TurretUnlocked,
                                 Alert::MortarUnlocked,
                                 Alert::BarrelRocketUnlocked,
                                 Alert::SentryPostUnlocked,
                                 Alert::FirstOutpostBuilt,
                                 Alert::MultiSelectWallsNewFeature,
                                 Alert::LabResearchAvailable,
                                 Alert::LabResearchComplete};

} // namespace

BaseViewButtonViewModel::BaseViewButtonViewModel(
    Travel& travel, const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
    IPlayerBaseInfoProvider& playerBaseInfoProvider)
    : _travel(travel), _alertIcon(alertIcons.Create(news)) {
    playerBaseInfoProvider.OnBaseCreated.Subscribe(this, [this] { SetBaseButtonActive(true); });
    playerBaseInfoProvider.HasBase().Then(this, [this](bool hasBase) {
        if (hasBase) SetBaseButtonActive(true);
    });
}

void BaseViewButtonViewModel::OnBaseButtonPressed() {
    _alertIcon->SetShowArrow(false);
    _alertIcon->SetParentOverride(false);
    _travel.ToOwnBase();
}

} // namespace Palvo

#include "moc_BaseViewButtonViewModel.cpp"

#include "screens/events/ContestPrizeDetailsViewModel.h"

#include "api/records/inventory/LootCrates.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Navigator.h"
#include "stores/events/ISeasonalContestProvider.h"

namespace Palvo {

std::pair<QString, int> AmountOf(const ContestPrizeItem& prize) {
    if (!prize.Items.empty()) {
        const InventoryItem& item = prize.Items.front();
        return {(item.IsMoney() ? "$" : "") + QString::number(item.Count), int(item.ItemType)};
    }
    if (prize.Resources.empty()) return {};
    const Resource& resource = prize.Resources.front();
    return {QString::number(resource.ResourceValue), int(resource.ResourceType)};
}

void ContestPrizeDetailsViewModel::Setup(int placing, EventTypeEnum contest) {
    const bool isForEach = contest != EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
    SetLeaderboardPlacing(placing);
    SetShouldShowTerms(isForEach);
    SetIsPerPersonPrize(isForEach);
    SetRewardCount("");
    SetItemType(0);
    _shown.Renew();
    _contest.GetPrize(placing).Then(
        &_shown,
        [this](const ContestPrizeItem& prize) {
            const auto [amount, type] = AmountOf(prize);
            SetRewardCount(amount);
            SetItemType(type);
        },
        [](const std::exception&) {}); // there is none for this place
}

void ContestPrizeDetailsViewModel::OnTermsAndConditionsPressed() { _contest.OpenTermsAndConditions(); }
void ContestPrizeDetailsViewModel::OnCloseButtonPressed() { _navigator.Back(); }

} // namespace Palvo

#include "moc_ContestPrizeDetailsViewModel.cpp"

#include "screens/army/TrainingGroundViewModel.h"

#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/army/TroopNames.h"

#include <algorithm>
#include <functional>

namespace Palvo {
namespace {

constexpr float FarthestMelee = 1.5f;

// How many levels the cards are worth. Troops at their top level come last.
int UpgradesReady(const TrainingListEntryViewModel& card) {
    return card.GetNotMaxedOut() ? card.GetCardCount() / card.GetNextLevelCardCount() : -card.GetCardCount();
}

bool IsOnTab(const TrainingListEntryViewModel& card, int tab) {
    return tab == 1 || (tab == 0) == (card.Troop().Range <= FarthestMelee);
}

} // namespace

TrainingListEntryViewModel::TrainingListEntryViewModel(TroopTypeEnum type, TrainingServices& services)
    : _valueTroopType(int(type)), _services(services) {
    ShowNameOf(type, services.Texts, this, *this, &TrainingListEntryViewModel::SetTroopName);
    Refresh();
}

void TrainingListEntryViewModel::Refresh() {
    const uint32_t level = _services.Armory.LevelOf(Type());
    const TroopUnit* troop = _services.Armory.StatsOf(Type(), level);
    SetAvailable(troop != nullptr);
    if (!troop) return;
    _troop = *troop;
    const TroopUnit* next = _services.Armory.StatsOf(Type(), level + 1);
    const int needed = next ? std::max(0, next->CardsRequiredForUpgrade) : 0;
    SetLevel(int(level));
    SetCardCount(_services.Armory.CountOf(InventoryItemTypeEnum(Type())));
    SetNextLevelCardCount(needed);
    SetNotMaxedOut(needed > 0);
    SetCanUpgrade(GetCardCount() >= needed);
    SetCardCountRatioString(QString("%1/%2").arg(GetCardCount()).arg(needed));
    SetCardCountRatio(needed > 0 ? std::min(1.f, float(GetCardCount()) / float(needed)) : 1);
}

void TrainingListEntryViewModel::OnCardPressed() { _services.SoldierInfo.OpenPageOf(_troop, true); }

TrainingGroundViewModel::TrainingGroundViewModel(TrainingServices& services) : _services(services) {
    services.Armory.OnChanged.Subscribe(this, &TrainingGroundViewModel::RefreshCards);
}

// The order stays while the player looks at the cards.
void TrainingGroundViewModel::RefreshCards() {
    if (!GetIsKnown() && _services.Armory.IsKnown()) return ShowTab(GetActiveTabIndex());
    for (const Owned<TrainingListEntryViewModel>& card : _possibleEntries) card->Refresh();
}

void TrainingGroundViewModel::ShowTab(int index) {
    SetIsKnown(_services.Armory.IsKnown());
    for (const TroopTypeEnum troop : _services.Armory.RecruitableTroops())
        if (std::ranges::none_of(_possibleEntries, [&](const auto& card) { return card->Type() == troop; }))
            _possibleEntries.push_back(MakeOwned<TrainingListEntryViewModel>(troop, _services));
    RefreshCards();
    std::vector<TrainingListEntryViewModel*> shown;
    for (const Owned<TrainingListEntryViewModel>& card : _possibleEntries)
        if (card->GetAvailable() && IsOnTab(*card, index)) shown.push_back(card.get());
    std::ranges::stable_sort(shown, std::greater(), [](const TrainingListEntryViewModel* card) {
        return std::pair(UpgradesReady(*card), card->GetCardCount());
    });
    ListEntries().Set({shown.begin(), shown.end()});
    SetActiveTabIndex(index);
}

void TrainingGroundViewModel::OnExitButtonPressed() {
    _services.Navigator.Open(CurrentExitIntent == ExitIntent::BaseViewEditingBase ? "EditingBase"
                                                                                  : "PlayerBaseView");
}

} // namespace Palvo

#include "moc_TrainingGroundViewModel.cpp"

#include "modules/empire/war/StrongholdWarCompletePopupViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "core/Errors.h"
#include "modules/empire/war/StrongholdWarDetailsEmpireEntryViewModel.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/Navigator.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/shop/ILootCrateItemProvider.h"
#include "ui/ErrorNotices.h"

#include <utility>

namespace Palvo {

StrongholdWarCompletePopupViewModel::StrongholdWarCompletePopupViewModel(const Needs& needs) : _needs(needs) {
    SetPlayerEmpireEntry(new StrongholdWarDetailsEmpireEntryViewModel(false));
    SetOpponentEmpireEntry(new StrongholdWarDetailsEmpireEntryViewModel(true));
    for (QObject* entry : {GetPlayerEmpireEntry(), GetOpponentEmpireEntry()}) entry->setParent(this);
}

void StrongholdWarCompletePopupViewModel::Setup(const Ref<EventDetails>& war) {
    if (GetIsActive() && _war && _war->EventId != war->EventId) return;
    if (!_war || _war->EventId != war->EventId) SetHasCollected(false);
    _war = war;
    SetIsPlayerEmpireWinner(war->IsStrongholdWarWinner());
    SetIsOpponentEmpireWinner(war->IsOpponentStrongholdWarWinner());
    GetPlayerEmpireEntry()->Show(*war);
    GetOpponentEmpireEntry()->Show(*war);
    SetIsActive(true);
}

// The crate's scene ends in the same way whatever the server has said. What it said counts.
void StrongholdWarCompletePopupViewModel::OnCollectButtonPressed() {
    if (!_war || GetHasCollected() || std::exchange(_isCollecting, true)) return;
    _refusal = nullptr;
    _needs.Crates.SetLootCrateBuildingType(GetIsPlayerEmpireWinner()
                                               ? TileEntityTypeEnum::StrongholdWarWinnerCrate
                                               : TileEntityTypeEnum::StrongholdWarLoserCrate);
    _needs.Navigator.Open("StrongholdWarLootCrate");
    const uint32_t tier = _war->StrongholdWarPlayerTierReached();
    const auto* prizes = _war->EventPrizes.Find(tier);
    const std::string prize = prizes && !prizes->IsEmpty() ? std::to_string(prizes->begin()->first) : "0";
    _needs.City.GetEmpire()
        .Then(this,
              [war = _war, tier, prize](const Ref<IEmpireServiceEntry>& empire) {
                  return empire->CollectEventTierReward(war->EventId, std::to_string(tier), prize);
              })
        .Then(this,
              [this](const Ref<ClaimEventPrize>& claimed) {
                  SetHasCollected(true);
                  _needs.Crates.SetLootCrateItem(claimed->PrizeRewardsCollected);
              })
        .Catch(this, [this](const std::exception_ptr& error) {
            _refusal = error;
            _needs.Crates.CancelLootCrateItem(error);
        })
        .Finally(this, [this] { _isCollecting = false; });
}

void StrongholdWarCompletePopupViewModel::ReturnFromCrate() {
    SetIsActive(true);
    if (_refusal) _needs.Notices.ShowReason(std::exchange(_refusal, nullptr));
}

void StrongholdWarCompletePopupViewModel::OnContinueButtonPressed() {
    SetIsActive(false);
    _needs.Navigator.Home();
}

} // namespace Palvo

#include "moc_StrongholdWarCompletePopupViewModel.cpp"

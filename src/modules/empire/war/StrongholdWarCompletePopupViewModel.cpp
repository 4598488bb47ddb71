#include "modules/empire/war/StrongholdWarCompletePopupViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "core/Errors.h"
#include "modules/empire/war/StrongholdWarDetailsEmpireEntryViewModel.h"
#include "screens/loot_crate/AwaitCrate.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"

#include <utility>

namespace Palvo {

StrongholdWarCompletePopupViewModel::StrongholdWarCompletePopupViewModel(const Needs& needs) : _needs(needs) {
    SetPlayerEmpireEntry(new StrongholdWarDetailsEmpireEntryViewModel(false));
    SetOpponentEmpireEntry(new StrongholdWarDetailsEmpireEntryViewModel(true));
    for (QObject* entry : {GetPlayerEmpireEntry(), GetOpponentEmpireEntry()}) entry->setParent(this);
}

void StrongholdWarCompletePopupViewModel::Reset() {
    _isClosed = false;
    SetIsActive(false);
}

void StrongholdWarCompletePopupViewModel::Setup(const Ref<EventDetails>& war) {
    const bool isSame = _war && _war->EventId == war->EventId;
    if (isSame ? _isClosed : GetIsActive()) return;
    SetHasCollected(isSame && GetHasCollected());
    _war = war;
    const auto* prizes = war->StrongholdWarPrizesObtained();
    SetHasPrize(prizes && !prizes->IsEmpty());
    SetIsPlayerEmpireWinner(war->IsStrongholdWarWinner());
    SetIsOpponentEmpireWinner(war->IsOpponentStrongholdWarWinner());
    GetPlayerEmpireEntry()->Show(*war);
    GetOpponentEmpireEntry()->Show(*war);
    SetIsActive(true);
}

// The page lies there until the crate covers it, and stays what it was when the player pressed.
void StrongholdWarCompletePopupViewModel::SetHasCollected(const bool& hasCollected) {
    _valueHasCollected = hasCollected;
    if (!_needs.Navigator.IsOn("StrongholdWarLootCrate")) OnPropertyChanged("HasCollected");
}

// The crate's scene ends in the same way whatever the server has said. What it said counts.
void StrongholdWarCompletePopupViewModel::OnCollectButtonPressed() {
    if (!GetHasPrize() || GetHasCollected() || std::exchange(_isCollecting, true)) return;
    _refusal = nullptr;
    AwaitCrate(_needs.Crates, _needs.Navigator, this,
               GetIsPlayerEmpireWinner() ? TileEntityTypeEnum::StrongholdWarWinnerCrate
                                         : TileEntityTypeEnum::StrongholdWarLoserCrate,
               "StrongholdWarLootCrate", [this] { return Collect(); })
        .Catch(this,
               [this](const std::exception_ptr& error) {
                   if (GetHasCollected()) return;
                   if (!_needs.Navigator.IsOn("StrongholdWarLootCrate"))
                       return _needs.Notices.ShowReason(error);
                   _refusal = error; // the player hears of it when the page has closed
               })
        .Finally(this, [this] { _isCollecting = false; });
}

Promise<Ref<GeneratedLootCrateItem>> StrongholdWarCompletePopupViewModel::Collect() {
    const uint32_t tier = _war->StrongholdWarPlayerTierReached();
    const std::string prize = std::to_string(_war->StrongholdWarPrizesObtained()->begin()->first);
    return _needs.City.GetEmpire()
        .Then(this,
              [war = _war, tier, prize](const Ref<IEmpireServiceEntry>& empire) {
                  return empire->CollectEventTierReward(war->EventId, std::to_string(tier), prize);
              })
        .Then(this, [this](const Ref<ClaimEventPrize>& claimed) {
            SetHasCollected(true);
            if (!claimed->PrizeRewardsCollected) throw Error("The answer does not tell what the prize was");
            return claimed->PrizeRewardsCollected;
        });
}

void StrongholdWarCompletePopupViewModel::ReturnFromCrate() {
    OnPropertyChanged("HasCollected");
    SetIsActive(true);
    if (_refusal) _needs.Notices.ShowReason(std::exchange(_refusal, nullptr));
}

void StrongholdWarCompletePopupViewModel::OnExitButtonPressed() {
    _isClosed = true;
    SetIsActive(false);
}

void StrongholdWarCompletePopupViewModel::OnContinueButtonPressed() {
    SetIsActive(false);
    _needs.Navigator.Home();
}

} // namespace Palvo

#include "moc_StrongholdWarCompletePopupViewModel.cpp"

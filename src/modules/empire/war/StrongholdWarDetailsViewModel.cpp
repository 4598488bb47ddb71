#include "modules/empire/war/StrongholdWarDetailsViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/war/WayToStronghold.h"
#include "screens/Navigator.h"
#include "screens/army/ArmySignals.h"
#include "stores/UnderWay.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/Texts.h"

#include <algorithm>
#include <utility>

namespace Palvo {

using Intent = StrongholdWarEntryIntent;

namespace {

using Amounts = OrderedMap<int, int>; // by kind

template <class Kind> void NoteFirst(Amounts& amounts, Kind kind, int amount) {
    if (!amounts.Contains(int(kind))) amounts.Add(int(kind), amount);
}

QVariantList Shown(const Amounts& amounts) {
    QVariantList shown;
    for (const auto& [kind, amount] : amounts) shown.push_back(QVariantList{kind, amount});
    return shown;
}

} // namespace

StrongholdWarDetailsViewModel::StrongholdWarDetailsViewModel(const Needs& needs) : _needs(needs) {
    SetAttackPopup(&needs.Attack);
    SetAttackResultsPopup(&needs.Results);
    SetEmpireDetailPopup(&needs.EmpireDetail);
    SetCompletePopup(&needs.Complete);
    for (const bool isOpponent : {false, true}) {
        auto* entry = new StrongholdWarDetailsEmpireEntryViewModel(isOpponent);
        entry->setParent(this);
        isOpponent ? SetOpponentEmpireEntry(entry) : SetPlayerEmpireEntry(entry);
        entry->OnBasePressed.Subscribe(this, [this, isOpponent](int tier) { LookAt(tier, isOpponent); });
        auto* sameAtTheEnd =
            isOpponent ? needs.Complete.GetOpponentEmpireEntry() : needs.Complete.GetPlayerEmpireEntry();
        for (auto* each : {entry, sameAtTheEnd})
            each->OnInfoPressed.Subscribe(this, [this, isOpponent] { ShowEmpire(isOpponent); });
    }
    needs.Intent.Subscribe(this, [this](Intent intent) { _intent = intent; });
    needs.Empires.OnActiveEventUpdated.Subscribe(this,
                                                 [this](const Ref<EventDetails>& event) { Take(event); });
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &StrongholdWarDetailsViewModel::LookForCrate);
}

// The player may have been told to ask for it again, and it lies in their bag.
void StrongholdWarDetailsViewModel::LookForCrate() {
    if (!_needs.Complete.War() || !_needs.Complete.GetHasPrize() || _needs.Complete.GetHasCollected()) return;
    _needs.SetEmpire.Fire(nullptr);
    _needs.City.GetEmpire()
        .Then(this,
              [this, id = _needs.Complete.War()->EventId](const Ref<IEmpireServiceEntry>& empire) {
                  const Ref<EventDetails> event = empire->ActiveEvent();
                  const bool isThere = event && event->EventId == id && empire->IsPrizeClaimable();
                  if (!isThere && _needs.Complete.War()->EventId == id) _needs.Complete.SetHasCollected(true);
              })
        .Catch(this, [](const std::exception&) {});
}

// It stays what it is while the player looks at something in it, and only tells what is new.
void StrongholdWarDetailsViewModel::Take(const Ref<EventDetails>& event) {
    const bool isWar = event && event->EventType == EventTypeEnum::EMPIRE_WARS_ONE;
    _war = isWar ? event : nullptr;
    _needs.Attack.Setup(_war);
    if (!isWar) {
        if (_isOpen && !_needs.Complete.GetIsActive()) _needs.Navigator.Home();
        return;
    }
    SetIsUpcoming(event->IsUpcoming());
    SetIsOver(event->IsEventOver());
    Q_EMIT SecondsLeftChanged();
    GetPlayerEmpireEntry()->Show(*event);
    GetOpponentEmpireEntry()->Show(*event);
    if (_needs.EmpireDetail.GetIsActive()) _needs.EmpireDetail.Refresh(*event);
    if (_isOpen) EndIfOver();
}

void StrongholdWarDetailsViewModel::EndIfOver() {
    if (!_war || !_war->IsEventOver()) return;
    _needs.Attack.SetIsActive(false);
    _needs.Complete.Setup(_war);
}

void StrongholdWarDetailsViewModel::ShowEmpire(bool isOpponent) {
    const Ref<EventDetails> war = _needs.Complete.GetIsActive() ? _needs.Complete.War() : _war;
    if (!war || (isOpponent ? war->OpponentEmpireId : war->EmpireId).empty()) return;
    StopScouting();
    _needs.EmpireDetail.Setup(*war, isOpponent);
    _needs.EmpireDetail.SetIsActive(true);
}

double StrongholdWarDetailsViewModel::GetSecondsLeft() const {
    if (!_war) return 0;
    return std::max(0.0, (_war->NextChange() - PalvoTime::UtcNow()).TotalSeconds());
}

void StrongholdWarDetailsViewModel::OnOpened(std::string_view previous) {
    _isOpen = true;
    _needs.Attack.SetIsActive(false);
    _needs.Results.SetIsActive(false);
    _needs.EmpireDetail.SetIsActive(false);
    SetIsChestActive(false);
    OpenPopups(std::exchange(_intent, Intent::None));
    if (previous == "StrongholdWarLootCrate") return _needs.Complete.ReturnFromCrate();
    _needs.Complete.Reset();
    EndIfOver();
    // The empire tells of the war. What is known of it may be older than the battle from which the player
    // comes.
    _needs.SetEmpire.Fire(nullptr);
    _needs.City.GetEmpire().Catch(this, [](const std::exception&) {});
}

void StrongholdWarDetailsViewModel::OpenPopups(Intent wanted) {
    if (wanted == Intent::AttackPopup) _needs.Attack.SetIsActive(true);
    if (wanted == Intent::BattleReplays) {
        _needs.EmpireDetail.SetIsActive(true);
        _needs.EmpireDetail.SetIsReplayListActive(true);
    }
    if (wanted == Intent::AttackResults || wanted == Intent::BattleReplays) _needs.Results.SetIsActive(true);
}

void StrongholdWarDetailsViewModel::OnClosed() {
    _isOpen = false;
    _needs.EmpireDetail.OnCloseReplaysButtonPressed();
    StopScouting();
}

void StrongholdWarDetailsViewModel::LookAt(int tier, bool isEnemyBase) {
    if (!_war) return;
    SetIsScouting(true);
    _needs.Way.Go(*_war, tier, isEnemyBase, false).Then(this, [this] { SetIsScouting(false); });
}

// The player has gone on to something else.
void StrongholdWarDetailsViewModel::StopScouting() {
    _needs.Way.Stop();
    SetIsScouting(false);
}

// Who joined after the war had begun takes part in the next one.
void StrongholdWarDetailsViewModel::OnAttackButtonPressed() {
    StopScouting();
    _needs.City.GetEmpire()
        .Then(this,
              [this](const Ref<IEmpireServiceEntry>& empire) {
                  if (empire->IsEventEligible()) return _needs.Attack.SetIsActive(true);
                  GetTextsOr(_needs.Texts, this,
                             {"Battle_Enter.Fail.Title", "CannotAttackStrongholdIfNotActiveMember"},
                             {"Could not start battle",
                              "You joined this Empire after the event started. You can "
                              "participate in the next Stronghold Wars."})
                      .Then(this, [this](const std::vector<std::string>& texts) {
                          _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
                      });
              })
        .Catch(this, [](const std::exception&) {});
}

// The winners' chest. A member gets one of its prizes: of each kind the first that holds it tells how much.
void StrongholdWarDetailsViewModel::OnRewardInfoButtonPressed() {
    StopScouting();
    Amounts content, cards;
    const auto* prizes = _war ? _war->EventPrizes.Find(1) : nullptr;
    if (prizes)
        for (const auto& [id, prize] : *prizes) {
            for (const Resource& resource : prize.Resources)
                NoteFirst(content, resource.ResourceType, resource.ResourceValue);
            for (const InventoryItem& item : prize.Items) NoteFirst(content, item.ItemType, int(item.Count));
            int legendary = 0; // of these, a prize lists more than one
            for (const RarityItemCard& card : prize.RarityCardRewards)
                if (card.RarityType == ItemRarityTypeEnum::Legendary)
                    legendary += card.ItemCount;
                else
                    NoteFirst(cards, card.RarityType, card.ItemCount);
            if (legendary > 0) NoteFirst(cards, ItemRarityTypeEnum::Legendary, legendary);
        }
    SetChestContent(Shown(content));
    SetChestCards(Shown(cards));
    SetIsChestActive(true);
}

void StrongholdWarDetailsViewModel::OnCloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_StrongholdWarDetailsViewModel.cpp"

#include "modules/empire/war/StrongholdWarDetailsViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/Texts.h"

#include <algorithm>
#include <utility>

namespace Palvo {

using Intent = StrongholdWarEntryIntent;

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
        entry->OnInfoPressed.Subscribe(this, [this, isOpponent] {
            if (!_war || (isOpponent ? _war->OpponentEmpireId : _war->EmpireId).empty()) return;
            _needs.EmpireDetail.Setup(*_war, isOpponent);
            _needs.EmpireDetail.SetIsActive(true);
        });
    }
    needs.Intent.Subscribe(this, [this](Intent intent) { _intent = intent; });
    needs.Empires.OnActiveEventUpdated.Subscribe(this,
                                                 [this](const Ref<EventDetails>& event) { Take(event); });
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
    if (_isOpen && event->IsEventOver()) _needs.Complete.Setup(event);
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
    _needs.EmpireDetail.SetIsReplayListActive(false);
    SetIsChestActive(false);
    OpenPopups(std::exchange(_intent, Intent::None));
    if (previous == "StrongholdWarLootCrate") return _needs.Complete.ReturnFromCrate();
    _needs.Complete.SetIsActive(false);
    if (_war && _war->IsEventOver()) _needs.Complete.Setup(_war);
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

void StrongholdWarDetailsViewModel::OnClosed() { _isOpen = false; }

void StrongholdWarDetailsViewModel::LookAt(int tier, bool isEnemyBase) {
    if (!_war) return;
    const auto& progress = isEnemyBase ? _war->OpponentBaseProgress : _war->EmpireBaseProgress;
    const EmpireEventBaseStats* base = progress.Find(uint32_t(tier));
    if (!base) return;
    _needs.Visit.Fire("", 0, VisitBaseExitIntent::StrongholdWar);
    const auto stronghold = std::make_shared<BaseInfo>();
    stronghold->BaseID = base->BaseId;
    stronghold->EntryIntent = EntryIntentEnum::ScoutEmpireEventBattleBase;
    stronghold->StrongholdWarsOptions.Tier = tier;
    stronghold->StrongholdWarsOptions.IsEnemyBase = isEnemyBase;
    _needs.Travel.ToBase(stronghold);
}

// Who joined after the war had begun takes part in the next one.
void StrongholdWarDetailsViewModel::OnAttackButtonPressed() {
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

// The winners' chest, a line for each thing that any of its prizes holds.
void StrongholdWarDetailsViewModel::OnRewardInfoButtonPressed() {
    QVariantList content, cards;
    const auto* prizes = _war ? _war->EventPrizes.Find(1) : nullptr;
    if (prizes)
        for (const auto& [id, prize] : *prizes) {
            for (const Resource& resource : prize.Resources)
                content.push_back(QVariantList{int(resource.ResourceType), resource.ResourceValue});
            for (const InventoryItem& item : prize.Items)
                content.push_back(QVariantList{int(item.ItemType), int(item.Count)});
            for (const RarityItemCard& card : prize.RarityCardRewards)
                cards.push_back(QVariantList{int(card.RarityType), card.ItemCount});
        }
    SetChestContent(content);
    SetChestCards(cards);
    SetIsChestActive(true);
}

void StrongholdWarDetailsViewModel::OnCloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_StrongholdWarDetailsViewModel.cpp"

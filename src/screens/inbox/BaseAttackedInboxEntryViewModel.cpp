/*
 * Shows a raid on the player's base in the inbox and handles its two buttons. The constructor
 * copies the battle record into the properties, and the buttons go back to the same record through
 * Battle(). A replay travels straight to a base record made from the battle's id. Striking back
 * first has to load the attacker's base, and IsSeeking spans that wait.
 */
#include "screens/inbox/BaseAttackedInboxEntryViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "battle/BattleFactory.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "protocol/enumerations/Army.h"
#include "screens/Travel.h"
#include "screens/inbox/BattleReplayBackIntentSignal.h"
#include "stores/inbox/IInboxProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

BaseAttackedInboxEntryViewModel::BaseAttackedInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                 const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    const BattleInboxItem& battle = Battle();
    SetNotifiedAt(battle.RaidedAt);
    SetUserName(QString::fromStdString(battle.RaiderUserName));
    SetAvatarID(int(battle.RaiderAvatar));
    SetRetaliationStreak(int(battle.RetaliationStreak));
    SetPlayerEarnedCrowns(battle.DefenderCrownsGained);
    // Other kinds of resources are passed over. Amounts are set and not summed, so of two entries
    // of one kind the later counts.
    for (const Resource& raided : battle.ResourcesRaided) {
        if (raided.ResourceType == ResourceItemTypeEnum::Gold) SetGoldResourceAmount(raided.ResourceValue);
        if (raided.ResourceType == ResourceItemTypeEnum::Wood) SetWoodResourceAmount(raided.ResourceValue);
        if (raided.ResourceType == ResourceItemTypeEnum::Stone) SetStoneResourceAmount(raided.ResourceValue);
    }
    const auto outcome = BattleOutcome(battle.BattleOutcome);
    // Whatever is not a defeat counts as a win for the attacker and is worth at least one star;
    // two and three are given for the outcomes that name them.
    SetAttackerWon(outcome != BattleOutcome::Defeat);
    SetStars(!GetAttackerWon()                            ? 0
             : outcome == BattleOutcome::ThreeStarVictory ? 3
             : outcome == BattleOutcome::TwoStarVictory   ? 2
                                                          : 1);
}

// Needs an item that carries battle data, since the pointer is followed unchecked.
BattleInboxItem& BaseAttackedInboxEntryViewModel::Battle() const { return *InboxEntryItem()->BattleData; }

// Read from the record at each call, so there is no second flag to keep in step.
bool BaseAttackedInboxEntryViewModel::GetUserRetaliated() const { return Battle().RetaliatedAt.has_value(); }

void BaseAttackedInboxEntryViewModel::OnReplayPressed() {
    AttributionEvents::Log("Inbox.Replay");
    // A replay needs a battle id and the same major version of the engine. One recorded with 3.1
    // plays on 3.4, but not on 4.0.
    if (Battle().BattleId.empty() ||
        Battle().BattleEngineVersion.Major != Battle::BattleEngine::Version().Major)
        return _needs.Notices.Show("BattleReplayExpired", "Replay has expired");
    const auto replay = std::make_shared<BaseInfo>();
    replay->BaseID = Battle().BattleId;
    replay->EntryIntent = EntryIntentEnum::BattleReplay;
    // Read while the player is still at the inbox, because travelling changes the place that this
    // decides on.
    const bool isInBase = _needs.GameState.CurrentState() == GameState::BaseView;
    // Fired before the journey, so that the way back is settled when the replay opens.
    _needs.ReplayBackIntent.Fire(isInBase ? BattleReplayBackIntent::BaseInbox
                                          : BattleReplayBackIntent::MapInbox);
    _needs.Travel.ToBase(replay);
}

void BaseAttackedInboxEntryViewModel::OnRetaliatePressed() {
    if (GetUserRetaliated())
        return _needs.Notices.Show("AlreadyRetaliated", "You've already Retaliated against this attack.",
                                   3.5f);
    if (GetIsSeeking()) return;
    // Blocks further presses until the last step below clears it. That step runs after a failure
    // too, because the error handler deals with the error and lets the chain go on.
    SetIsSeeking(true);
    AttributionEvents::Log("Inbox.Retaliate");
    _needs.Inbox.LoadBaseFromInbox(InboxEntryItem()->ItemId)
        .Then(
            this,
            [this, here = _needs.Travel.Here()](const Ref<BaseInfo>& base) {
                // The place was noted at the press. If the player has gone elsewhere during the
                // loading, the base is dropped instead of pulling them away.
                if (!here.IsLeft()) _needs.Travel.ToBase(base);
            },
            [this](const std::exception& error) {
                Log::Exception(error, "BaseAttackedInboxEntryViewModel.OnRetaliatePressed Failed");
                _needs.Notices.Show("CannotRetaliate", "Cannot Retaliate against player", 3.5f);
            })
        .Then(this, [this] { SetIsSeeking(false); });
}

} // namespace Palvo

#include "moc_BaseAttackedInboxEntryViewModel.cpp"

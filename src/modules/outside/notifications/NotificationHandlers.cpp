/*
 * Turns notifications from the server into inbox entries, badges on alert icons and a popup of
 * attacks, and fills the popup for a merchant's reward. The handlers register themselves in their
 * constructors, and one kind can have more than one of them: an attack on the base makes an inbox
 * entry and also joins the queue of the attack popup. Notifications marked as offline make no
 * inbox entries and no badges here, but offline attacks still join that queue. The attack popup
 * goes through a wait, a check of the screen and the building of its rows, with one flag to keep a
 * single round under way.
 */
#include "modules/outside/notifications/NotificationHandlers.h"

#include "api/records/inbox/Alerts.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/social/Friends.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/outside/notifications/BattleResultViewModel.h"
#include "modules/outside/notifications/MerchantEventRewardViewModel.h"
#include "screens/Navigator.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <QString>

namespace Palvo {
namespace {

// Asks for the current count of this type and, when it is known, stores one more: 2 becomes 3. The
// answer is handled under the owner, while the icon service is captured by reference and must
// still exist by then.
void AddBadge(IAlertIconService& alertIcons, Owner* owner, AlertTypeEnum type) {
    alertIcons.CheckActiveAlertIcons({type}).Then(owner, [&alertIcons, type](int32_t count) {
        alertIcons.UpdateAlertIcons({std::make_shared<AlertIcon>(type, uint32_t(count + 1))});
    });
}

// Lets a record be written with designated initializers, which std::make_shared cannot take
// directly.
template <class T> Ref<T> Record(T record) { return std::make_shared<T>(std::move(record)); }

// One decimal for both coordinates, with a point whatever the locale: X 12.34 and Y -4 give
// "(12.3, -4.0)".
std::string LocationText(Vector2 location) {
    return QString("(%1, %2)").arg(location.X, 0, 'f', 1).arg(location.Y, 0, 'f', 1).toStdString();
}

// Holds what a received and an accepted request have in common; the two Fill() overloads add their
// own date afterwards.
FriendRequestInboxItem FriendRequestOf(const FriendNotificationData& from) {
    return {.PlayerUserName = from.PlayerUserName,
            .PlayerAvatar = from.PlayerAvatar,
            .BaseCityName = from.BaseCityName,
            .BaseId = from.BaseId,
            .BaseTileLocation = LocationText(from.BaseTileLocation),
            .BaseParcelId = from.BaseParcelId};
}

// What the entry of each kind tells.

void Fill(InboxItem& item, const BaseAttackedNotification& from) {
    item.BattleData = Record(BattleInboxItem{.BattleId = from.BattleId,
                                             .RaiderUserName = from.RaiderUsername,
                                             .RaiderAvatar = from.RaiderAvatar,
                                             .RaidedAt = from.AttackedAt,
                                             .BattleOutcome = uint32_t(from.BattleOutcome),
                                             .ResourcesRaided = from.ResourcesRaided,
                                             .RetaliatedAt = from.RetaliatedAt,
                                             .RetaliationStreak = from.RetaliationStreak,
                                             .BattleEngineVersion = from.BattleEngineVersion,
                                             .DefenderCrownsGained = from.DefenderCrownsGained,
                                             .AttackerCrownPayout = from.AttackerCrownPayout});
}

void Fill(InboxItem& item, const FriendRequestReceivedNotification& from) {
    item.FriendRequestData = Record(FriendRequestOf(from));
    item.FriendRequestData->RequestSentAt = from.RequestSentAt;
}

void Fill(InboxItem& item, const FriendRequestAcceptedNotification& from) {
    item.FriendRequestData = Record(FriendRequestOf(from));
    item.FriendRequestData->RequestAcceptedAt = from.RequestAcceptedAt;
}

void Fill(InboxItem& item, const ReferralCompletedNotification& from) {
    // The inbox needs to know just whether the reward was collected, so the optional date becomes
    // a bool.
    item.ReferralCompletedInboxItem =
        Record(ReferralCompletedInboxItem{from.ReferredUsername, from.ReferredAvatar, from.CompletedAt,
                                          from.ReferralReward, from.CollectedAt.has_value()});
}

void Fill(InboxItem& item, const UsernameRejectedNotification& from) {
    item.UsernameRejectedInboxItem = from.UsernameRejectedInboxItem;
}

void Fill(InboxItem& item, const MerchantEventRewardNotification& from) {
    item.MerchantEventInboxItem = Record(MerchantEventInboxItem{uint32_t(from.EventType), from.MerchantName});
}

void Fill(InboxItem& item, const MerchantEventExpiredNotification& from) {
    // An expired event passes on the name alone; the event type keeps the default of the record.
    item.MerchantEventInboxItem = Record(MerchantEventInboxItem{.MerchantName = from.MerchantName});
}

// Shared by both empire notifications. The entry is dated by the moment it is handled here, as are
// those for outposts, lost villages and the two welcome messages below.
void FillEmpire(InboxItem& item, const EmpireNotificationData& from) {
    item.EmpireInboxItemData =
        Record(EmpireInboxItem{from.EmpireId, from.EmpireName, from.EmpireFlagId, from.InviterUsername});
    item.SentToInboxAt = PalvoTime::UtcNow();
}
void Fill(InboxItem& item, const EmpireInvitedNotification& from) { FillEmpire(item, from); }
void Fill(InboxItem& item, const EmpireRequestAcceptedNotification& from) { FillEmpire(item, from); }

void Fill(InboxItem& item, const SharedOutpostNotification& from) {
    item.SharedOutpostInboxItem = Record(SharedOutpostInboxItem{
        from.OutpostId, from.Location, from.ParcelId, from.Tier, from.ExpiresAt, from.SharerUsername});
    item.SentToInboxAt = PalvoTime::UtcNow();
}

void Fill(InboxItem& item, const GettingStartedNotification&) { item.SentToInboxAt = PalvoTime::UtcNow(); }
void Fill(InboxItem& item, const WelcomeToSpellsNotification&) { item.SentToInboxAt = PalvoTime::UtcNow(); }

void Fill(InboxItem& item, const VillageLostNotification& from) {
    item.VillageLostInboxItem = from.VillageLostInboxItem;
    item.SentToInboxAt = PalvoTime::UtcNow();
}

// Takes the first entry of the type and does not add up several: Gold 50 followed by Gold 20 gives
// 50. A type that is not in the list gives 0.
int AmountOf(const std::vector<Resource>& resources, ResourceItemTypeEnum type) {
    for (const Resource& resource : resources)
        if (resource.ResourceType == type) return resource.ResourceValue;
    return 0;
}

Owned<BattleEntryViewModel> EntryOf(const BaseAttackedNotification& attack) {
    auto entry = MakeOwned<BattleEntryViewModel>();
    // Measured when the popup is built, not when the attack was reported, so the time spent in the
    // queue is included.
    entry->SetTimeAgo((PalvoTime::UtcNow() - attack.AttackedAt).TotalSeconds());
    entry->SetUserName(QString::fromStdString(attack.RaiderUsername));
    // The outcome is seen from the attacker's side: their Defeat means that the base held, and
    // every other outcome counts as the player's loss.
    entry->SetWasDefeated(attack.BattleOutcome != BattleOutcome::Defeat); // of the attacker
    entry->SetGoldAmount(AmountOf(attack.ResourcesRaided, ResourceItemTypeEnum::Gold));
    entry->SetWoodAmount(AmountOf(attack.ResourcesRaided, ResourceItemTypeEnum::Wood));
    entry->SetStoneAmount(AmountOf(attack.ResourcesRaided, ResourceItemTypeEnum::Stone));
    // The sign is dropped, so -12 and 12 both show as 12; WasDefeated tells who won.
    entry->SetCrownAmount(std::abs(attack.DefenderCrownsGained));
    return entry;
}

} // namespace

// One handler per kind of notification, all doing the same steps; the compiler picks the Fill()
// overload by the type. A new kind needs its own Fill() above this class and a Listen() call in
// the constructor, or it gets no inbox entry.
template <class Notification>
class InboxNotificationHandler::Entry final : public INotificationHandler<Notification> {
public:
    explicit Entry(InboxNotificationHandler& inbox) : _inbox(inbox) {}

    void Handle(const Ref<Notification>& notification) override {
        if (notification->IsOfflineNotification) return;
        const auto item = std::make_shared<InboxItem>();
        item->InboxItemType = notification->NotificationType;
        item->ItemId = notification->Identifier;
        // Sets the data that belongs to this kind; the other data members of the new item keep
        // their defaults.
        Fill(*item, *notification);
        // Attacks alone are counted here. A received friend request gets its badge from its own
        // handler further down, so adding one here would count it twice.
        if constexpr (std::is_same_v<Notification, BaseAttackedNotification>)
            AddBadge(_inbox._alertIcons, &_inbox, AlertTypeEnum::NewInboxMessages);
        RaiseLogged("InboxNotificationHandler.Handle(" + ToString(notification->NotificationType) + ")",
                    _inbox.OnInboxNotificationHandled, item);
    }

private:
    InboxNotificationHandler& _inbox;
};

// Registration takes the handler by reference, so _entries has to keep it alive. A
// shared_ptr<void> still destroys the object as its real type, which lets one vector hold handlers
// of different kinds.
template <class Notification> void InboxNotificationHandler::Listen(INotificationService& notifications) {
    const auto entry = std::make_shared<Entry<Notification>>(*this);
    notifications.RegisterNotificationHandler<Notification>(*entry);
    _entries.push_back(entry);
}

InboxNotificationHandler::InboxNotificationHandler(INotificationService& notifications,
                                                   IAlertIconService& alertIcons)
    : _alertIcons(alertIcons) {
    Listen<BaseAttackedNotification>(notifications);
    Listen<FriendRequestReceivedNotification>(notifications);
    Listen<FriendRequestAcceptedNotification>(notifications);
    Listen<ReferralCompletedNotification>(notifications);
    Listen<UsernameRejectedNotification>(notifications);
    Listen<MerchantEventRewardNotification>(notifications);
    Listen<MerchantEventExpiredNotification>(notifications);
    Listen<EmpireInvitedNotification>(notifications);
    Listen<EmpireRequestAcceptedNotification>(notifications);
    Listen<SharedOutpostNotification>(notifications);
    Listen<GettingStartedNotification>(notifications);
    Listen<WelcomeToSpellsNotification>(notifications);
    Listen<VillageLostNotification>(notifications);
}

PlayerBaseAttackedPopupNotificationHandler::PlayerBaseAttackedPopupNotificationHandler(const Needs& needs)
    : _needs(needs) {
    _needs.Notifications.RegisterNotificationHandler<BaseAttackedNotification>(*this);
    // Attacks that were queued without a popup, such as those marked offline, get their turn when
    // the player enters their own base.
    _needs.BaseState.Subscribe(this, [this](BaseViewState state) {
        if (state == BaseViewState::PlayerBaseView) ShowPopup();
    });
}

// Queues the attack first, whatever its origin. An offline one stops there and waits for the base
// view or for the next live attack, whose popup will include it. A live one has changed what the
// player owns, so the stores are refreshed before the popup is asked for.
void PlayerBaseAttackedPopupNotificationHandler::Handle(const Ref<BaseAttackedNotification>& notification) {
    _queuedNotifications.push_back(notification);
    if (notification->IsOfflineNotification) return;
    _needs.Inventory.Setup();
    _needs.GreatHall.Setup();
    _needs.RefreshBaseBuildingSignal.Fire();
    _needs.Profile.UpdateTotalCrowns();
    ShowPopup();
}

// Starts a round unless one is under way or there is nothing to tell. Attacks that come during a
// round just join the queue: with one at the start and another during the wait, BuildPopup() finds
// both and shows them together.
void PlayerBaseAttackedPopupNotificationHandler::ShowPopup() {
    if (_isQueuingNotifications || _queuedNotifications.empty()) return;
    _isQueuingNotifications = true;
    // The first wait gives attacks in quick succession time to gather. The second lasts as long as
    // CanShowPopup() says no, so the popup is put off and not lost.
    _needs.Timers.Wait(this, 1)
        .Then(this, [this] { return _needs.Timers.Until(this, [this] { return CanShowPopup(); }); })
        .Then(this, [this] { BuildPopup(); });
}

// Asked repeatedly while a popup waits. A result that is still open blocks the next one, because
// Show() would replace the rows the player is reading. The "Victory" screen has a check of its own
// here, next to what the navigator forbids.
bool PlayerBaseAttackedPopupNotificationHandler::CanShowPopup() const {
    const bool seesResult = _needs.Navigator.CurrentScreen() == "Victory";
    return !_needs.Results.IsShown() && !_needs.Loading.IsActive() && _needs.Navigator.MayBeInterrupted() &&
           !seesResult;
}

void PlayerBaseAttackedPopupNotificationHandler::BuildPopup() {
    // Cleared before the queue is taken, so an attack that comes after this popup can start a new
    // round.
    _isQueuingNotifications = false;
    OwnedRows<BattleEntryViewModel>::List entries;
    // The exchange empties the queue as it hands over the list, so no attack is shown twice. The
    // list it returns lives until the loop ends.
    for (const auto& attack : std::exchange(_queuedNotifications, {})) entries.push_back(EntryOf(*attack));
    _needs.Results.Show(std::move(entries));
}

FriendRequestAcceptedNotificationHandler::FriendRequestAcceptedNotificationHandler(
    INotificationService& notifications, IAlertIconService& alertIcons)
    : _alertIcons(alertIcons) {
    notifications.RegisterNotificationHandler<FriendRequestAcceptedNotification>(*this);
}

// Tells the listeners of the new friend and then raises the badge for friends, not the one for the
// inbox. The inbox entry for the same notification comes from InboxNotificationHandler.
void FriendRequestAcceptedNotificationHandler::Handle(
    const Ref<FriendRequestAcceptedNotification>& notification) {
    if (notification->IsOfflineNotification) return;
    const FriendNotificationData& from = *notification;
    RaiseLogged("FriendRequestAcceptedNotificationHandler.Handle", OnFriendRequestAccepted,
                Record(FriendItem{.ItemId = from.ItemId,
                                  .UserName = from.PlayerUserName,
                                  .Avatar = int32_t(from.PlayerAvatar),
                                  .BaseCityName = from.BaseCityName,
                                  .BaseId = from.BaseId,
                                  .BaseTileLocation = from.BaseTileLocation,
                                  .BaseParcelId = from.BaseParcelId,
                                  .FriendRequestAcceptedAt = from.RequestAcceptedAt}));
    AddBadge(_alertIcons, this, AlertTypeEnum::NewFriends);
}

FriendRequestReceivedNotificationHandler::FriendRequestReceivedNotificationHandler(
    INotificationService& notifications, IAlertIconService& alertIcons)
    : _alertIcons(alertIcons) {
    notifications.RegisterNotificationHandler<FriendRequestReceivedNotification>(*this);
}

void FriendRequestReceivedNotificationHandler::Handle(
    const Ref<FriendRequestReceivedNotification>& notification) {
    // Adds just the badge; the entry itself is made by InboxNotificationHandler, which raises none
    // for this kind.
    if (!notification->IsOfflineNotification) AddBadge(_alertIcons, this, AlertTypeEnum::NewInboxMessages);
}

MerchantEventRewardNotificationHandler::MerchantEventRewardNotificationHandler(
    INotificationService& notifications, MerchantEventRewardViewModel& reward)
    : _reward(reward) {
    notifications.RegisterNotificationHandler<MerchantEventRewardNotification>(*this);
}

// Sets the values before the view is shown. Show() also ends a countdown of the previous reward,
// so this can be called while that one is still closing.
void MerchantEventRewardNotificationHandler::ShowPopup(const MerchantEventRewardNotification& notification) {
    _reward.SetIndentifier(QString::fromStdString(notification.Identifier));
    _reward.SetMerchantName(QString::fromStdString(notification.MerchantName));
    // The popup has room for one number, so the first reward counts: 300 and 20 show as 300, and
    // an empty list shows 0.
    _reward.SetRewardCount(notification.Rewards.empty() ? 0 : notification.Rewards.front().ResourceValue);
    _reward.Show();
}

} // namespace Palvo

#pragma once

#include "api/records/inbox/Notifications.h"
#include "core/Owner.h"
#include "foundation/contracts/INotificationService.h"
#include "stores/inbox/IInboxNotificationHandler.h"
#include "stores/social/IFriendRequestAcceptedNotificationHandler.h"

#include <memory>
#include <vector>

// What becomes of the server's notifications. Those that were fetched on signing in are in the player's
// record already.
namespace Palvo {

class BattleResultViewModel;
class BaseViewStateSignal;
class IAlertIconService;
class IGreatHallProvider;
class ILoadingScreenService;
class IPlayerInventory;
class IPlayerProfile;
class MerchantEventRewardViewModel;
class Navigator;
class PromiseTimerRunner;
struct RefreshBaseBuildingSignal;

class InboxNotificationHandler final : public IInboxNotificationHandler, private Owner {
public:
    InboxNotificationHandler(INotificationService& notifications, IAlertIconService& alertIcons);

private:
    template <class Notification> class Entry;
    template <class Notification> void Listen(INotificationService& notifications);

    IAlertIconService& _alertIcons;
    std::vector<std::shared_ptr<void>> _entries; // the handlers of all kinds
};

// Shows the attacks on the player's base together, once the player has time for them: in their base, or when
// one comes, but never during a battle.
class PlayerBaseAttackedPopupNotificationHandler final
    : public INotificationHandler<BaseAttackedNotification>,
      private Owner {
public:
    struct Needs {
        INotificationService& Notifications;
        IPlayerInventory& Inventory;
        IGreatHallProvider& GreatHall;
        Palvo::RefreshBaseBuildingSignal& RefreshBaseBuildingSignal;
        IPlayerProfile& Profile;
        BattleResultViewModel& Results;
        BaseViewStateSignal& BaseState;
        Palvo::Navigator& Navigator;
        ILoadingScreenService& Loading;
        PromiseTimerRunner& Timers;
    };
    explicit PlayerBaseAttackedPopupNotificationHandler(const Needs& needs);

    void Handle(const Ref<BaseAttackedNotification>& notification) override;
    void ShowPopup();

private:
    bool CanShowPopup() const;
    void BuildPopup();

    Needs _needs;
    std::vector<Ref<BaseAttackedNotification>> _queuedNotifications;
    bool _isQueuingNotifications = false; // a popup is on its way
};

class FriendRequestAcceptedNotificationHandler final
    : public IFriendRequestAcceptedNotificationHandler,
      public INotificationHandler<FriendRequestAcceptedNotification>,
      private Owner {
public:
    FriendRequestAcceptedNotificationHandler(INotificationService& notifications,
                                             IAlertIconService& alertIcons);
    void Handle(const Ref<FriendRequestAcceptedNotification>& notification) override;

private:
    IAlertIconService& _alertIcons;
};

class FriendRequestReceivedNotificationHandler final
    : public INotificationHandler<FriendRequestReceivedNotification>,
      private Owner {
public:
    FriendRequestReceivedNotificationHandler(INotificationService& notifications,
                                             IAlertIconService& alertIcons);
    void Handle(const Ref<FriendRequestReceivedNotification>& notification) override;

private:
    IAlertIconService& _alertIcons;
};

// The inbox keeps a merchant's reward until the player collects it there, so that one that arrives interrupts
// nobody. The popup is for those who want to tell of it.
class MerchantEventRewardNotificationHandler final
    : public INotificationHandler<MerchantEventRewardNotification>,
      private Owner {
public:
    MerchantEventRewardNotificationHandler(INotificationService& notifications,
                                           MerchantEventRewardViewModel& reward);
    void Handle(const Ref<MerchantEventRewardNotification>&) override {}
    void ShowPopup(const MerchantEventRewardNotification& notification);

private:
    MerchantEventRewardViewModel& _reward;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/IApplicationFocusHandler.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "modules/outside/notifications/NotificationIdentifierUpdater.h"

namespace Palvo {

class IJwtProvider;
class ILoadingScreenService;
class INotificationService;
class INotificationTray;
class IPushKit;
class ITextProvider;
class ITutorialService;
class PromiseTimerRunner;
struct IApiClientPlayer;
struct IgnoreDeepLinkSignal;
struct LoginSignal;
struct LogoutSignal;
struct PushNotification;

// The one door to the device's notifications: those of the server, which it hands to whoever handles their
// kinds, and those by which the game reminds of itself.
class PushNotificationService final : public IPushNotificationService,
                                      public IInitializable,
                                      public IApplicationFocusHandler,
                                      private Owner {
public:
    struct Needs {
        IPushKit& Kit;
        INotificationTray& Tray;
        IApiClientPlayer& Api;
        IJwtProvider& JwtProvider;
        INotificationService& Notifications;
        Lazy<ITutorialService> Tutorial;
        Lazy<ILoadingScreenService> LoadingScreen;
        ITextProvider& Texts;
        PromiseTimerRunner& Timers;
        Palvo::IgnoreDeepLinkSignal& IgnoreDeepLinkSignal;
        Palvo::LoginSignal& LoginSignal;
        Palvo::LogoutSignal& LogoutSignal;
    };
    explicit PushNotificationService(const Needs& needs);

    Promise<bool> RequestAccess() override { return Promise<bool>::Resolved(true); }
    void CreateLocalPushNotification(LocalPushNotificationType localPushNotificationType,
                                     TimeSpan notifyTime) override;
    void CancelLocalPushNotification(LocalPushNotificationType localPushNotificationType) override;

    void Initialize() override;
    void OnGainedFocus() override;
    void OnLostFocus() override {}

private:
    void OnLogin();
    void OnLogout();
    void OnPushNotificationReceived(const PushNotification& notification);
    void Register(const std::string& pushId);

    Needs _needs;
    NotificationIdentifierUpdater _identifier;
    DateTime _lastGainedFocus;
    Scope _login;
    Scope _untilLogout;
};

} // namespace Palvo

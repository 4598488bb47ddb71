#include "modules/outside/InstallOutside.h"

#include "core/Container.h"
#include "core/PromiseTimer.h"
#include "foundation/Configuration.h"
#include "modules/outside/links/DeepLinkControllers.h"
#include "modules/outside/links/DeepLinkRouterService.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/notifications/BattleResultViewModel.h"
#include "modules/outside/notifications/DesktopNotificationTray.h"
#include "modules/outside/notifications/NotificationHandlers.h"
#include "modules/outside/notifications/PushNotificationService.h"
#include "modules/outside/notifications/RecruitmentReminder.h"
#include "modules/outside/notifications/SignalledPushKit.h"
#include "modules/outside/pages/WebViewModel.h"
#include "modules/outside/pages/WebViewService.h"
#include "modules/outside/signals/RealtimeChannelEventService.h"
#include "modules/outside/signals/WebSocketRealtime.h"
#include "screens/Screen.h"

namespace Palvo {
namespace {

void InstallSignals(Container& container) {
    container.Bind<IRealtime>()
        .ToMethod<WebSocketRealtime>([](const Container& from) {
            return from.Create<WebSocketRealtime>(Configuration::CurConfig().SignalsUrl.value_or(""));
        })
        .StandIn();
    container.Bind<IChannelEventService>().To<RealtimeChannelEventService>();
}

void InstallNotifications(Container& container) {
    container.Bind<IPushKit>().To<SignalledPushKit>().StandIn();
    container.Bind<INotificationTray>().To<DesktopNotificationTray>().StandIn();
    container.Bind<IPushNotificationService, IInitializable, IApplicationFocusHandler>()
        .To<PushNotificationService>();
    container.BindSelf<BarracksTroopTrainingCompletePushNotificationSetup>().Eager();
    container.BindSelf<BattleResultViewModel>();
    container.BindSelf<PlayerBaseAttackedPopupNotificationHandler>().Eager();
    container.BindSelf<FriendRequestReceivedNotificationHandler>().Eager();
    container.Bind<IFriendRequestAcceptedNotificationHandler>()
        .To<FriendRequestAcceptedNotificationHandler>()
        .Eager();
    container.Bind<IInboxNotificationHandler>().To<InboxNotificationHandler>().Eager();
}

void InstallLinks(Container& container) {
    container.BindSelf<IgnoreDeepLinkSignal>();
    BindDeepLinkControllers(container);
    container.Bind<IDeepLinkService>().To<DeepLinkRouterService>();
}

} // namespace

void InstallOutside(Container& container, Scene&) {
    InstallSignals(container);
    InstallNotifications(container);
    InstallLinks(container);
    container.Bind<IWebViewService>().To<WebViewService>();
    BindScreen<WebViewModel>(container, "WebView", ScreenLook::Over);
}

} // namespace Palvo

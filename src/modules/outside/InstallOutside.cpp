#include "modules/outside/InstallOutside.h"

#include "core/Container.h"
#include "core/PromiseTimer.h"
#include "engine/GameWindow.h"
#include "engine/views/Views.h"
#include "foundation/Configuration.h"
#include "modules/outside/ads/AdVerification.h"
#include "modules/outside/ads/AdViewModel.h"
#include "modules/outside/ads/FakeAdProvider.h"
#include "modules/outside/ads/LocalAdNetwork.h"
#include "modules/outside/ads/RewardedAdProvider.h"
#include "modules/outside/cards/AddLumoraCardScreen.h"
#include "modules/outside/cards/LumoraWebServiceBridge.h"
#include "modules/outside/cards/ManageCreditCardsViewModel.h"
#include "modules/outside/links/DeepLinkControllers.h"
#include "modules/outside/links/DeepLinkRouterService.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/notifications/BattleResultViewModel.h"
#include "modules/outside/notifications/DesktopNotificationTray.h"
#include "modules/outside/notifications/MerchantEventRewardViewModel.h"
#include "modules/outside/notifications/NotificationHandlers.h"
#include "modules/outside/notifications/PushNotificationService.h"
#include "modules/outside/notifications/RecruitmentReminder.h"
#include "modules/outside/notifications/SignalledPushKit.h"
#include "modules/outside/pages/WebViewModel.h"
#include "modules/outside/pages/WebViewService.h"
#include "modules/outside/rating/BrowserRateService.h"
#include "modules/outside/rating/ClipboardSharingService.h"
#include "modules/outside/rating/RateGameViewModel.h"
#include "modules/outside/rating/RatePrompt.h"
#include "modules/outside/reports/AttributionStartup.h"
#include "modules/outside/reports/CrashReportLogHandler.h"
#include "modules/outside/reports/ReportFile.h"
#include "modules/outside/reports/UsageReports.h"
#include "modules/outside/signals/RealtimeChannelEventService.h"
#include "modules/outside/signals/WebSocketRealtime.h"
#include "screens/Screen.h"
#include "ui/MainViewModel.h"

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
    container.BindSelf<MerchantEventRewardViewModel>();
    container.BindSelf<MerchantEventRewardNotificationHandler>().Eager();
}

void InstallLinks(Container& container) {
    container.BindSelf<IgnoreDeepLinkSignal>();
    BindDeepLinkControllers(container);
    container.Bind<IDeepLinkService>().To<DeepLinkRouterService>();
}

void InstallPages(Container& container) {
    container.Bind<IWebViewService>().To<WebViewService>();
    BindScreen<WebViewModel>(container, "WebView", ScreenLook::Over);
    container.Bind<ILumoraWebService>().To<LumoraWebServiceBridge>();
    container.Bind<IScreen>().To<AddLumoraCardScreen>();
    BindScreen<ManageCreditCardsViewModel>(container, "ManageCreditCards", ScreenLook::Over);
}

void InstallAds(Container& container) {
    container.BindSelf<AdVerification>();
#ifndef NDEBUG
    if (Configuration::CurConfig().UseFakeAds) {
        container.Bind<IAdProvider>().To<FakeAdProvider>();
        return;
    }
#endif
    container.Bind<AdViewModel>().ToMethod<AdViewModel>([](const Container& from) {
        Owned<AdViewModel> ad = MakeOwned<AdViewModel>();
        from.Resolve<GameWindow>().Layer(int(Canvas::AboveLoadingScreen) + 50).Show({ad.get()});
        return ad;
    });
    container.Bind<IAdNetwork>().To<LocalAdNetwork>().StandIn();
    container.Bind<IAdProvider, IInitializable>().To<RewardedAdProvider>();
}

void InstallRating(Container& container) {
    container.Bind<IRateService>().To<BrowserRateService>().StandIn();
    container.Bind<ISharingService>().To<ClipboardSharingService>();
    container.BindSelf<RatePrompt>().Eager();
    BindScreen<RateGameViewModel>(container, "AskToRateGame", ScreenLook::Over);
}

void InstallReports(Container& container) {
    container.Bind<IReportingKit>().To<ReportFile>().StandIn();
    container.Bind<ILoggingSystemHandler>().To<CrashReportLogHandler>();
    container.Bind<IInitializable>().To<CrashReportStartup>();
    container.BindSelf<EngineAnalyticsLogger>().Eager();
    container.Bind<IAttributionKit>().To<ReportedAttributionKit>().StandIn();
    container.Bind<IInitializable>().To<AttributionStartup>();
}

} // namespace

void InstallOutside(Container& container, Scene&) {
    InstallReports(container);
    InstallSignals(container);
    InstallNotifications(container);
    InstallLinks(container);
    InstallPages(container);
    InstallAds(container);
    InstallRating(container);
}

} // namespace Palvo

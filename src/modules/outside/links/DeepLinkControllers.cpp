#include "modules/outside/links/DeepLinkControllers.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "core/Container.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "modules/outside/pages/IWebViewService.h"
#include "screens/Travel.h"
#include "stores/social/LeaderboardTabSignal.h"

#include <charconv>
#include <optional>

namespace Palvo {
namespace {

using MapScreen = MapEntryIntentEnum;

constexpr std::pair<const char*, MapScreen> MapScreens[] = {
    {"map/inbox", MapScreen::GoToInbox},
    {"map/inapppurchaseshop", MapScreen::GoToShop},
    {"map/events", MapScreen::GoToEvents},
    {"map/empiresview", MapScreen::GoToEmpires},
    {"map/matchmaking", MapScreen::GoToMatchmakingMenu},
    {"map/objectivesmenu", MapScreen::GoToObjectivesMenu},
};

std::optional<std::string> Find(const DeepLinkArguments& arguments, const char* name) {
    const auto found = arguments.find(name);
    return found == arguments.end() ? std::nullopt : std::optional(found->second);
}

std::optional<uint32_t> ReadNumber(const std::string& text) {
    uint32_t number = 0;
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    return rest == end && error == std::errc() ? std::optional(number) : std::nullopt;
}

} // namespace

Promise<> MapDeepLinkController::Run(const DeepLinkArguments&) {
    _travel.ToMap(_screen);
    return Promise<>::Resolved();
}

Promise<> MapLeaderboardDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto tab = LeaderboardTab(ReadNumber(Find(arguments, "tab").value_or("")).value_or(0));
    if (tab == LeaderboardTab::TopCrownsPlayers || tab == LeaderboardTab::TopEmpires)
        _leaderboardTabSignal.Fire(tab);
    return MapDeepLinkController::Run(arguments);
}

Promise<> MapWebViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto url = Find(arguments, "url");
    if (!url || !_webViewService.OpenForeign(*url)) return Promise<>::Resolved();
    return MapDeepLinkController::Run(arguments);
}

Promise<> ReferralDeepLinkController::Run(const DeepLinkArguments& arguments) {
    if (const auto userName = Find(arguments, "username"))
        _api.Referral.Put(*userName).Then(
            this, [] { AttributionEvents::Log("Referral"); },
            [](const std::exception_ptr& error) { Log::Exception(error, "ReferralDeepLinkController.Run"); });
    return Promise<>::Resolved();
}

Promise<> BaseViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto x = Find(arguments, "tileidx"), y = Find(arguments, "tileidy"),
               parcel = Find(arguments, "parcelid"), id = Find(arguments, "baseid");
    if (!x || !y || !parcel || !id) return _travel.ToOwnBase();
    const auto tileX = ReadNumber(*x), tileY = ReadNumber(*y), parcelId = ReadNumber(*parcel);
    if (tileX && tileY && parcelId)
        _travel.ToBase(std::make_shared<BaseInfo>(BaseInfo{.BaseID = *id,
                                                           .TileX = *tileX,
                                                           .TileY = *tileY,
                                                           .ParcelID = *parcelId,
                                                           .EntryIntent = EntryIntentEnum::EnemyBaseView}));
    return Promise<>::Resolved();
}

Promise<> BaseWebViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto url = Find(arguments, "url");
    if (!url || !_webViewService.OpenForeign(*url)) return Promise<>::Resolved();
    return _travel.ToOwnBase(EntryIntentEnum::WebView, MapEntryIntentEnum::GoToWebView);
}

void BindDeepLinkControllers(Container& container) {
    for (const auto& [route, screen] : MapScreens)
        container.Bind<IDeepLinkController>().ToMethod<MapDeepLinkController>(
            [route = route, screen = screen](const Container& from) {
                return from.Create<MapDeepLinkController>(std::string(route), MapScreen(screen));
            });
    container.Bind<IDeepLinkController>().To<MapLeaderboardDeepLinkController>();
    container.Bind<IDeepLinkController>().To<MapWebViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<ReferralDeepLinkController>();
    container.Bind<IDeepLinkController>().To<BaseViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<BaseWebViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<NoRouteDeepLinkController>();
}

} // namespace Palvo

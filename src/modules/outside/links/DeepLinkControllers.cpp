#include "modules/outside/links/DeepLinkControllers.h"

#include "api/contracts/IApiClientPlayer.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/outside/pages/IWebViewService.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/social/LeaderboardTabSignal.h"

#include <charconv>
#include <optional>

namespace Palvo {
namespace {

constexpr DeepLinkToMap MapScreens[] = {
    {"map/inbox", MappingState::Inbox, MapEntryIntentEnum::GoToInbox},
    {"map/inapppurchaseshop", MappingState::InAppPurchaseShop, MapEntryIntentEnum::GoToShop},
    {"map/events", MappingState::Events, MapEntryIntentEnum::GoToEvents},
    {"map/empiresview", MappingState::EmpiresView, MapEntryIntentEnum::GoToEmpires},
    {"map/matchmaking", MappingState::Nearby, MapEntryIntentEnum::GoToMatchmakingMenu},
    {"map/objectivesmenu", MappingState::Objectives, MapEntryIntentEnum::GoToObjectivesMenu},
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

Promise<> MapScreenDeepLinkController::Run(const DeepLinkArguments&) {
    if (_gameStateSignal.CurrentState() == GameState::MappingView) {
        _mappingStateSignal.Fire(_target.Screen);
    } else {
        _mapEntryIntentSignal.Fire(_target.Intent);
        _gameStateSignal.Fire(GameState::MappingView);
    }
    return Promise<>::Resolved();
}

MapLeaderboardDeepLinkController::MapLeaderboardDeepLinkController(LeaderboardTabSignal& leaderboardTabSignal,
                                                                   GameStateSignal& gameStateSignal,
                                                                   MappingStateSignal& mappingStateSignal,
                                                                   MapEntryIntentSignal& mapEntryIntentSignal)
    : MapScreenDeepLinkController(
          {"map/leaderboard", MappingState::Leaderboards, MapEntryIntentEnum::GoToLeaderboardsMenu},
          gameStateSignal, mappingStateSignal, mapEntryIntentSignal),
      _leaderboardTabSignal(leaderboardTabSignal) {}

Promise<> MapLeaderboardDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto tab = LeaderboardTab(ReadNumber(Find(arguments, "tab").value_or("")).value_or(0));
    if (tab == LeaderboardTab::TopCrownsPlayers || tab == LeaderboardTab::TopEmpires)
        _leaderboardTabSignal.Fire(tab);
    return MapScreenDeepLinkController::Run(arguments);
}

MapWebViewDeepLinkController::MapWebViewDeepLinkController(IWebViewService& webViewService,
                                                           GameStateSignal& gameStateSignal,
                                                           MappingStateSignal& mappingStateSignal,
                                                           MapEntryIntentSignal& mapEntryIntentSignal)
    : MapScreenDeepLinkController({"map/webview", MappingState::WebView, MapEntryIntentEnum::GoToWebView},
                                  gameStateSignal, mappingStateSignal, mapEntryIntentSignal),
      _webViewService(webViewService) {}

Promise<> MapWebViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto url = Find(arguments, "url");
    if (!url || !_webViewService.OpenForeign(*url)) return Promise<>::Resolved();
    return MapScreenDeepLinkController::Run(arguments);
}

Promise<> ReferralDeepLinkController::Run(const DeepLinkArguments& arguments) {
    if (const auto userName = Find(arguments, "username"))
        _api.Referral.Put(*userName).Then(
            this, [] { AttributionEvents::Log("Referral"); },
            [](const std::exception_ptr& error) { Log::Exception(error, "ReferralDeepLinkController.Run"); });
    return Promise<>::Resolved();
}

void BaseDeepLinkController::GoTo(const Ref<Api::Poco::BaseInfo>& base) {
    _needs.BaseInfo.Fire(base);
    if (_needs.GameState.CurrentState() == GameState::BaseView)
        _needs.BaseViewState.Fire(BaseViewState::Init);
    else
        _needs.GameState.Fire(GameState::BaseView);
}

Promise<> BaseViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto x = Find(arguments, "tileidx"), y = Find(arguments, "tileidy"),
               parcel = Find(arguments, "parcelid"), id = Find(arguments, "baseid");
    if (!x || !y || !parcel || !id)
        return _needs.PlayerBase.GetBaseSummary().Then(
            this, [this](const Ref<MapEntitySummary>& ownBase) { GoTo(BaseInfoOf(*ownBase)); });
    const auto tileX = ReadNumber(*x), tileY = ReadNumber(*y), parcelId = ReadNumber(*parcel);
    if (!tileX || !tileY || !parcelId) return Promise<>::Resolved();
    GoTo(std::make_shared<BaseInfo>(BaseInfo{.BaseID = *id,
                                             .TileX = *tileX,
                                             .TileY = *tileY,
                                             .ParcelID = *parcelId,
                                             .EntryIntent = EntryIntentEnum::EnemyBaseView}));
    return Promise<>::Resolved();
}

Promise<> BaseWebViewDeepLinkController::Run(const DeepLinkArguments& arguments) {
    const auto url = Find(arguments, "url");
    if (!url || !_needs.WebView.OpenForeign(*url)) return Promise<>::Resolved();
    return _needs.PlayerBase.GetBaseSummary().Then(
        this,
        [this](const Ref<MapEntitySummary>& ownBase) {
            const Ref<BaseInfo> shown = _needs.LoadedBase->LoadedBaseInfo();
            if (_needs.GameState.CurrentState() == GameState::BaseView && shown && shown->IsPlayers)
                _needs.BaseViewState.Fire(BaseViewState::WebView);
            else
                GoTo(BaseInfoOf(*ownBase, EntryIntentEnum::WebView));
        },
        [this](const std::exception_ptr&) { _needs.WebView.Hide(); });
}

void BindDeepLinkControllers(Container& container) {
    for (const DeepLinkToMap& target : MapScreens)
        container.Bind<IDeepLinkController>().ToMethod<MapScreenDeepLinkController>(
            [&target](const Container& from) {
                return from.Create<MapScreenDeepLinkController>(DeepLinkToMap(target));
            });
    container.Bind<IDeepLinkController>().To<MapLeaderboardDeepLinkController>();
    container.Bind<IDeepLinkController>().To<MapWebViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<ReferralDeepLinkController>();
    container.Bind<IDeepLinkController>().To<BaseViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<BaseWebViewDeepLinkController>();
    container.Bind<IDeepLinkController>().To<NoRouteDeepLinkController>();
}

} // namespace Palvo

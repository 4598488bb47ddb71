#pragma once

#include "core/Owner.h"
#include "foundation/contracts/GameState.h"
#include "modules/outside/links/IDeepLinkController.h"

namespace Palvo {

class Container;
class IWebViewService;
class LeaderboardTabSignal;
class Travel;
struct IApiClientPlayer;

// Leads to a screen of the map.
class MapDeepLinkController : public IDeepLinkController {
public:
    MapDeepLinkController(std::string route, MapEntryIntentEnum screen, Travel& travel)
        : _route(std::move(route)), _screen(screen), _travel(travel) {}

    std::string Route() const override { return _route; }
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    const std::string _route;
    const MapEntryIntentEnum _screen;
    Travel& _travel;
};

// Opens the leaderboards with the list that the link names by its number.
class MapLeaderboardDeepLinkController final : public MapDeepLinkController {
public:
    MapLeaderboardDeepLinkController(LeaderboardTabSignal& leaderboardTabSignal, Travel& travel)
        : MapDeepLinkController("map/leaderboard", MapEntryIntentEnum::GoToLeaderboardsMenu, travel),
          _leaderboardTabSignal(leaderboardTabSignal) {}
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    LeaderboardTabSignal& _leaderboardTabSignal;
};

// Opens a page inside the game.
class MapWebViewDeepLinkController final : public MapDeepLinkController {
public:
    MapWebViewDeepLinkController(IWebViewService& webViewService, Travel& travel)
        : MapDeepLinkController("map/webview", MapEntryIntentEnum::GoToWebView, travel),
          _webViewService(webViewService) {}
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    IWebViewService& _webViewService;
};

// Tells the server who has brought the player to the game.
class ReferralDeepLinkController final : public IDeepLinkController, private Owner {
public:
    explicit ReferralDeepLinkController(IApiClientPlayer& api) : _api(api) {}

    std::string Route() const override { return "main/referral"; }
    bool CanRunInTutorial() const override { return true; }
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    IApiClientPlayer& _api;
};

// Leads to the base that the link names, or to the player's own.
class BaseViewDeepLinkController final : public IDeepLinkController {
public:
    explicit BaseViewDeepLinkController(Travel& travel) : _travel(travel) {}
    std::string Route() const override { return "baseview"; }
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    Travel& _travel;
};

class BaseWebViewDeepLinkController final : public IDeepLinkController {
public:
    BaseWebViewDeepLinkController(IWebViewService& webViewService, Travel& travel)
        : _webViewService(webViewService), _travel(travel) {}
    std::string Route() const override { return "baseview/webview"; }
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    IWebViewService& _webViewService;
    Travel& _travel;
};

// For links of which the game knows nothing: they open it, no more.
class NoRouteDeepLinkController final : public IDeepLinkController {
public:
    std::string Route() const override { return ""; }
    Promise<> Run(const DeepLinkArguments&) override { return Promise<>::Resolved(); }
};

void BindDeepLinkControllers(Container& container);

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "foundation/contracts/GameState.h"
#include "modules/map/MappingState.h"
#include "modules/outside/links/IDeepLinkController.h"

namespace Palvo::Api::Poco {
struct BaseInfo;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

class BaseViewStateSignal;
class IBaseProvider;
class IPlayerBaseInfoProvider;
class IWebViewService;
class LeaderboardTabSignal;
struct BaseInfoSignal;
struct IApiClientPlayer;

// The screens of the map that links open.
struct DeepLinkToMap {
    const char* Route;
    MappingState Screen;
    MapEntryIntentEnum Intent; // for when another module is open
};

class MapScreenDeepLinkController : public IDeepLinkController {
public:
    MapScreenDeepLinkController(const DeepLinkToMap& target, GameStateSignal& gameStateSignal,
                                MappingStateSignal& mappingStateSignal,
                                MapEntryIntentSignal& mapEntryIntentSignal)
        : _target(target), _gameStateSignal(gameStateSignal), _mappingStateSignal(mappingStateSignal),
          _mapEntryIntentSignal(mapEntryIntentSignal) {}

    std::string Route() const override { return _target.Route; }
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    const DeepLinkToMap _target;
    GameStateSignal& _gameStateSignal;
    MappingStateSignal& _mappingStateSignal;
    MapEntryIntentSignal& _mapEntryIntentSignal;
};

// Opens the leaderboards with the list that the link names by its number.
class MapLeaderboardDeepLinkController final : public MapScreenDeepLinkController {
public:
    MapLeaderboardDeepLinkController(LeaderboardTabSignal& leaderboardTabSignal,
                                     GameStateSignal& gameStateSignal, MappingStateSignal& mappingStateSignal,
                                     MapEntryIntentSignal& mapEntryIntentSignal);
    Promise<> Run(const DeepLinkArguments& arguments) override;

private:
    LeaderboardTabSignal& _leaderboardTabSignal;
};

// Opens a page inside the game.
class MapWebViewDeepLinkController final : public MapScreenDeepLinkController {
public:
    MapWebViewDeepLinkController(IWebViewService& webViewService, GameStateSignal& gameStateSignal,
                                 MappingStateSignal& mappingStateSignal,
                                 MapEntryIntentSignal& mapEntryIntentSignal);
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

// Leads to a base.
class BaseDeepLinkController : public IDeepLinkController, protected Owner {
public:
    struct Needs {
        GameStateSignal& GameState;
        BaseViewStateSignal& BaseViewState;
        BaseInfoSignal& BaseInfo;
        IPlayerBaseInfoProvider& PlayerBase;
        Lazy<IBaseProvider> LoadedBase;
        IWebViewService& WebView;
    };

protected:
    explicit BaseDeepLinkController(const Needs& needs) : _needs(needs) {}
    void GoTo(const Ref<BaseInfo>& base);

    Needs _needs;
};

class BaseViewDeepLinkController final : public BaseDeepLinkController {
public:
    explicit BaseViewDeepLinkController(const Needs& needs) : BaseDeepLinkController(needs) {}
    std::string Route() const override { return "baseview"; }
    Promise<> Run(const DeepLinkArguments& arguments) override;
};

class BaseWebViewDeepLinkController final : public BaseDeepLinkController {
public:
    explicit BaseWebViewDeepLinkController(const Needs& needs) : BaseDeepLinkController(needs) {}
    std::string Route() const override { return "baseview/webview"; }
    Promise<> Run(const DeepLinkArguments& arguments) override;
};

// For links of which the game knows nothing: they open it, no more.
class NoRouteDeepLinkController final : public IDeepLinkController {
public:
    std::string Route() const override { return ""; }
    Promise<> Run(const DeepLinkArguments&) override { return Promise<>::Resolved(); }
};

void BindDeepLinkControllers(Container& container);

} // namespace Palvo

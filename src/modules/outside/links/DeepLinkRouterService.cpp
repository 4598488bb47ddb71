#include "modules/outside/links/DeepLinkRouterService.h"

#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "screens/Navigator.h"

#include <QUrl>
#include <QUrlQuery>

namespace Palvo {
namespace {

constexpr size_t LongestLink = 4096;
const TimeSpan TimeToIgnore = TimeSpan::FromSeconds(5);

QString WithoutSlashes(QString path) {
    while (path.startsWith('/')) path.remove(0, 1);
    while (path.endsWith('/')) path.chop(1);
    return path;
}

} // namespace

DeepLinkRouterService::DeepLinkRouterService(Every<IDeepLinkController> controllers,
                                             GameStateSignal& gameStateSignal, Navigator& navigator,
                                             ITutorialService& tutorialService,
                                             IgnoreDeepLinkSignal& ignoreDeepLinkSignal)
    : _controllers(std::move(controllers)), _gameStateSignal(gameStateSignal), _navigator(navigator),
      _tutorialService(tutorialService) {
    ignoreDeepLinkSignal.Subscribe(this, [this](const std::string& deepLinkUri) {
        _deepLinkToIgnore = deepLinkUri;
        _whenDeepLinkWasIgnored = PalvoTime::UtcNow();
    });
}

DeepLinkRouterService::Link DeepLinkRouterService::Read(const std::string& deepLinkUri) {
    Link link;
    const QUrl url(QString::fromStdString(deepLinkUri), QUrl::StrictMode);
    if (deepLinkUri.size() > LongestLink || !url.isValid() || url.scheme().isEmpty()) return link;
    const bool isWeb = url.scheme() == "http" || url.scheme() == "https";
    const QString path = WithoutSlashes(url.path());
    const QString route = isWeb ? path : WithoutSlashes(url.host() + "/" + path);
    link.Route = route.toLower().toStdString();
    for (const auto& [name, value] : QUrlQuery(url).queryItems(QUrl::FullyDecoded)) {
        std::string free = name.toStdString(); // a name that comes again is numbered
        for (int i = 2; link.Arguments.contains(free); ++i) free = name.toStdString() + std::to_string(i);
        if (!free.empty()) link.Arguments[free] = value.toStdString();
    }
    return link;
}

void DeepLinkRouterService::ReceiveDeepLink(const std::string& deepLinkUri) {
    const bool isIgnored =
        deepLinkUri == _deepLinkToIgnore && _whenDeepLinkWasIgnored + TimeToIgnore >= PalvoTime::UtcNow();
    if (isIgnored || !_navigator.MayLeave() || _gameStateSignal.CurrentState() == GameState::CardDealerView)
        return Log::Trace("A link that comes at the wrong time was dropped", "DeepLinkRouterService");
    if (IsStartingUp())
        _waitingLinkActivation = deepLinkUri;
    else
        Run(Read(deepLinkUri));
}

void DeepLinkRouterService::RunWaitingActivation() {
    if (const auto waiting = std::exchange(_waitingLinkActivation, std::nullopt)) Run(Read(*waiting));
}

void DeepLinkRouterService::Run(const Link& link) {
    IDeepLinkController* taker = nullptr;
    for (IDeepLinkController* controller : _controllers) {
        if (controller->Route() == link.Route) taker = controller;
        if (controller->Route().empty() && !taker) taker = controller;
    }
    const bool mayRun = taker && (!_tutorialService.IsInTutorial() || taker->CanRunInTutorial());
    (mayRun ? taker->Run(link.Arguments) : Promise<>::Resolved())
        .Catch(this,
               [](const std::exception_ptr& error) {
                   Log::Exception(error, "DeepLinkRouterService - The link leads nowhere");
               })
        // Whatever the link was, the player gets into the game.
        .Then(this, [this] {
            if (IsStartingUp() && !_tutorialService.IsInTutorial())
                _gameStateSignal.Fire(GameState::MappingView);
        });
}

bool DeepLinkRouterService::IsStartingUp() const {
    const GameState state = _gameStateSignal.CurrentState();
    return state == GameState::Init || state == GameState::AuthenticationView;
}

} // namespace Palvo

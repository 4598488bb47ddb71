#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Owner.h"
#include "foundation/contracts/IDeepLinkService.h"
#include "modules/outside/links/IDeepLinkController.h"

#include <optional>

namespace Palvo {

class GameStateSignal;
class ITutorialService;
class Navigator;
struct IgnoreDeepLinkSignal;

// Finds the controller of a link by its route: the path of a web address, or host and path of one of the
// game's own scheme.
class DeepLinkRouterService final : public IDeepLinkService, private Owner {
public:
    DeepLinkRouterService(Every<IDeepLinkController> controllers, GameStateSignal& gameStateSignal,
                          Navigator& navigator, ITutorialService& tutorialService,
                          IgnoreDeepLinkSignal& ignoreDeepLinkSignal);

    bool HasWaitingActivation() override { return _waitingLinkActivation.has_value(); }
    void RunWaitingActivation() override;
    void ReceiveDeepLink(const std::string& deepLinkUri) override;

    struct Link {
        std::string Route; // empty if the address cannot be read
        DeepLinkArguments Arguments;
    };
    static Link Read(const std::string& deepLinkUri);

private:
    void Run(const Link& link);
    bool IsStartingUp() const;

    Every<IDeepLinkController> _controllers;
    GameStateSignal& _gameStateSignal;
    Navigator& _navigator;
    ITutorialService& _tutorialService;
    std::optional<std::string> _waitingLinkActivation;
    std::string _deepLinkToIgnore;
    DateTime _whenDeepLinkWasIgnored;
};

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "screens/IScreen.h"
#include "screens/player/IAvatarChoice.h"

namespace Palvo {

class AvatarPlatformController;
class AvatarSelectionViewModel;
class IAlertIconService;
class MainUIViewModel;
class Navigator;

class AvatarChoice final : public IAvatarChoice {
public:
    AvatarChoice(MainUIViewModel& main, AvatarSelectionViewModel& avatars,
                 AvatarPlatformController& platforms)
        : _main(main), _avatars(avatars), _platforms(platforms) {}

    Promise<> Begin() override;
    void End() override;

private:
    MainUIViewModel& _main;
    AvatarSelectionViewModel& _avatars;
    AvatarPlatformController& _platforms;
    Scope _visit;
};

// The screen of the game that offers it.
class AvatarSelectionScreen final : public IScreen {
public:
    AvatarSelectionScreen(IAvatarChoice& choice, IAlertIconService& alerts, Navigator& navigator)
        : _choice(choice), _alerts(alerts), _navigator(navigator) {}

    std::string_view Name() const override { return "UserAvatarSelection"; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view next) override;

private:
    IAvatarChoice& _choice;
    IAlertIconService& _alerts;
    Navigator& _navigator;
    Scope _visit;
};

} // namespace Palvo

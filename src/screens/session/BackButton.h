#pragma once

#include "core/Lifecycle.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class IApplication;
class IDialogService;
class IInput;

// Hands the device's back button, which arrives as the Escape key, to the screen on top.
class AndroidBackButtonUIStackHandler final : public ITickable {
public:
    explicit AndroidBackButtonUIStackHandler(IInput& input) : _input(input) {}
    void Tick() override;

private:
    IInput& _input;
};

// Stands beside screens from which the back button leaves the game.
class AndroidBackButtonExitAppViewModel final : public ViewModel {
    Q_OBJECT
public:
    AndroidBackButtonExitAppViewModel(IApplication& application, IDialogService& dialogService)
        : _application(application), _dialogService(dialogService) {}
    Q_INVOKABLE void ExitApplication();

private:
    IApplication& _application;
    IDialogService& _dialogService;
};

} // namespace Palvo

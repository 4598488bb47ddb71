#include "screens/session/BackButton.h"

#include "engine/contracts/IApplication.h"
#include "engine/views/AndroidBackButtonHandler.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IInput.h"

namespace Palvo {

void AndroidBackButtonUIStackHandler::Tick() {
    if (_input.GetKeyDown(Key::Escape)) AndroidBackButtonHandler::Fire();
}

void AndroidBackButtonExitAppViewModel::ExitApplication() {
    _dialogService.DisplayAlert("Exit", "Are you sure you want to exit Veyra Realms", true, false)
        .Then(this, [this](bool isAccepted) {
            if (isAccepted) _application.Quit();
        });
}

} // namespace Palvo

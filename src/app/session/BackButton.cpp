/*
 * Fires the back button handler when Escape goes down, and quits the application once the player
 * has confirmed it.
 */
#include "app/session/BackButton.h"

#include "engine/views/AndroidBackButtonHandler.h"
#include "foundation/contracts/IApplication.h"
#include "foundation/contracts/IInput.h"
#include "ui/contracts/IDialogService.h"

namespace Palvo {

void AndroidBackButtonUIStackHandler::Tick() {
    if (_input.GetKeyDown(Key::Escape)) AndroidBackButtonHandler::Fire();
}

void AndroidBackButtonExitAppViewModel::ExitApplication() {
    _dialogService.DisplayAlert("Exit", "Are you sure you want to exit Veyra Realms", true, false)
        .Then(this, [this](bool isAccepted) {
            // A declined dialog ends here and the game goes on.
            if (isAccepted) _application.Quit();
        });
}

} // namespace Palvo

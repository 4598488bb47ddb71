/*
 * Declares a keyboard that picks its way of asking at each Open, by the platform the application
 * reports, and remembers the screen edit in progress.
 */
#pragma once

#include "core/Owner.h"
#include "engine/contracts/ITouchScreenKeyboard.h"

namespace Palvo {

class IApplication;
class IDialogService;
class IScreenKeyboard;

// The device's keyboard; on the desktops where the game is developed, a dialog.
class EngineTouchScreenKeyboard final : public ITouchScreenKeyboard, private Owner {
public:
    EngineTouchScreenKeyboard(IApplication& application, IDialogService& dialogService,
                              IScreenKeyboard& keyboard)
        : _application(application), _dialogService(dialogService), _keyboard(keyboard) {}

    Promise<KeyboardResult> Open(const KeyboardOptions& options) override;
    void CloseOpenKeyboard() override;

private:
    Promise<KeyboardResult> AskByDialog(const KeyboardOptions& options);

    IApplication& _application;
    IDialogService& _dialogService;
    IScreenKeyboard& _keyboard;
    // Starts out resolved, so that the first Open finds nothing pending and CloseOpenKeyboard does
    // nothing before it.
    Promise<KeyboardResult> _edit = Promise<KeyboardResult>::Resolved(KeyboardResult());
};

} // namespace Palvo

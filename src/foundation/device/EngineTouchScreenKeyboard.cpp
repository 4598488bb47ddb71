/*
 * Sends a text edit either to the screen keyboard or, in the editors, to an input dialog, and
 * answers both with a KeyboardResult. _edit holds the latest screen edit; while it is pending,
 * Open rejects further ones and CloseOpenKeyboard has something to hide.
 */
#include "foundation/device/EngineTouchScreenKeyboard.h"

#include "core/Errors.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/IScreenKeyboard.h"
#include "foundation/contracts/IDialogService.h"

namespace Palvo {

Promise<KeyboardResult> EngineTouchScreenKeyboard::Open(const KeyboardOptions& options) {
    const ApplicationPlatform platform = _application.Platform();
    if (platform == ApplicationPlatform::OSXEditor || platform == ApplicationPlatform::WindowsEditor)
        return AskByDialog(options);
    if (_edit.IsPending()) return Promise<KeyboardResult>::Rejected(Error("Keyboard is already active"));
    return _edit = _keyboard.Edit(options);
}

Promise<KeyboardResult> EngineTouchScreenKeyboard::AskByDialog(const KeyboardOptions& options) {
    return _dialogService
        .ShowInputFieldAlert("Editor Touch Screen Keyboard", "", options.Placeholder, true, true,
                             TextInputType::Standard, options.CharacterLimit, "")
        .Then(this,
              [](const std::string& text) {
                  return KeyboardResult{KeyboardResultType::Done, text};
              })
        .Catch(this, [](const std::exception&) { return KeyboardResult{}; });
}

void EngineTouchScreenKeyboard::CloseOpenKeyboard() {
    if (_edit.IsPending()) _keyboard.Hide();
}

} // namespace Palvo

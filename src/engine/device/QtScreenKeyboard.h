#pragma once

#include "core/Owned.h"
#include "engine/contracts/IScreenKeyboard.h"
#include "engine/contracts/ITouchScreenKeyboard.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class GameWindow;

// A line above everything else. Where the device has a keyboard on the screen, it comes up under the line.
class ScreenKeyboardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Text)
    PROPERTY(QString, Placeholder)
    PROPERTY(bool, IsSecure)
    PROPERTY(bool, IsAutocorrected)
    PROPERTY(int, CharacterLimit)
public:
    Q_INVOKABLE void OnDone() { End(KeyboardResultType::Done); }
    Q_INVOKABLE void OnCanceled() { End(KeyboardResultType::Canceled); }
    Q_INVOKABLE void OnLostFocus() { End(KeyboardResultType::LostFocus); }

    Promise<KeyboardResult> Begin(const KeyboardOptions& options);

private:
    void End(KeyboardResultType result) { _edit.Resolve(KeyboardResult{result, GetText().toStdString()}); }

    Promise<KeyboardResult> _edit;
};

class QtScreenKeyboard final : public IScreenKeyboard, private Owner {
public:
    explicit QtScreenKeyboard(GameWindow& window);
    ~QtScreenKeyboard() override;

    Promise<KeyboardResult> Edit(const KeyboardOptions& options) override;
    void Hide() override;

private:
    GameWindow& _window;
    Owned<ScreenKeyboardViewModel> _line;
};

} // namespace Palvo

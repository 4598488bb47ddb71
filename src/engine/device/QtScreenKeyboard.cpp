#include "engine/device/QtScreenKeyboard.h"

#include "engine/GameWindow.h"
#include "engine/views/Views.h"

namespace Palvo {
namespace {
constexpr int AboveAll = 10000;
}

Promise<KeyboardResult> ScreenKeyboardViewModel::Begin(const KeyboardOptions& options) {
    SetIsSecure(options.Secure);
    SetIsAutocorrected(options.Autocorrection);
    SetPlaceholder(QString::fromStdString(options.Placeholder));
    SetCharacterLimit(options.CharacterLimit);
    SetText(QString::fromStdString(options.Text));
    return _edit = {};
}

QtScreenKeyboard::QtScreenKeyboard(GameWindow& window)
    : _window(window), _line(MakeOwned<ScreenKeyboardViewModel>()) {}

QtScreenKeyboard::~QtScreenKeyboard() { _window.Layer(AboveAll).Show({}); }

Promise<KeyboardResult> QtScreenKeyboard::Edit(const KeyboardOptions& options) {
    const Promise<KeyboardResult> edit = _line->Begin(options);
    _window.Layer(AboveAll).Show({_line.get()});
    return edit.Finally(this, [this] { _window.Layer(AboveAll).Show({}); });
}

void QtScreenKeyboard::Hide() { _line->OnLostFocus(); }

} // namespace Palvo

#include "moc_QtScreenKeyboard.cpp"

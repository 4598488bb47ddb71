#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"

namespace Palvo {

// Tells the player in a few words why something did not work.
class ErrorNotices final : private Owner {
public:
    ErrorNotices(ITextProvider& texts, IDialogService& dialogs) : _texts(texts), _dialogs(dialogs) {}

    void Show(const std::string& message) { ShowStandardErrorText(_dialogs, message); }
    // A text of the content, or the built-in one if it has none.
    void Show(const std::string& key, const std::string& builtIn) {
        _texts.GetText(key)
            .Catch(this, [builtIn](const std::exception&) { return builtIn; })
            .Then(this, [this](const std::string& text) { Show(text); });
    }

private:
    ITextProvider& _texts;
    IDialogService& _dialogs;
};

} // namespace Palvo

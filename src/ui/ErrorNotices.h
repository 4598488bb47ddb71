#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Items.h"
#include "stores/UnderWay.h"
#include "ui/Texts.h"

namespace Palvo {

// Tells the player in a few words why something did not work.
class ErrorNotices final : private Owner {
public:
    ErrorNotices(ITextProvider& texts, IDialogService& dialogs) : _texts(texts), _dialogs(dialogs) {}

    void Show(const std::string& message, float seconds = UsualSeconds, Color color = Color::White()) {
        _dialogs.ShowText(message, seconds, color, false, NoticeHeight);
    }
    // A text of the content, or the built-in one if it has none.
    void Show(const std::string& key, const std::string& builtIn, float seconds = UsualSeconds,
              Color color = Color::White()) {
        GetTextOr(_texts, this, key, builtIn).Then(this, [this, seconds, color](const std::string& text) {
            Show(text, seconds, color);
        });
    }
    // The server's reason why a change was refused, or that it could not be saved, if anybody knows. The
    // built-in text stands in for a reason without one.
    void ShowReason(const std::exception_ptr& error,
                    const std::string& builtIn = "This could not be saved. Please try again.",
                    float seconds = UsualSeconds) {
        const ApiResponseException* refusal = RefusalIn(error);
        ShowFailure(error,
                    refusal ? "ErrorTypeEnum." + std::to_string(int32_t(refusal->ApiErrorType))
                            : "ChangeNotSaved",
                    builtIn, seconds);
    }
    // The page's own text for a failure, if it is one.
    void ShowFailure(const std::exception_ptr& error, const std::string& key, const std::string& builtIn,
                     float seconds = UsualSeconds) {
        if (IsStillUnderWay(error)) return;
        IsInDoubt(error) ? ShowDoubt() : Show(key, builtIn, seconds);
    }
    void ShowUnopenedChest(const std::exception_ptr& error) {
        ShowFailure(error, "ChestNotOpened", "The chest could not be opened. Please try again.");
    }
    // For what the player may collect again at any time, so that nobody finds out whether it came.
    void ShowWhyNothingCame(const std::exception_ptr& error) {
        RefusalIn(error) ? ShowReason(error) : Show("NoAnswer", "There was no answer. Please try again.");
    }
    // It may have been saved: whoever sent it goes on asking, and tells.
    void ShowDoubt() { Show("ChangeInDoubt", "There was no answer. You will hear if this went through.", 3); }
    void Show(const TextWithArgs& key, const std::string& builtIn, float seconds = UsualSeconds) {
        GetTextOr(_texts, this, key, builtIn).Then(this, [this, seconds](const std::string& text) {
            Show(text, seconds);
        });
    }
    // One that names an item in its place {0}.
    void ShowItem(const std::string& key, std::string builtIn, ItemTypeEnum item) {
        const std::string name = item == ItemTypeEnum::Kibble ? "Pet Cookie" : Palvo::ToString(item);
        GetTextOr(_texts, this, "ItemTypeEnum." + std::to_string(int32_t(item)), name)
            .Then(this, [this, key, builtIn](const std::string& itemName) {
                std::string text = builtIn;
                text.replace(text.find("{0}"), 3, itemName);
                Show(TextWithArgs(key, {itemName}), text);
            });
    }

private:
    static constexpr float UsualSeconds = 1.3f;

    ITextProvider& _texts;
    IDialogService& _dialogs;
};

} // namespace Palvo

#pragma once

#include "core/Color.h"
#include "core/Enumeration.h"
#include "core/Promise.h"

#include <cstdint>
#include <exception>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

struct CharacterTextPage;

ENUMERATION(DialogActionType, Accept = 0, Cancel = 1, Custom = 2)

class IActionSheetButton {
public:
    virtual ~IActionSheetButton() = default;
    virtual DialogActionType ActionType() const = 0;
    virtual std::string Text() const = 0;
    virtual void PressButton() = 0;
};

// What an input field accepts.
ENUMERATION(TextInputType, Standard, Autocorrected, IntegerNumber, DecimalNumber, Alphanumeric, Name,
            EmailAddress, Password, Pin, Custom)

constexpr float NoticeHeight = 0.775f; // where short texts stand, as a share of the screen's height

// The one way to show a dialog. Each promise settles when the player has answered or the dialog has gone.
class IDialogService {
public:
    virtual ~IDialogService() = default;

    // A text that fades after its time. The position is a share of the screen's height.
    virtual Promise<> ShowText(const std::string& message, float timeOnScreen, bool aboveLoadingScreen,
                               float position) = 0;
    virtual Promise<> ShowText(const std::string& message, float timeOnScreen, Color textColor,
                               bool aboveLoadingScreen, float position) = 0;
    virtual Promise<> ShowText(const std::string& message, float timeOnScreen, Color textColor,
                               Color outlineColor, bool aboveLoadingScreen, float position) = 0;
    // Rejected when no text is fully visible.
    virtual Promise<> DismissShowText() = 0;

    // True when the player pressed collect.
    virtual Promise<bool> ShowAchievement(const std::string& message, uint32_t tier, float timeOnScreen) = 0;

    virtual Promise<> ShowCharacterText(const std::vector<CharacterTextPage>& characterTextPages) = 0;
    virtual Promise<> ShowNextCharacterText() = 0;

    // Alerts are shown one at a time. True stands for accept.
    virtual Promise<bool> DisplayAlert(const std::string& title, const std::string& message,
                                       const std::string& acceptButton, const std::string& cancelButton,
                                       bool aboveLoadingScreen) = 0;
    virtual Promise<> DisplayAlert(const std::string& title, const std::string& message,
                                   const std::string& acceptButton, bool aboveLoadingScreen) = 0;
    virtual Promise<bool> DisplayAlert(const std::string& title, const std::string& message, bool isDecision,
                                       bool aboveLoadingScreen) = 0;
    // A literal would be taken for the boolean above.
    Promise<> DisplayAlert(const std::string& title, const std::string& message, const char* acceptButton,
                           bool aboveLoadingScreen) {
        return DisplayAlert(title, message, std::string(acceptButton), aboveLoadingScreen);
    }
    virtual Promise<> DisplayException(const std::exception_ptr& exception, bool aboveLoadingScreen) = 0;
    // The entered text, or a UserCanceledException.
    virtual Promise<std::string> ShowInputFieldAlert(const std::string& title, const std::string& message,
                                                     const std::string& placeHolder, bool canCancel,
                                                     bool aboveLoadingScreen, TextInputType contentType,
                                                     int characterLimit, const std::string& defaultText) = 0;
    virtual Promise<DialogActionType>
    DisplayActionSheet(const std::string& title, const std::string& message,
                       const std::vector<std::shared_ptr<IActionSheetButton>>& actionSheetButtons) = 0;
};

} // namespace Palvo

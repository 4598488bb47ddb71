#pragma once

#include "engine/views/ViewModel.h"
#include "foundation/contracts/IDialogService.h"

#include <functional>

namespace Palvo {

// A question or a message that the player answers with one of two buttons, perhaps with a text.
class AlertViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(QString, Title)
    COMPUTED(bool, TitleActive)
    PROPERTY(QString, Message)
    OWN_PROPERTY(bool, ShowInputField, false)
    OWN_PROPERTY(QString, InputText)
    OWN_PROPERTY(QString, PlaceHolderText)
    PROPERTY(QString, ContentType)   // a TextInputType
    PROPERTY(int, CharacterLimit, 0) // 0: none
    COMPUTED(bool, AcceptButtonInteractable)
    PROPERTY(bool, IsCancelEnabled, true)
    PROPERTY(QString, AcceptButtonText, "Ok")
    PROPERTY(QString, CancelButtonText, "Cancel")
    PROPERTY(bool, AboveLoadingScreen, false)
    PROPERTY(bool, IsExiting, false)
public:
    std::function<void()> OnAcceptClickedAction;
    std::function<void()> OnCancelClickedAction;

    Q_INVOKABLE void OnAcceptClicked();
    Q_INVOKABLE void OnCancelClicked();
};

} // namespace Palvo

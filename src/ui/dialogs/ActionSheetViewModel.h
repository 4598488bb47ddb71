#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModel.h"

#include <QList>

#include <functional>
#include <memory>
#include <vector>

namespace Palvo {

class IActionSheetButton;

// One choice of an action sheet.
class ActionSheetButtonViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(QString, Text)
    PROPERTY(QString, Icon)
    PROPERTY(QString, Line) // below the text
    PROPERTY(bool, Selected, false)
public:
    explicit ActionSheetButtonViewModel(std::shared_ptr<IActionSheetButton> button);
    Q_INVOKABLE void OnButtonClicked();

    std::shared_ptr<IActionSheetButton> Button;
};

// Several choices. With an accept button a choice is only selected until the player accepts it.
class ActionSheetViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
    PROPERTY(QString, Message)
    PROPERTY(QList<Palvo::ActionSheetButtonViewModel*>, ButtonViewModels)
    COMPUTED(bool, AcceptButtonInteractable)
    PROPERTY(bool, AcceptButtonActive, false)
    PROPERTY(QString, AcceptButtonText, "dAccept")
    COMPUTED(bool, CancelButtonActive)
    PROPERTY(QString, CancelButtonText, "dCancel")
public:
    void AddButton(Owned<ActionSheetButtonViewModel> button);
    void RemoveButton(ActionSheetButtonViewModel& button);
    void RemoveAllButtons();

    void SetOnAcceptClickedAction(std::function<void()> action);
    void SetOnCancelClickedAction(std::function<void()> action);
    Q_INVOKABLE void OnAcceptClicked();
    Q_INVOKABLE void OnCancelClicked();

    ActionSheetButtonViewModel* SelectedButton = nullptr;

private:
    void ShowButtons();

    std::vector<Owned<ActionSheetButtonViewModel>> _buttons;
    std::function<void()> _onAcceptClicked;
    std::function<void()> _onCancelClicked;
};

} // namespace Palvo

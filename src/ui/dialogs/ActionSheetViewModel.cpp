#include "ui/dialogs/ActionSheetViewModel.h"

#include "foundation/contracts/IDialogService.h"

namespace Palvo {

ActionSheetButtonViewModel::ActionSheetButtonViewModel(std::shared_ptr<IActionSheetButton> button)
    : Button(std::move(button)) {}

QString ActionSheetButtonViewModel::GetText() const { return QString::fromStdString(Button->Text()); }

void ActionSheetButtonViewModel::OnButtonClicked() { Button->PressButton(); }

void ActionSheetViewModel::AddButton(Owned<ActionSheetButtonViewModel> button) {
    _buttons.push_back(std::move(button));
    ShowButtons();
}

void ActionSheetViewModel::RemoveButton(ActionSheetButtonViewModel& button) {
    std::erase_if(_buttons, [&](const auto& one) { return one.get() == &button; });
    if (SelectedButton == &button) SelectedButton = nullptr;
    ShowButtons();
}

void ActionSheetViewModel::RemoveAllButtons() {
    _buttons.clear();
    SelectedButton = nullptr;
    ShowButtons();
}

void ActionSheetViewModel::ShowButtons() {
    QList<ActionSheetButtonViewModel*> shown;
    for (const auto& button : _buttons) shown.append(button.get());
    SetButtonViewModels(shown);
}

bool ActionSheetViewModel::GetAcceptButtonInteractable() const { return bool(_onAcceptClicked); }

bool ActionSheetViewModel::GetCancelButtonActive() const { return bool(_onCancelClicked); }

void ActionSheetViewModel::SetOnAcceptClickedAction(std::function<void()> action) {
    _onAcceptClicked = std::move(action);
    OnPropertyChanged("AcceptButtonInteractable");
}

void ActionSheetViewModel::SetOnCancelClickedAction(std::function<void()> action) {
    _onCancelClicked = std::move(action);
    OnPropertyChanged("CancelButtonActive");
}

void ActionSheetViewModel::OnAcceptClicked() {
    if (_onAcceptClicked) _onAcceptClicked();
}

void ActionSheetViewModel::OnCancelClicked() {
    if (_onCancelClicked) _onCancelClicked();
}

} // namespace Palvo

#include "moc_ActionSheetViewModel.cpp"

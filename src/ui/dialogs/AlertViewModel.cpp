#include "ui/dialogs/AlertViewModel.h"

namespace Palvo {

void AlertViewModel::SetTitle(const QString& value) {
    _valueTitle = value;
    OnPropertyChanged("Title");
    OnPropertyChanged("TitleActive");
}

bool AlertViewModel::GetTitleActive() const { return !GetTitle().isEmpty(); }

void AlertViewModel::SetShowInputField(const bool& value) {
    _valueShowInputField = value;
    OnPropertyChanged("ShowInputField");
    OnPropertyChanged("AcceptButtonInteractable");
}

void AlertViewModel::SetInputText(const QString& value) {
    _valueInputText = value;
    OnPropertyChanged("InputText");
    OnPropertyChanged("AcceptButtonInteractable");
}

void AlertViewModel::SetPlaceHolderText(const QString& value) {
    _valuePlaceHolderText = value.isEmpty() ? "Enter text..." : value;
    OnPropertyChanged("PlaceHolderText");
}

bool AlertViewModel::GetAcceptButtonInteractable() const {
    return !GetShowInputField() || !GetInputText().trimmed().isEmpty();
}

void AlertViewModel::OnAcceptClicked() {
    if (GetAcceptButtonInteractable() && OnAcceptClickedAction) OnAcceptClickedAction();
}

void AlertViewModel::OnCancelClicked() {
    if (OnCancelClickedAction) OnCancelClickedAction();
}

} // namespace Palvo

#include "moc_AlertViewModel.cpp"

#include "ui/dialogs/PopupTextViewModel.h"

namespace Palvo {

void PopupTextViewModel::SetTextColor(const QColor& value) {
    _valueTextColor = value;
    _valueTextColor.setAlphaF(GetTransparency());
    OnPropertyChanged("TextColor");
}

void PopupTextViewModel::SetOutlineColor(const QColor& value) {
    _valueOutlineColor = value;
    _valueOutlineColor.setAlphaF(GetTransparency());
    OnPropertyChanged("OutlineColor");
}

void PopupTextViewModel::SetTransparency(const float& value) {
    _valueTransparency = value;
    SetOutlineColor(GetOutlineColor());
    SetTextColor(GetTextColor());
}

} // namespace Palvo

#include "moc_PopupTextViewModel.cpp"

#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;

// Stands in for a screen that the game does not have yet: it says which, and closes.
class PlainBaseScreenViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
public:
    explicit PlainBaseScreenViewModel(BaseViewStateSignal& baseViewStateSignal)
        : _baseViewStateSignal(baseViewStateSignal) {}
    Q_INVOKABLE void OnCloseClicked();

private:
    BaseViewStateSignal& _baseViewStateSignal;
};

} // namespace Palvo

#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class Navigator;

// Says which part of the realms is not open yet, and leads back.
class PlainScreenViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
public:
    explicit PlainScreenViewModel(Navigator& navigator) : _navigator(navigator) {}
    Q_INVOKABLE void OnCloseClicked();

private:
    Navigator& _navigator;
};

} // namespace Palvo

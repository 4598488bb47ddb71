#pragma once

#include "engine/views/ViewModel.h"

#include <QColor>

namespace Palvo {

// The toast: a text over everything that fades by itself.
class PopupTextViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(float, Position, 0) // a share of the screen's height, from below
    PROPERTY(bool, AboveLoadingScreen, false)
    QUIET_PROPERTY(bool, IsActive, false)
    PROPERTY(QString, Text)
    OWN_PROPERTY(QColor, TextColor, Qt::white) // both as transparent as the whole
    OWN_PROPERTY(QColor, OutlineColor, Qt::black)
    OWN_PROPERTY(float, Transparency, 1) // 0 is gone
    TRIGGER(OnTextChangedTrigger)
};

} // namespace Palvo

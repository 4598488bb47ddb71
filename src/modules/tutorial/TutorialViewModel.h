#pragma once

#include "engine/views/ViewModel.h"

#include <QColor>

namespace Palvo {

// Covers the game with a picture or a text, while a tutorial tells where the player is.
class TutorialViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(QString, CenterText)
    PROPERTY(bool, ShowLoadingIcon, false)
    QUIET_PROPERTY(QColor, TextColor)
    QUIET_PROPERTY(QColor, OutlineColor)
    QUIET_PROPERTY(QString, BackgroundImage) // or a plain colour, #ffffff
public:
    void Clear() {
        SetCenterText("");
        SetBackgroundImage("");
        SetIsActive(false);
    }
};

} // namespace Palvo

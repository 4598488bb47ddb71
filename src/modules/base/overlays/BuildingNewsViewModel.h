#pragma once

#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

// What has just happened to a building, for a moment above it.
class BuildingNewsViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    PROPERTY(QString, Text)
public:
    static constexpr float Seconds = 1.8f;

    BuildingNewsViewModel(const QString& text, WorldOverlays& overlays) : WorldOverlayViewModel(overlays) {
        SetText(text);
    }
};

} // namespace Palvo

#pragma once

#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

class MapCamera;

// Points at something on the map, until that is gone.
class MapArrowPointerViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, ShouldShow, false) // not from so near that it would be in the way
public:
    MapArrowPointerViewModel(WorldOverlays& overlays, MapCamera& camera)
        : WorldOverlayViewModel(overlays), _camera(camera) {}

    void PointAt(SceneObject& target);

protected:
    void LateUpdate() override;

private:
    MapCamera& _camera;
    SceneRef<SceneObject> _target;
};

} // namespace Palvo

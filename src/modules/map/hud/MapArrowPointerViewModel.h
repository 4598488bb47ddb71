#pragma once

#include "engine/scene/SceneRef.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

class MapCamera;

// An arrow over something on the map, for tutorials and guides. It hides while the player stands right before
// it.
class MapArrowPointerViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, ShouldShow, false)
public:
    MapArrowPointerViewModel(WorldOverlays& overlays, MapCamera& mapCamera)
        : WorldOverlayViewModel(overlays), _mapCamera(mapCamera) {}

    void SetTarget(SceneObject& newTarget);

protected:
    void LateUpdate() override;
    void OnDisable() override;

private:
    MapCamera& _mapCamera;
    SceneRef<SceneObject> _target;
};

} // namespace Palvo

#pragma once

#include "engine/scene/Component.h"
#include "modules/map/GeoPoint.h"

#include <memory>

namespace Palvo {

class ILocationService;
class IPlayableRadius;
class Mesh;
class MeshRenderer;
class VisualSet;

// Lets the ground show its parcels where the player can act, the nearest best.
class TileRenderController final : public Component {
public:
    TileRenderController(ILocationService& locationService, IPlayableRadius& playableRadius,
                         VisualSet& visuals);

    // Every second parcel around the one in the middle, as on a board.
    static std::shared_ptr<const Mesh> BuildParcelMask(float radius);

protected:
    void Start() override;

private:
    void UpdateLocationVector(const GeoPoint& newCoords);
    void UpdatePlayableRadius();

    ILocationService& _locationService;
    IPlayableRadius& _playableRadius;
    MeshRenderer& _parcelMask;
};

} // namespace Palvo

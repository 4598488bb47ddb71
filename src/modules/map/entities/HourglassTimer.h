#pragma once

#include "engine/scene/Component.h"

namespace Palvo {

class MapBuilding;
class MeshRenderer;
struct MapBuildingServices;

// Shows as sand how much is left of the time for which something stands on the map.
class HourglassTimer final : public Component {
public:
    HourglassTimer(MapBuilding& building, MapBuildingServices& services);

protected:
    void LateUpdate() override;

private:
    int Stage() const; // of its model, from the last grains to full

    MapBuilding& _building;
    MapBuildingServices& _services;
    MeshRenderer& _renderer;
    int _stage = 0;
};

} // namespace Palvo

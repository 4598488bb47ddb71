#pragma once

#include "engine/scene/Component.h"

namespace Palvo {

class MapBuilding;
struct MapBuildingServices;

// Shows as falling sand how much is left of the time for which something stands on the map. It jumps when it
// appears, and shrinks away in the last second.
class HourglassTimer final : public Component {
public:
    HourglassTimer(MapBuilding& building, MapBuildingServices& services);

protected:
    void LateUpdate() override;

private:
    SceneObject& AddPart(const char* node);

    MapBuilding& _building;
    MapBuildingServices& _services;
    SceneObject &_upper, &_lower; // sand
    float _age = 0;               // in seconds
};

} // namespace Palvo

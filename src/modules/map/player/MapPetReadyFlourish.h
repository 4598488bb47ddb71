#pragma once

#include "engine/scene/Component.h"

namespace Palvo {

class IModels;
class MapCamera;
class WorldObjects;

// Hangs over the pet while it has brought something, and always faces the player.
class MapPetReadyFlourish final : public Component {
public:
    MapPetReadyFlourish(MapCamera& mapCamera, WorldObjects& worldObjects, IModels& models)
        : _mapCamera(mapCamera), _worldObjects(worldObjects), _models(models) {}

protected:
    void Start() override;
    void LateUpdate() override;

private:
    MapCamera& _mapCamera;
    WorldObjects& _worldObjects;
    IModels& _models;
};

} // namespace Palvo

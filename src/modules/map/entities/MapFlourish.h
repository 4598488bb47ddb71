#pragma once

#include "engine/scene/SceneObject.h"

#include <string>

namespace Palvo {

class IModels;
class MapCamera;
class WorldObjects;

// A sign that hangs over something on the map and always faces the player.
class MapFlourish : public Component {
public:
    MapFlourish(std::string recipe, MapCamera& mapCamera, WorldObjects& worldObjects, IModels& models)
        : _recipe(std::move(recipe)), _mapCamera(mapCamera), _worldObjects(worldObjects), _models(models),
          _sign(Object().AddChild("Sign")) {}

    // Over something else that faces the player, and is so high.
    void HangOver(float height);

protected:
    void Start() override;
    void LateUpdate() override;

private:
    const std::string _recipe;
    MapCamera& _mapCamera;
    WorldObjects& _worldObjects;
    IModels& _models;
    SceneObject& _sign;
};

} // namespace Palvo

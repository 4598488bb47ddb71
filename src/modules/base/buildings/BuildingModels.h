#pragma once

#include "core/Container.h"

namespace Palvo {

class BuildingModel;
class IModels;
class SceneObject;
class WorldObjects;

// Puts the model of a building into the scene, with what shows how full the building is.
class BuildingModels {
public:
    BuildingModels(WorldObjects& objects, IModels& models, Container& services)
        : _objects(objects), _models(models), _services(services) {}

    // A plain cube where there is no model.
    SceneObject& Create(SceneObject& building, const BuildingModel* model);

private:
    WorldObjects& _objects;
    IModels& _models;
    Container& _services;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Ref.h"

#include <string>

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

    // Neighbours need not be all alike: some kinds have a second look, and each building keeps its own.
    Ref<BuildingModel> LookOf(const Ref<BuildingModel>& model, const std::string& buildingId) const;
    // A plain cube where there is no model.
    SceneObject& Create(SceneObject& building, const BuildingModel* model);

private:
    WorldObjects& _objects;
    IModels& _models;
    Container& _services;
};

} // namespace Palvo

#include "modules/base/buildings/BuildingModels.h"

#include "engine/models/ModelRecipe.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/fill/FillLevel.h"
#include "modules/base/contracts/BuildingModel.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

Ref<BuildingModel> BuildingModels::LookOf(const Ref<BuildingModel>& model,
                                          const std::string& buildingId) const {
    if (!model || buildingId.empty() || buildingId.back() % 2 == 0) return model;
    const std::string second = model->Recipe + '2';
    return _models.Recipe(second) ? std::make_shared<BuildingModel>(second, model->Level, model->Skin) : model;
}

SceneObject& BuildingModels::Create(SceneObject& building, const BuildingModel* model) {
    SceneObject* made =
        model ? _objects.AddModel(building, model->Recipe, model->Level, model->Skin) : nullptr;
    if (!made) return _objects.AddCube(building);
    AddFillLevel(*made, _models.Recipe(model->Recipe)->Fill, _services);
    return *made;
}

} // namespace Palvo

#include "modules/base/buildings/BuildingModels.h"

#include "engine/models/ModelRecipe.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/fill/FillLevel.h"
#include "modules/base/contracts/BuildingModel.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

SceneObject& BuildingModels::Create(SceneObject& building, const BuildingModel* model) {
    SceneObject* made =
        model ? _objects.AddModel(building, model->Recipe, model->Level, model->Skin) : nullptr;
    if (!made) return _objects.AddCube(building);
    AddFillLevel(*made, _models.Recipe(model->Recipe)->Fill, _services);
    return *made;
}

} // namespace Palvo

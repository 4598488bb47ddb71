#include "modules/empire/buildings/ImperialCity.h"

#include "engine/scene/SceneObject.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"

namespace Palvo {

ImperialCity::ImperialCity(ImperialBuildingServices& services) {
    for (const EnumerationTable::Member& kind : TableOf<ImperialBuildingTypeEnum>().Members())
        if (SceneObject* place = Object().Child(kind.Name))
            _buildings.push_back(
                &place->Add<ImperialBuildingIdentifier>(ImperialBuildingTypeEnum(kind.Value), services));
}

} // namespace Palvo

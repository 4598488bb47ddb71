#include "modules/map/entities/InstallMapEntities.h"

#include "modules/map/entities/BaseBuilding.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapConstruction.h"
#include "modules/map/entities/MapObjectKind.h"
#include "modules/map/entities/TowerProviderBridge.h"

namespace Palvo {

void InstallMapEntities(Container& container) {
    using Type = TileEntityTypeEnum;
    container.BindEach<MapBuildingServices, BuildRefusals, MapConstruction>();
    container.Bind<ITileEntityProvider>().To<TowerProviderBridge>();

    BindMapObject<BaseBuilding>(container, {Type::Base});
}

} // namespace Palvo

#include "modules/map/entities/OutpostMapBuilding.h"

#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "stores/map/IOutpostService.h"

#include <algorithm>

namespace Palvo {

MapBuilding::Look OutpostMapBuilding::ModelLook() const {
    return {.Recipe = "Outpost", .Level = std::max(1, int(Entity()->OutpostTierLevel) / 10)};
}

void OutpostMapBuilding::OnModelSet() {
    SetUpHourGlassTimer();
    if (Entity()->IsPlayers) AddPlayerOwnedEffect();
}

void OutpostMapBuilding::OnReached() {
    const MapEntity& entity = *Entity();
    _outposts.OutpostToShow = std::make_shared<MapEntitySummary>(
        MapEntitySummary{entity.EntityId, entity.Location, entity.ParcelId, entity.BuildingType});
    _services.State.Fire(MappingState::Outposts);
}

void OutpostMapBuilding::OnOutOfReach() {
    Tell("OutpostOutOfRange", "Outpost is out of range. Move closer to interact.");
}

} // namespace Palvo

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
    _outposts
        .GetSlotId(int32_t(entity.Location.X), int32_t(entity.Location.Y), int32_t(entity.ParcelId),
                   entity.EntityId)
        .Then(this, [this](uint32_t slot) { _outposts.SelectedSlotId = slot; })
        .Catch(this, [](const std::exception&) {}); // somebody else's
    _services.State.Fire(MappingState::Outposts);
}

void OutpostMapBuilding::OnOutOfReach() {
    Tell("OutpostOutOfRange", "Outpost is out of range. Move closer to interact.");
}

} // namespace Palvo

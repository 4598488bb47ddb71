#pragma once

#include "api/records/base/BaseInfo.h"
#include "api/records/map/MapEntity.h"
#include "core/Ref.h"

namespace Palvo {

// The player's own base, as what is to be shown next.
inline Ref<BaseInfo> BaseInfoOf(const MapEntitySummary& ownBase, EntryIntentEnum intent = {}) {
    const auto info = std::make_shared<BaseInfo>();
    info->BaseID = ownBase.EntityId;
    info->TileX = uint32_t(ownBase.Location.X);
    info->TileY = uint32_t(ownBase.Location.Y);
    info->ParcelID = ownBase.ParcelId;
    info->IsPlayers = true;
    info->EntryIntent = intent;
    return info;
}

// Whatever stands on the map.
inline Ref<BaseInfo> BaseInfoOf(const MapEntity& entity, EntryIntentEnum intent) {
    const auto info = BaseInfoOf(MapEntitySummary{entity.EntityId, entity.Location, entity.ParcelId}, intent);
    info->IsPlayers = entity.IsPlayers;
    return info;
}

} // namespace Palvo

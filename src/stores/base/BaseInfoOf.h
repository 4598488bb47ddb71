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

} // namespace Palvo

#pragma once

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "stores/base/IBaseProvider.h"

namespace Palvo {

// The building where the player learns charms; none if there is none.
inline Ref<ParcelBuilding> FindCharmory(IBaseProvider& baseProvider) {
    if (const Ref<IBase> base = baseProvider.LoadedBase())
        for (const auto& [cell, building] : base->ParcelBuildings)
            if (building->ParcelBuildingType == ParcelBuildingTypeEnum::Lab) return building;
    return nullptr;
}

inline bool IsLockedByCharmory(IBaseProvider& baseProvider, uint32_t levelRequired) {
    const Ref<ParcelBuilding> charmory = FindCharmory(baseProvider);
    return !charmory || charmory->BuildingLevel < levelRequired;
}

} // namespace Palvo

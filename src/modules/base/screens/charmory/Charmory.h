#pragma once

#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"

namespace Palvo {

// The building where the player learns charms; none if there is none.
inline Ref<ParcelBuilding> FindCharmory(IBaseProvider& baseProvider) {
    const Ref<IBase> base = baseProvider.LoadedBase();
    return base ? FindBuilding(*base, ParcelBuildingTypeEnum::Lab) : nullptr;
}

inline bool IsLockedByCharmory(IBaseProvider& baseProvider, uint32_t levelRequired) {
    const Ref<ParcelBuilding> charmory = FindCharmory(baseProvider);
    return !charmory || charmory->BuildingLevel < levelRequired;
}

} // namespace Palvo

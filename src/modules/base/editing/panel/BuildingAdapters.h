#pragma once

#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class IBaseProvider;
class IParcelBuildingTypeSpriteProvider;
class ITextProvider;

// What views write and show of a building.
class BuildingAdapters final : public AdapterSet {
public:
    BuildingAdapters(ITextProvider& texts, IParcelBuildingTypeSpriteProvider& pictures, IBaseProvider& bases);
};

} // namespace Palvo

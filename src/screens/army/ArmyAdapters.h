#pragma once

#include "foundation/contracts/SpriteProviders.h"
#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class ArmyAdapters final : public AdapterSet {
public:
    explicit ArmyAdapters(ISoldierRangeTypeEnumSpriteProvider& ranges) {
        Add("SoldierRangeTypeEnumToSprite",
            [&ranges](SoldierRangeTypeEnum range) { return ranges.GetSprite(range); });
    }
};

} // namespace Palvo

#pragma once

#include "api/records/inventory/Resource.h"
#include "core/OrderedMap.h"
#include "core/Owner.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "protocol/enumerations/Items.h"

#include <vector>

namespace Palvo {

struct BaseInfoSignal;

// Of another base nothing is known until a scout or a replay tells.
class EnemyResources final : public IEnemyResources, private Owner {
public:
    explicit EnemyResources(BaseInfoSignal& baseInfo);

    void Setup(std::vector<Resource> available); // before any of it was taken
    void SetTaken(const OrderedMap<ItemTypeEnum, int32_t>& taken);
    std::vector<Resource> AvailableResources() override;

private:
    std::vector<Resource> _available;
    OrderedMap<ItemTypeEnum, int32_t> _taken;
};

} // namespace Palvo

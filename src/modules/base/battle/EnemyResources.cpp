#include "modules/base/battle/EnemyResources.h"

#include "stores/base/BaseSignals.h"

#include <algorithm>

namespace Palvo {

EnemyResources::EnemyResources(BaseInfoSignal& baseInfo) {
    baseInfo.Subscribe(this, [this] { Setup({}); });
}

void EnemyResources::Setup(std::vector<Resource> available) {
    _available = std::move(available);
    _taken = {};
    OnAvailableResourcesChanged.Raise();
}

void EnemyResources::SetTaken(const OrderedMap<ItemTypeEnum, int32_t>& taken) {
    if (taken == _taken) return;
    _taken = taken;
    OnAvailableResourcesChanged.Raise();
}

std::vector<Resource> EnemyResources::AvailableResources() {
    std::vector<Resource> left = _available;
    for (Resource& resource : left)
        if (const int32_t* taken = _taken.Find(ItemTypeEnum(resource.ResourceType)))
            resource.ResourceValue = std::max(0, resource.ResourceValue - *taken);
    return left;
}

} // namespace Palvo

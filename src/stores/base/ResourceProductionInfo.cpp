#include "stores/base/ResourceProductionInfo.h"

#include "api/EnumExtensions.h"
#include "api/records/inventory/ResourceBoostItem.h"

#include <algorithm>

namespace Palvo {

int32_t ResourceProductionInfo::BoostedRate() const {
    double rate = BaseRate;
    if (Multiplier > 0) rate *= Multiplier;
    if (AdditionValue > 0) rate += AdditionValue;
    return int32_t(std::min(rate, double(INT32_MAX)));
}

void ResourceProductionInfo::ClearBoosts() { *this = ResourceProductionInfo(ResourceType, BaseRate); }

void ResourceProductionInfo::AddBoost(const Ref<ResourceBoostItem>& boostItem) {
    const ResourceItemTypeEnum boosted = ItemTypeEnumExtensions::MapToBoostedResourceItemTypeEnum(
        boostItem->SourceType, ResourceItemTypeEnum::None);
    if (!boostItem->IsBoostActive() || boosted != boostItem->ResourceType) return;
    IsAdBoosted = true;
    AdBoostEndsAt = boostItem->BoostEndAt;
    (boostItem->BoostOperator == BuffOperatorEnum::Addition ? AdditionValue : Multiplier) +=
        boostItem->BoostValue;
    _activeBoosts.push_back(boostItem);
}

} // namespace Palvo

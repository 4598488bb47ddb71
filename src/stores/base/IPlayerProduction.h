#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct PlayerProduction;
struct ResourceBoostItem;
enum class ResourceItemTypeEnum : int32_t;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ResourceProductionInfo;

// What the player produces an hour of gold, wood and stone, with and without boosts.
class IPlayerProduction {
public:
    virtual ~IPlayerProduction() = default;
    Event<> OnResourceProductionChanged;

    virtual Promise<bool> GetIsResourceProductionAdBoosted(ResourceItemTypeEnum resourceType) = 0;
    virtual Promise<int32_t> GetGoldProductionPerHour() = 0;
    virtual Promise<int32_t> GetGoldBaseProductionPerHour() = 0;
    virtual Promise<bool> GetIsGoldProductionBoosted() = 0;
    virtual Promise<bool> GetIsGoldProductionAdBoosted() = 0;
    virtual Promise<int32_t> GetWoodProductionPerHour() = 0;
    virtual Promise<int32_t> GetWoodBaseProductionPerHour() = 0;
    virtual Promise<bool> GetIsWoodProductionBoosted() = 0;
    virtual Promise<bool> GetIsWoodProductionAdBoosted() = 0;
    virtual Promise<int32_t> GetStoneProductionPerHour() = 0;
    virtual Promise<int32_t> GetStoneBaseProductionPerHour() = 0;
    virtual Promise<bool> GetIsStoneProductionBoosted() = 0;
    virtual Promise<bool> GetIsStoneProductionAdBoosted() = 0;
    virtual Promise<Ref<ResourceProductionInfo>> GetProductionInfo(ResourceItemTypeEnum resourceType) = 0;

    virtual void Setup(const PlayerProduction& playerProduction) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual Promise<> CollectBuildingResources(ItemTypeEnum itemType) = 0;
    virtual void UpdateActiveBoosts(const std::vector<Ref<ResourceBoostItem>>& updatedActiveBoosts) = 0;
    virtual void UpdateProductionRate(ResourceItemTypeEnum resourceType, int32_t updatedProductionRate) = 0;
    virtual void ClearActiveBoosts() = 0;
};

} // namespace Palvo

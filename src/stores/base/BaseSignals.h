#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
enum class ResearchTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
struct ParcelBuilding;
struct PetStatus;
struct ResourceBoostItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

struct BaseInfoSignal : Signal<const Ref<BaseInfo>&> {}; // the base to show next
struct RetaliationSignal : Signal<> {};                  // the retaliation is under way
struct ParcelBuildingUpdateSignal : Signal<const Ref<ParcelBuilding>&> {};
struct RefreshBaseBuildingSignal : Signal<> {};
struct RefreshCardDealerDataSignal : Signal<> {};
struct ResourcesCollectedSignal : Signal<ItemTypeEnum, const std::vector<Ref<ParcelBuilding>>&> {};
struct OnLocalResourcesCollectedSignal : Signal<ItemTypeEnum> {}; // before the server has answered
struct UpdatedActiveBoostsSignal : Signal<const std::vector<Ref<ResourceBoostItem>>&> {};
struct ResearchCompletedSignal : Signal<ResearchTypeEnum> {};
struct PetStatusUpdatedSignal : Signal<const Promise<Ref<PetStatus>>&> {}; // gives the new status

} // namespace Palvo

#pragma once

#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// What the player has chosen for a bundle. It counts for the next purchase only.
struct SelectPurchasableItemsSignal : Signal<const std::vector<ItemTypeEnum>&> {};

} // namespace Palvo

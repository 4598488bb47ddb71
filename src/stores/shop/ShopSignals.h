#pragma once

#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::Communication::Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::Communication::Protobuf

namespace Palvo {

using namespace Communication::Protobuf;

// What the player has chosen for a bundle. It counts for the next purchase only.
struct SelectPurchasableItemsSignal : Signal<const std::vector<ItemTypeEnum>&> {};

} // namespace Palvo

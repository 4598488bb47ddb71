#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <functional>

namespace Palvo::Api::Poco {
struct GeneratedLootCrateItem;
}

namespace Palvo {

using namespace Api::Poco;
class IPlayerInventory;

// What the player has more of than before, by the server's word.
using AskForGains = std::function<Promise<Ref<GeneratedLootCrateItem>>()>;

// Notes what the player owns, so that what a crate or a prize held is known even if its answer gets lost.
Promise<AskForGains> NoteBelongings(Owner* owner, IPlayerInventory& inventory);

} // namespace Palvo

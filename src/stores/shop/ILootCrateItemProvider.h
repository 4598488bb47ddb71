#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <exception>

namespace Palvo::inline Communication::inline Protobuf {
enum class TileEntityTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Carries a crate from the screen that wins it to the scene that opens it. The winner first says what kind of
// crate it is, then starts the scene and sends its request, and hands over the outcome.
class ILootCrateItemProvider {
public:
    virtual ~ILootCrateItemProvider() = default;
    virtual TileEntityTypeEnum LootCrateBuildingType() const = 0;
    // Begins a new hand-over: what nobody has taken of the last one is dropped.
    virtual void SetLootCrateBuildingType(TileEntityTypeEnum lootCrateBuildingType) = 0;
    virtual void SetLootCrateItem(const Ref<GeneratedLootCrateItem>& generatedLootCrateItem) = 0;
    virtual void CancelLootCrateItem(const std::exception_ptr& cancellationException) = 0;
    // Takes the outcome, which comes to one asker only.
    virtual Promise<Ref<GeneratedLootCrateItem>> GetLootCrateItem() = 0;
};

} // namespace Palvo

#pragma once

#include "engine/views/ViewModel.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo {

class IPlayerInventory;

// One resource or item that an upgrade takes. It follows what the player has of it.
class UpgradeRequirementViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, ResourceType, 0)
    PROPERTY(uint, RequiredAmount, 0)
    OWN_PROPERTY(uint, CurrentAmount, 0)
    COMPUTED(bool, MeetsRequirement)
public:
    UpgradeRequirementViewModel(ItemTypeEnum type, uint32_t requiredAmount,
                                IPlayerInventory& playerInventory);
};

} // namespace Palvo

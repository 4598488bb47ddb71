#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "world/HeldEffect.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ResourceBoostItem;
}

namespace Palvo {

struct BuildingServices;

// Plays over a building that produces more because the player watched an ad, until the boost ends.
class AdBoostEffect final {
public:
    AdBoostEffect(SceneObject& building, BuildingServices& services, ResourceItemTypeEnum produced,
                  float scale);

    void Setup(bool isOnPlayersBase);
    void HandleBoostVFX(const std::vector<Ref<ResourceBoostItem>>& activeAdBoosts);

private:
    void PlayUntil(DateTime end);

    BuildingServices& _services;
    const ResourceItemTypeEnum _produced;
    HeldEffect _effect;
    Scope _waiting;
};

} // namespace Palvo

#pragma once

#include "api/records/inventory/Resource.h"
#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo {

// Nothing can be moved or confirmed.
class NoEditHandles final : public IEditHandles {
public:
    void ShowArrows(SceneObject&, float) override {}
    void ShowConfirmButtons(SceneObject&) override {}
    void Hide() override {}
};

class NoBuildingBubbles final : public IBuildingBubbles {
public:
    IBuildingBubble* Create(ParcelBuildingTypeEnum, SceneObject&) override { return nullptr; }
    void ShowCharmRank(SceneObject&, int32_t) override {}
};

class NoBuildingScreens final : public IBuildingScreens {
public:
    void OnBarrackCompleted() override {}
    void OnScorchTowerSelected(const Ref<ParcelBuilding>&) override {}
};

// Nobody attacks.
class NoEnemyResources final : public IEnemyResources {
public:
    std::vector<Resource> AvailableResources() override { return {}; }
};

} // namespace Palvo

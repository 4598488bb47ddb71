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

// Nobody attacks.
class NoEnemyResources final : public IEnemyResources {
public:
    std::vector<Resource> AvailableResources() override { return {}; }
};

} // namespace Palvo

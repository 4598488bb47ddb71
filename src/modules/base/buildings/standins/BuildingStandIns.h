#pragma once

#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo {

// Nothing can be moved or confirmed.
class NoEditHandles final : public IEditHandles {
public:
    void ShowArrows(SceneObject&, float) override {}
    void ShowConfirmButtons(SceneObject&) override {}
    void Hide() override {}
};

} // namespace Palvo

#pragma once

#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/editing/handles/EditArrowController.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"

namespace Palvo {

class EditHandles final : public IEditHandles {
public:
    EditHandles(EditArrowController& arrows, EditCancelConfirmViewModel& confirmButtons)
        : _arrows(arrows), _confirmButtons(confirmButtons) {}

    void ShowArrows(SceneObject& building, float scale) override { _arrows.Surround(building, scale); }
    void ShowConfirmButtons(SceneObject& building) override { _confirmButtons.ShowOver(building); }
    void Hide() override {
        _arrows.Hide();
        _confirmButtons.Hide();
    }

private:
    EditArrowController& _arrows;
    EditCancelConfirmViewModel& _confirmButtons;
};

} // namespace Palvo

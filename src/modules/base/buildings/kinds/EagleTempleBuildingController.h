#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

// A ruin until the player has it repaired: then it shows its second level.
class EagleTempleBuildingController final : public DefaultBaseBuildingController {
public:
    using DefaultBaseBuildingController::DefaultBaseBuildingController;

protected:
    int32_t ShownLevel() const override;
    void BeforeModelIsReplaced() override { Construction().PlayCompletion(); }
    void UpgradeCompleteEffect() override { Construction().PlayCompletion(); }
};

} // namespace Palvo

#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

// A new level of the great hall has a screen of its own.
class GreatHallController final : public DefaultBaseBuildingController {
public:
    using DefaultBaseBuildingController::DefaultBaseBuildingController;

protected:
    void UpgradeCompleteEffect() override;
    bool IsConstructionShown() const override;
    bool IsRemovedWithoutType() const override { return true; }
    bool IsCompletionTold() const override { return false; } // nothing lies over that screen

private:
    bool MayCelebrate() const;
};

} // namespace Palvo

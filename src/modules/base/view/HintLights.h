#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/BaseViewState.h"

#include <functional>
#include <vector>

namespace Palvo {

class AlertIconViewModel;
class BaseHudViewModel;
class BaseViewStateSignal;
class BuildMenuViewModel;
class EditBuildingViewModel;
class IEditingBase;
class UpgradeViewModel;

// Light the way to what a hint has spoken of, until the player leaves it.
class HintLights final : private Owner {
public:
    struct Needs {
        BaseViewStateSignal& StateSignal;
        Lazy<IEditingBase> EditingBase;
        BaseHudViewModel& Hud;
        BuildMenuViewModel& BuildMenu;
        EditBuildingViewModel& Panel;
        UpgradeViewModel& Upgrade;
    };
    explicit HintLights(const Needs& needs);

    void LeadToGreatHallUpgrade();
    void LeadToTreasury();

private:
    void Light(AlertIconViewModel& icon, bool hasArrow = false);
    void PutOutAll();
    bool IsGreatHallSelected() const;

    const Needs _needs;
    std::function<bool(BaseViewState)> _isOnWay;
    std::vector<std::function<void()>> _lit; // each puts one out
};

} // namespace Palvo

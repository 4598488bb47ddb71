/*
 * Declares the screen that shows the build menu and the player's resources while the base view is
 * in the state BuildMenu. It holds references to views that live longer than a visit, so the
 * chosen tab is still there on the next one.
 */
#pragma once

#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class BuildMenuViewModel;
class IAlertIconService;
class MainUIViewModel;
class ResourceBarsViewModel;

class BuildMenuScreen final : public IBaseScreen {
public:
    BuildMenuScreen(MainUIViewModel& main, BuildMenuViewModel& buildMenu, ResourceBarsViewModel& resourceBars,
                    IAlertIconService& alertIcons)
        : _main(main), _buildMenu(buildMenu), _resourceBars(resourceBars), _alertIcons(alertIcons) {}

    BaseViewState State() const override { return BaseViewState::BuildMenu; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    BuildMenuViewModel& _buildMenu;
    ResourceBarsViewModel& _resourceBars;
    IAlertIconService& _alertIcons;
};

} // namespace Palvo

/*
 * Declares three steps of the upgrade flow as base screens, each bound to one BaseViewState. The
 * info and the upgrade screen show the same UpgradeViewModel in two modes, and the third ends the
 * hammer tutorial that the upgrade screen may show. They own none of the views and services passed
 * in, which must outlive them.
 */
#pragma once

#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class BaseViewStateSignal;
class CrystalHammerNeededTutorialViewModel;
class CrystalHammerRequiredChecker;
class IAlertIconService;
class IUpgradeProvider;
class MainUIViewModel;
class ResourceBarsViewModel;
class UpgradeViewModel;

// What a building is. It lies over the screen from which the player opened it.
class BuildingInfoScreen final : public IBaseScreen {
public:
    BuildingInfoScreen(MainUIViewModel& main, UpgradeViewModel& upgrade, IUpgradeProvider& upgradeProvider)
        : _main(main), _upgrade(upgrade), _upgradeProvider(upgradeProvider) {}

    BaseViewState State() const override { return BaseViewState::BuildingInfo; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    UpgradeViewModel& _upgrade;
    IUpgradeProvider& _upgradeProvider;
};

// Shows what the next level costs and brings, together with the resource bars. If the hammer check
// says that its tutorial is due, the tutorial is shown with the upgrade instead of the bars.
class UpgradeScreen final : public IBaseScreen, private Owner {
public:
    UpgradeScreen(MainUIViewModel& main, UpgradeViewModel& upgrade, ResourceBarsViewModel& resourceBars,
                  IUpgradeProvider& upgradeProvider, CrystalHammerRequiredChecker& hammerChecker,
                  CrystalHammerNeededTutorialViewModel& hammerTutorial)
        : _main(main), _upgrade(upgrade), _resourceBars(resourceBars), _upgradeProvider(upgradeProvider),
          _hammerChecker(hammerChecker), _hammerTutorial(hammerTutorial) {}

    BaseViewState State() const override { return BaseViewState::Upgrade; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    UpgradeViewModel& _upgrade;
    ResourceBarsViewModel& _resourceBars;
    IUpgradeProvider& _upgradeProvider;
    CrystalHammerRequiredChecker& _hammerChecker;
    CrystalHammerNeededTutorialViewModel& _hammerTutorial;
    // Ties the answer of the hammer check to the present visit. Exit renews it so that a late
    // answer is dropped.
    Scope _visit;
};

// The player has read about the crystal hammer.
class HideCrystalHammerScreen final : public IBaseScreen {
public:
    HideCrystalHammerScreen(MainUIViewModel& main, CrystalHammerNeededTutorialViewModel& hammerTutorial,
                            IAlertIconService& alertIcons, BaseViewStateSignal& stateSignal)
        : _main(main), _hammerTutorial(hammerTutorial), _alertIcons(alertIcons), _stateSignal(stateSignal) {}

    BaseViewState State() const override { return BaseViewState::HideCrystalHammerMinitutorialAnimation; }
    // No Exit goes with it, since Enter itself takes the tutorial away and fires the state that
    // comes next.
    void Enter(BaseViewState previous) override;

private:
    MainUIViewModel& _main;
    CrystalHammerNeededTutorialViewModel& _hammerTutorial;
    IAlertIconService& _alertIcons;
    BaseViewStateSignal& _stateSignal;
};

} // namespace Palvo

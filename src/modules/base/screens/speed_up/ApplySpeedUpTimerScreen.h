#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class ApplySpeedUpTimerViewModel;
class BaseViewStateSignal;
class IEditingBase;
class IUpgradeProvider;
class MainUIViewModel;
class PromiseTimerRunner;
class ResourceBarsViewModel;

// Shortens what is under way. When that frees the builder whom the player was missing, what they wanted to
// build or to upgrade goes on.
class ApplySpeedUpTimerScreen final : public IBaseScreen, private Owner {
public:
    ApplySpeedUpTimerScreen(MainUIViewModel& main, ApplySpeedUpTimerViewModel& speedUp,
                            ResourceBarsViewModel& resourceBars, IUpgradeProvider& upgradeProvider,
                            Lazy<IEditingBase> editingBase, BaseViewStateSignal& stateSignal,
                            PromiseTimerRunner& timers)
        : _main(main), _speedUp(speedUp), _resourceBars(resourceBars), _upgradeProvider(upgradeProvider),
          _editingBase(std::move(editingBase)), _stateSignal(stateSignal), _timers(timers) {}

    BaseViewState State() const override { return BaseViewState::ApplySpeedUpTimer; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    void PlaceOnArrival(bool isGreatHallFinished);
    void PlaceNewBuilding();

    MainUIViewModel& _main;
    ApplySpeedUpTimerViewModel& _speedUp;
    ResourceBarsViewModel& _resourceBars;
    IUpgradeProvider& _upgradeProvider;
    Lazy<IEditingBase> _editingBase;
    BaseViewStateSignal& _stateSignal;
    PromiseTimerRunner& _timers;
    Scope _way; // to the new building
    BaseViewState _previous = BaseViewState::Init;
};

} // namespace Palvo

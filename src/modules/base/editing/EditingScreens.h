#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class BaseViewCamera;
class BaseViewStateSignal;
class EditBuildingViewModel;
class IEditingBase;
class ISpeedUpService;
class ITutorialService;
class MainUIViewModel;
class ResourceBarsViewModel;

// A building of the player is selected, or a new one looks for its place.
class EditingBaseScreen final : public IBaseScreen {
public:
    EditingBaseScreen(MainUIViewModel& main, EditBuildingViewModel& panel,
                      ResourceBarsViewModel& resourceBars, IEditingBase& editingBase, BaseViewCamera& camera,
                      BaseViewStateSignal& stateSignal, Lazy<ISpeedUpService> speedUps,
                      ITutorialService& tutorial)
        : _main(main), _panel(panel), _resourceBars(resourceBars), _editingBase(editingBase), _camera(camera),
          _stateSignal(stateSignal), _speedUps(std::move(speedUps)), _tutorial(tutorial) {}

    BaseViewState State() const override { return BaseViewState::EditingBase; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    EditBuildingViewModel& _panel;
    ResourceBarsViewModel& _resourceBars;
    IEditingBase& _editingBase;
    BaseViewCamera& _camera;
    BaseViewStateSignal& _stateSignal;
    Lazy<ISpeedUpService> _speedUps;
    ITutorialService& _tutorial;
};

// A building of another player is selected. The screen stays what it was.
class SelectBuildingScreen final : public IBaseScreen {
public:
    SelectBuildingScreen(IEditingBase& editingBase, BaseViewCamera& camera)
        : _editingBase(editingBase), _camera(camera) {}

    BaseViewState State() const override { return BaseViewState::SelectBuilding; }
    void Enter(BaseViewState) override {}
    void Exit(BaseViewState next) override;

private:
    IEditingBase& _editingBase;
    BaseViewCamera& _camera;
};

} // namespace Palvo

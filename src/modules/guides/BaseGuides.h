#pragma once

#include "modules/guides/ObjectiveGuide.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

class BaseViewCamera;
class BuildButtonViewModel;
class BuildMenuViewModel;
class EditBuildingViewModel;
class EditCancelConfirmViewModel;
class IBaseBuildingController;
class IBaseViewer;
class UpgradeViewModel;
enum class BuildMenuTab;
struct OnBaseNodeClicked;
struct OnLocalResourcesCollectedSignal;

// To a building that the player is to build.
class GenericBuildingBuilderObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        BuildButtonViewModel& BuildButton;
        BuildMenuViewModel& BuildMenu;
        EditCancelConfirmViewModel& Confirm;
    };
    GenericBuildingBuilderObjectiveGuide(ParcelBuildingTypeEnum building, BuildMenuTab tab,
                                         const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs), _building(building), _tab(tab) {}

protected:
    Routine Lead() override;

private:
    const Needs _needs;
    const ParcelBuildingTypeEnum _building;
    const BuildMenuTab _tab;
};

// To the next level of one that stands.
class GenericBuildingUpgradeObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        IBaseViewer& BaseViewer;
        BaseViewCamera& Camera;
        OnBaseNodeClicked& Clicked;
        EditBuildingViewModel& Selected;
        UpgradeViewModel& Upgrade;
    };
    GenericBuildingUpgradeObjectiveGuide(ParcelBuildingTypeEnum building, const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs), _building(building) {}

protected:
    Routine Lead() override;

private:
    IBaseBuildingController* Find() const; // once its model stands

    const Needs _needs;
    const ParcelBuildingTypeEnum _building;
    bool _isSelected = false;
};

// To the citizens who wait before the houses.
class FirstResidentObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        IBaseViewer& BaseViewer;
        OnLocalResourcesCollectedSignal& Collected;
    };
    explicit FirstResidentObjectiveGuide(const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs) {}

protected:
    Routine Lead() override;

private:
    const Needs _needs;
    bool _isWelcomed = false;
};

} // namespace Palvo

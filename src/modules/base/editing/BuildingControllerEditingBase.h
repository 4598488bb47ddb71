#pragma once

#include "core/GridPosition.h"
#include "core/Owner.h"
#include "core/Vector2.h"
#include "engine/scene/SceneRef.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IEditingBase.h"

#include <optional>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class BuildingSkinEnum : int32_t;
}

namespace Palvo {

class BaseViewCamera;
class BuildingChanges;
class EditArrowController;
class EditBuildingViewModel;
class EditCancelConfirmViewModel;
class ErrorNotices;
class IBaseProvider;
class IBaseViewer;
class IInput;
class IParcelBuildingPlacementFinder;
class ISkinProvider;
class ITutorialService;
class SelectedBuildingActions;
class SelectedBuildingButtons;
class WallRow;

// What the pointer does on the cells of the base.
struct GridPointerSignals {
    OnBaseNodePointerDownSignal& Down;
    OnBaseNodePointerUpSignal& Up;
    OnClickedOutsideOfGridSignal& ClickedOutside;
    OnBaseNodeClicked& Clicked;
    OnHoverOverNodeSignal& Hovered;
};

// Selects a building by a tap, and moves it under the finger. The move counts when the selection ends. A new
// building is selected in the same way, but is no more than a preview until the player confirms it.
class BuildingControllerEditingBase final : public IEditingBase, private Owner {
public:
    struct Needs {
        GridPointerSignals& Pointer;
        BaseViewStateSignal& StateSignal;
        IBaseViewer& BaseViewer;
        BaseViewCamera& Camera;
        IBaseProvider& BaseProvider;
        ISkinProvider& Skins;
        ITutorialService& Tutorial;
        IInput& Input;
        IParcelBuildingPlacementFinder& PlacementFinder;
        BuildingChanges& Changes;
        WallRow& Row;
        EditBuildingViewModel& Panel;
        SelectedBuildingButtons& Buttons;
        SelectedBuildingActions& Actions;
        EditArrowController& Arrows;
        EditCancelConfirmViewModel& ConfirmButtons;
        ErrorNotices& Notices;
    };
    explicit BuildingControllerEditingBase(const Needs& needs);

    void EditBuilding(GridPosition buildingPosition, bool isCustomSetButtons) override;
    void EditPreviousBuilding() override;
    void EndEditing() override;
    void RotateBuilding() override;
    IBaseBuildingController* GetEditingBuilding() override;
    bool IsEditingBuilding() override { return GetEditingBuilding() != nullptr; }
    bool IsHoldingBuilding() override {
        return _isEditingBase && (_isNewBuilding || _isDragging || !_editedSelectionHasValidPosition);
    }
    void SetButtons(const EditBuildingButtons& buttons) override;

    void SetToBeBuiltBuilding(const Ref<ParcelBuildingTypeEntry>& toBeBuilt) override {
        _toBeBuiltBuildingEntry = toBeBuilt;
    }
    Promise<> EditNewBuilding() override;
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild) override;
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild, GridPosition gridPos) override;
    Promise<> EndEditingNewBuilding(bool keepBuilding) override;

    void SubscribeEvents(BaseViewState returnToState) override;
    void UnsubscribeEvents() override;

private:
    void OnPointerDown(GridPosition cell);
    void OnPointerUp();
    void OnClicked(Vector2 cell);
    void OnHovered(const Grid::Node& node);
    void OnClickedOutside();
    bool IsCameraMoving() const;
    void Leave(); // to the screen that the selection began on

    std::vector<IBaseBuildingController*> Selection();
    void Drag(GridPosition cell);
    bool IsFree(const std::vector<GridPosition>& cells);
    void PutBack();
    void MoveCameraTo(const SceneObject& object);
    void SelectWallRow();
    void PlacePreview(const ParcelBuildingTypeEntry& type, BuildingSkinEnum skin, GridPosition cell);

    Needs _needs;

    SceneRef<IBaseBuildingController> _editingBuilding; // in a row, the one that was tapped
    std::optional<EditBuildingButtons> _customButtons;  // what somebody has chosen to show for it
    bool _isEditingBase = false;
    bool _isNewBuilding = false;
    bool _isDragging = false;
    bool _hasEditedBuilding = false; // moved or turned since it was selected
    bool _editedSelectionHasValidPosition = true;
    bool _hasMoved = false;
    GridPosition _editingBuildingStartPosition;
    GridPosition _triggerDragGridPositon; // under the finger
    GridPosition _previousEditingBuildingGridPosition = GridPosition::MaxValue();
    bool _previousEditingWasMultiSelection = false;
    BaseViewState _returnBaseViewState = BaseViewState::PlayerBaseView;
    bool _isSubscribed = false;
    Ref<ParcelBuildingTypeEntry> _toBeBuiltBuildingEntry;
    int _placement = 0; // changes whenever an edit ends
    PlayerPlace _placingFrom;
};

} // namespace Palvo

#include "modules/base/editing/BuildingControllerEditingBase.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/grid/TileGrid.h"
#include "engine/render/Camera.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/IInput.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/editing/BuildingChanges.h"
#include "modules/base/editing/IParcelBuildingPlacementFinder.h"
#include "modules/base/editing/WallRow.h"
#include "modules/base/editing/handles/EditArrowController.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/editing/panel/SelectedBuildingActions.h"
#include "modules/base/editing/panel/SelectedBuildingButtons.h"
#include "modules/base/view/BaseViewCamera.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/ISkinProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float cameraSeconds = 1.5f;

GridPosition CellOf(IBaseBuildingController& building) { return building.ParcelBuilding()->GridPos(); }

template <class T> bool Contains(const std::vector<T>& all, const T& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
}

Ref<ParcelBuilding> MakePreview(const ParcelBuildingTypeEntry& type, BuildingSkinEnum skin,
                                GridPosition cell) {
    const ParcelBuilding& sample = *type.SampleBuilding;
    const auto preview = std::make_shared<ParcelBuilding>();
    preview->ParcelBuildingType = type.ParcelBuildingType;
    preview->ParcelBuildingSkin = skin;
    preview->SetGridPos(cell);
    preview->BuildingSize = std::max(1u, sample.BuildingSize);
    preview->ActiveAt = DateTime::MinValue(); // it can be moved at once
    preview->BuildingAvailableAt = DateTime::MaxValue();
    preview->BuildCost = sample.BuildCost;
    preview->BuildWaitTime = sample.BuildWaitTime;
    preview->BuildingHp = sample.BuildingHp;
    preview->UpgradeGHLevelRequired = sample.UpgradeGHLevelRequired;
    preview->StorageItems = sample.StorageItems;
    preview->TroopLevelsCap = sample.TroopLevelsCap;
    preview->DefenseTargetRange = sample.DefenseTargetRange;
    preview->DefenseInnerRadius = sample.DefenseInnerRadius;
    preview->DefenseSplashRadius = sample.DefenseSplashRadius;
    preview->DefenseUnitsGenerationTimeSpans = sample.DefenseUnitsGenerationTimeSpans;
    preview->DefenseDamageValue = sample.DefenseDamageValue;
    preview->DefenseDamageDelay = sample.DefenseDamageDelay;
    return preview;
}

} // namespace

BuildingControllerEditingBase::BuildingControllerEditingBase(const Needs& needs) : _needs(needs) {
    needs.Panel.OnRotateButtonClickedEvent.Subscribe(this, &BuildingControllerEditingBase::RotateBuilding);
    const auto answer = [this](Event<>& pressed, auto act) {
        pressed.Subscribe(this, [this, act] {
            if (IBaseBuildingController* building = GetEditingBuilding()) act(*building);
        });
    };
    answer(needs.Panel.OnFunButtonClickedEvent, [this](IBaseBuildingController& building) {
        if (building.ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Wall)
            SelectWallRow();
        else
            _needs.Actions.OpenFunction(building);
    });
    answer(needs.Panel.OnSecondaryFunButtonClickedEvent,
           [this](IBaseBuildingController& building) { _needs.Actions.OpenSecondaryFunction(building); });
    answer(needs.Panel.OnTutorialSpeedUpClickedEvent, [this](IBaseBuildingController& building) {
        EndEditing();
        _needs.Actions.SpeedUpForTutorial(building);
    });
    answer(needs.Panel.OnActivateButtonClickedEvent,
           [this](IBaseBuildingController& building) { _needs.Actions.Activate(building); });
    // Whoever goes on while a new building still looks for its place gets none.
    needs.StateSignal.Subscribe(this, [this](BaseViewState) {
        if (_isNewBuilding && !GetEditingBuilding() && _placingFrom.IsLeft()) EndEditing();
    });
}

// Selecting

IBaseBuildingController* BuildingControllerEditingBase::GetEditingBuilding() {
    return _editingBuilding && _editingBuilding->ParcelBuilding() ? _editingBuilding.Get() : nullptr;
}

void BuildingControllerEditingBase::EditBuilding(GridPosition buildingPosition, bool isCustomSetButtons) {
    _hasEditedBuilding = false;
    _editedSelectionHasValidPosition = true;
    _needs.ConfirmButtons.SetCanClickConfirm(true);
    _isEditingBase = true;
    _needs.Row.OnEditBegun();
    _editingBuilding = _needs.BaseViewer.TryGetBaseBuildingController(buildingPosition);
    IBaseBuildingController* building = GetEditingBuilding();
    if (!building) {
        EndEditing();
        return Leave();
    }
    _editingBuildingStartPosition = CellOf(*building);
    try {
        building->OnBuildingSelected();
        if (!_isNewBuilding) MoveCameraTo(building->SceneObject());
    } catch (const std::exception& error) {
        Log::Exception(std::string("Failed to select building: ") + error.what(),
                       "BuildingControllerEditingBase.EditBuilding()");
        EndEditing();
        return _needs.StateSignal.Fire(BaseViewState::PlayerBaseView);
    }
    _needs.Panel.SetEditNewBuilding(_isNewBuilding);
    _customButtons.reset();
    if (isCustomSetButtons) return;
    if (_isNewBuilding)
        _needs.Buttons.Show(*building, {});
    else
        _needs.Buttons.Show(*building);
}

void BuildingControllerEditingBase::SetButtons(const EditBuildingButtons& buttons) {
    _customButtons = buttons;
    if (IBaseBuildingController* building = GetEditingBuilding()) _needs.Buttons.Show(*building, buttons);
}

void BuildingControllerEditingBase::EditPreviousBuilding() {
    if (_isEditingBase && _isNewBuilding) return;
    if (_needs.BaseViewer.TryGetBaseBuildingController(_previousEditingBuildingGridPosition)) {
        const bool wasRow = _previousEditingWasMultiSelection, wasHorizontal = _needs.Row.IsHorizontal();
        EditBuilding(_previousEditingBuildingGridPosition, false);
        if (IBaseBuildingController* wall = wasRow ? GetEditingBuilding() : nullptr)
            _needs.Row.Select(*wall, wasHorizontal);
        return;
    }
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    if (const auto hall = base ? FindBuilding(*base, ParcelBuildingTypeEnum::CenterTower) : nullptr) {
        Log::Trace("No previous building to select! Selecting Center Tower!",
                   "IEditingBase.EditPreviousBuilding()");
        return EditBuilding(hall->GridPos(), false);
    }
    EndEditing();
    _needs.StateSignal.Fire(BaseViewState::PlayerBaseView);
}

void BuildingControllerEditingBase::SelectWallRow() {
    AttributionEvents::Log("WallRowSelected");
    if (_hasMoved) {
        EndEditing();
        EditPreviousBuilding();
        if (_needs.Row.IsSelected()) return;
    }
    if (IBaseBuildingController* wall = GetEditingBuilding()) _needs.Row.SelectNext(*wall);
}

void BuildingControllerEditingBase::MoveCameraTo(const SceneObject& object) {
    _needs.Camera.MoveTo(object.Position(), cameraSeconds);
}

// The pointer

void BuildingControllerEditingBase::SubscribeEvents(BaseViewState returnToState) {
    _returnBaseViewState = returnToState;
    if (std::exchange(_isSubscribed, true)) return;
    _needs.Pointer.Down.Subscribe(this, &BuildingControllerEditingBase::OnPointerDown);
    _needs.Pointer.Up.Subscribe(this, &BuildingControllerEditingBase::OnPointerUp);
    _needs.Pointer.ClickedOutside.Subscribe(this, &BuildingControllerEditingBase::OnClickedOutside);
    _needs.Pointer.Clicked.Subscribe(this, &BuildingControllerEditingBase::OnClicked);
    _needs.Pointer.Hovered.Subscribe(this, &BuildingControllerEditingBase::OnHovered);
}

void BuildingControllerEditingBase::UnsubscribeEvents() {
    if (!std::exchange(_isSubscribed, false)) return;
    _needs.Pointer.Down.Unsubscribe(this, &BuildingControllerEditingBase::OnPointerDown);
    _needs.Pointer.Up.Unsubscribe(this, &BuildingControllerEditingBase::OnPointerUp);
    _needs.Pointer.ClickedOutside.Unsubscribe(this, &BuildingControllerEditingBase::OnClickedOutside);
    _needs.Pointer.Clicked.Unsubscribe(this, &BuildingControllerEditingBase::OnClicked);
    _needs.Pointer.Hovered.Unsubscribe(this, &BuildingControllerEditingBase::OnHovered);
}

bool BuildingControllerEditingBase::IsCameraMoving() const {
    return _needs.Camera.IsPanning || _needs.Camera.IsRotating || _needs.Camera.IsZooming;
}

void BuildingControllerEditingBase::Leave() {
    _needs.StateSignal.Fire(_needs.BaseProvider.ShowsOwnBase() ? BaseViewState::PlayerBaseView
                                                               : _returnBaseViewState);
}

void BuildingControllerEditingBase::OnClicked(Vector2 clicked) {
    const GridPosition cell = clicked;
    const bool isPlacing = _isEditingBase && _isNewBuilding;
    if (IsCameraMoving() || _isDragging || isPlacing || _needs.Tutorial.IsInTutorial()) return;
    if (_needs.StateSignal.CurrentState() == BaseViewState::PreviewSkin) return; // it is only looked at
    IBaseBuildingController* building = _needs.BaseViewer.TryGetBaseBuildingController(cell);
    if (_needs.Row.IsSelected() && Contains(_needs.Row.Walls(), building)) return;

    const IBaseBuildingController* edited = GetEditingBuilding();
    if (_isEditingBase) EndEditing(); // which may put something back here
    building = _needs.BaseViewer.TryGetBaseBuildingController(cell);
    if (!building || building == edited) return Leave();
    const bool isPlayers = _needs.BaseProvider.ShowsOwnBase();
    EditBuilding(cell, !isPlayers);
    if (!isPlayers) SetButtons({});
    _needs.StateSignal.Fire(isPlayers ? BaseViewState::EditingBase : BaseViewState::SelectBuilding);
}

void BuildingControllerEditingBase::OnClickedOutside() {
    if (!_needs.BaseProvider.ShowsOwnBase() || IsCameraMoving() || _isDragging ||
        _needs.Tutorial.IsInTutorial())
        return;
    if (!_isEditingBase || _isNewBuilding) return;
    EndEditing();
    _needs.StateSignal.Fire(BaseViewState::PlayerBaseView);
}

void BuildingControllerEditingBase::OnPointerDown(GridPosition cell) {
    if (!_isEditingBase || _isDragging || IsCameraMoving() || !_needs.BaseProvider.ShowsOwnBase()) return;
    for (IBaseBuildingController* building : Selection())
        if (Contains(building->OccupiedGridPositions(), cell)) {
            _needs.Camera.CanMove = false;
            _needs.Camera.StopMoveTo(); // the ground holds still under the finger
            _isDragging = true;
            _triggerDragGridPositon = cell;
            return;
        }
}

void BuildingControllerEditingBase::OnPointerUp() {
    if (std::exchange(_isDragging, false)) _needs.Camera.CanMove = true;
}

void BuildingControllerEditingBase::OnHovered(const Grid::Node& node) {
    if (_isEditingBase && _isDragging && node.GridSpot != _triggerDragGridPositon) Drag(node.GridSpot);
}

// Moving

std::vector<IBaseBuildingController*> BuildingControllerEditingBase::Selection() {
    if (_needs.Row.IsSelected()) return _needs.Row.Walls();
    IBaseBuildingController* building = GetEditingBuilding();
    return building ? std::vector{building} : std::vector<IBaseBuildingController*>();
}

void BuildingControllerEditingBase::Drag(GridPosition cell) {
    IBaseBuildingController* edited = GetEditingBuilding();
    if (!edited || _needs.Input.TouchCount() != 1) return;
    _hasMoved = true;
    const GridPosition shift = cell - _triggerDragGridPositon;
    std::vector<GridPosition> targets;
    for (IBaseBuildingController* building : Selection())
        for (const GridPosition occupied : building->OccupiedGridPositions())
            targets.push_back(occupied + shift);
    for (const GridPosition target : targets)
        if (!IsInPlacementArea(_needs.BaseViewer, target)) return;
    const std::optional<DateTime>& activeAt = edited->ParcelBuilding()->ActiveAt;
    if (!activeAt || *activeAt > PalvoTime::UtcNow()) return;

    _editedSelectionHasValidPosition = IsFree(targets);
    _needs.ConfirmButtons.SetCanClickConfirm(_editedSelectionHasValidPosition);
    _hasEditedBuilding = true;
    _triggerDragGridPositon = cell;
    for (IBaseBuildingController* building : Selection())
        building->MoveBuilding(CellOf(*building) + shift, _editedSelectionHasValidPosition);
}

bool BuildingControllerEditingBase::IsFree(const std::vector<GridPosition>& cells) {
    const auto selection = Selection();
    for (IBaseBuildingController* building : _needs.BaseViewer.BaseBuildingControllers())
        if (!Contains(selection, building))
            for (const GridPosition occupied : building->OccupiedGridPositions())
                if (Contains(cells, occupied)) return false;
    return true;
}

void BuildingControllerEditingBase::RotateBuilding() {
    IBaseBuildingController* building = GetEditingBuilding();
    if (!building) return;
    const int32_t rotation = building->ParcelBuilding()->Rotation;
    const int32_t quarters = rotation % 90 ? int32_t(std::ceil(rotation / 90.0)) : rotation / 90 + 1;
    _hasEditedBuilding = true;
    building->SetRotation(quarters * 90 >= 360 ? quarters * 90 - 360 : quarters * 90);
}

void BuildingControllerEditingBase::EndEditing() {
    ++_placement;
    _needs.Arrows.Hide();
    _needs.ConfirmButtons.Hide();
    _needs.Buttons.Hide();
    OnPointerUp();
    _isEditingBase = false;
    if (IBaseBuildingController* building = GetEditingBuilding()) {
        if (!_editedSelectionHasValidPosition)
            PutBack();
        else if (_hasEditedBuilding && !_isNewBuilding)
            _needs.Changes.Commit(Selection());
        _previousEditingBuildingGridPosition = CellOf(*building);
        _previousEditingWasMultiSelection = _needs.Row.IsSelected();
        if (!_needs.Row.IsSelected()) building->OnBuildingUnselected();
    }
    _needs.Row.Unselect();
    _needs.Row.OnEditEnded();
    _isNewBuilding = false;
    _editingBuilding = nullptr;
    _hasEditedBuilding = false;
    _editedSelectionHasValidPosition = true;
    _hasMoved = false;
}

void BuildingControllerEditingBase::PutBack() {
    for (IBaseBuildingController* building : Selection())
        building->MoveBuilding(_isNewBuilding ? _editingBuildingStartPosition
                                              : _needs.BaseProvider.PlaceOf(*building->ParcelBuilding()),
                               true);
    // Where the finger is near the edge, the building may now be out of sight.
    float x = 0, y = 0;
    if (_needs.Input.TouchCount() == 1) {
        const Vector2 touch = _needs.Input.GetTouch(0).Position;
        x = touch.X / float(_needs.Camera.MainCamera().PixelSize().width());
        y = touch.Y / float(_needs.Camera.MainCamera().PixelSize().height());
    }
    if (x <= 0.3f || x >= 0.7f || y <= 0.3f || y >= 0.8f) MoveCameraTo(GetEditingBuilding()->SceneObject());
}

// New buildings

Promise<> BuildingControllerEditingBase::EditNewBuilding() {
    const Ref<ParcelBuildingTypeEntry> entry = std::exchange(_toBeBuiltBuildingEntry, nullptr);
    return entry ? EditNewBuilding(entry) : Promise<>::Resolved();
}

Promise<> BuildingControllerEditingBase::EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild) {
    if (!_needs.BaseViewer.GridOutlines()) return Promise<>::Rejected(Error("Couldnt find center position"));
    const QSize screen = _needs.Camera.MainCamera().PixelSize().toSize();
    const QVector3D centre = _needs.Camera.MainCamera().ScreenPointToGround(
        {float(screen.width() / 2), float(screen.height() / 2)});
    return EditNewBuilding(typeToBuild,
                           _needs.BaseViewer.GridPosFromWorldPos({centre.x(), centre.y(), centre.z()}));
}

Promise<> BuildingControllerEditingBase::EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild,
                                                         GridPosition gridPos) {
    if (_isEditingBase && _isNewBuilding)
        EndEditingNewBuilding(false);
    else
        EndEditing();
    _isEditingBase = _isNewBuilding = true;
    _placingFrom = _needs.StateSignal.Here();
    const int placement = _placement;
    const int32_t size = std::max(1, int32_t(typeToBuild->SampleBuilding->BuildingSize));
    const bool isWall = typeToBuild->ParcelBuildingType == ParcelBuildingTypeEnum::Wall;
    const Promise<GridPosition> spot = isWall ? _needs.PlacementFinder.GetWallPosition(size, gridPos)
                                              : _needs.PlacementFinder.GetBuildingPosition(size, gridPos);
    return spot
        .Then(this,
              [this, typeToBuild, placement](GridPosition cell) {
                  return _needs.Skins.GetCurrentAppliedSkin().Then(
                      this, [this, typeToBuild, placement, cell](BuildingSkinEnum skin) {
                          if (placement != _placement) throw UserCanceledException();
                          PlacePreview(*typeToBuild, skin, cell);
                      });
              })
        .Catch(this, [this, placement](const std::exception_ptr& error) {
            if (placement == _placement) {
                _needs.Notices.Show("Not enough room to Build");
                EndEditingNewBuilding(false);
            }
            std::rethrow_exception(error);
        });
}

void BuildingControllerEditingBase::PlacePreview(const ParcelBuildingTypeEntry& type, BuildingSkinEnum skin,
                                                 GridPosition cell) {
    _needs.BaseViewer.AddBuilding(MakePreview(type, skin, cell));
    EditBuilding(cell, false);
    if (SceneObject* const* outline = _needs.BaseViewer.GridOutlines()->Find(cell)) MoveCameraTo(**outline);
}

Promise<> BuildingControllerEditingBase::EndEditingNewBuilding(bool keepBuilding) {
    const SceneRef<IBaseBuildingController> building = GetEditingBuilding();
    EndEditing();
    if (!keepBuilding) {
        if (building) _needs.Changes.Discard(*building);
        return Promise<>::Resolved();
    }
    if (!building) return Promise<>::Rejected(Error("No building is being placed"));
    return _needs.Changes.Build(*building).Then(this, [this, building] {
        if (!building || !building->ParcelBuilding()) return;
        _previousEditingBuildingGridPosition = CellOf(*building);
        if (building.Get() != GetEditingBuilding()) return;
        // It is known now when the building is ready.
        if (_customButtons)
            _needs.Buttons.Show(*building, *_customButtons);
        else
            _needs.Buttons.Show(*building);
    });
}

} // namespace Palvo

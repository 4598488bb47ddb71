#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IEditingBase.h"
#include "stores/Lists.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/TutorialArrow.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// The price of the wall that was just confirmed has not been paid yet.
bool CanAffordOneMore(const std::vector<Resource>& cost, const std::vector<Resource>& owned) {
    return std::none_of(cost.begin(), cost.end(), [&](const Resource& price) {
        return std::any_of(owned.begin(), owned.end(), [&](const Resource& stock) {
            return stock.ResourceType == price.ResourceType &&
                   stock.ResourceValue < 2 * int64_t(price.ResourceValue);
        });
    });
}

} // namespace

EditCancelConfirmViewModel::EditCancelConfirmViewModel(
    WorldOverlays& overlays, Lazy<IEditingBase> editingBase, IBuildingTypeProvider& buildingTypes,
    IGreatHallProvider& greatHall, IPlayerInventory& inventory, BaseViewStateSignal& stateSignal,
    ITutorialService& tutorial, IBaseProvider& baseProvider, IconFactory alertIcons)
    : WorldOverlayViewModel(overlays), _editingBase(std::move(editingBase)), _buildingTypes(buildingTypes),
      _greatHall(greatHall), _inventory(inventory), _stateSignal(stateSignal), _tutorial(tutorial),
      _baseProvider(baseProvider), _alertIcon(MakeTutorialArrow(alertIcons)) {}

void EditCancelConfirmViewModel::ShowOver(SceneObject& building) {
    _building = building;
    const auto* collider = building.FindBelow<Collider>();
    _height = collider ? 0.3f * collider->Bounds.High[1] : 0;
    const float width = collider ? collider->Bounds.High[0] - collider->Bounds.Low[0] : CellSize;
    SetBuildingSize(std::max(1, int(std::lround(width / CellSize))));
    LateUpdate();
    AnnounceShowing();
}

void EditCancelConfirmViewModel::Hide() {
    if (_building.IsEmpty()) return;
    _building = nullptr;
    AnnounceShowing();
}

void EditCancelConfirmViewModel::AnnounceShowing() {
    OnPropertyChanged("IsShowing");
    OnPropertyChanged("DisableCancelButton");
}

void EditCancelConfirmViewModel::LateUpdate() {
    if (_building.IsDestroyed()) return Hide();
    if (_building) Object().SetPosition(_building->Position() + QVector3D(0, _height, 0));
}

bool EditCancelConfirmViewModel::GetIsShowing() const { return bool(_building); }

bool EditCancelConfirmViewModel::IsFirstBuilderHut(const ParcelBuilding& building) const {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    return building.ParcelBuildingType == ParcelBuildingTypeEnum::BuilderHut && base &&
           std::none_of(base->ParcelBuildings.begin(), base->ParcelBuildings.end(), [](const auto& entry) {
               return entry.second->ParcelBuildingType == ParcelBuildingTypeEnum::BuilderHut;
           });
}

bool EditCancelConfirmViewModel::GetDisableCancelButton() const {
    if (_tutorial.IsInTutorial()) return true;
    IBaseBuildingController* edited = _editingBase->GetEditingBuilding();
    return edited && IsFirstBuilderHut(*edited->ParcelBuilding());
}

void EditCancelConfirmViewModel::OnConfirmButtonPressed() {
    IBaseBuildingController* edited = _editingBase->GetEditingBuilding();
    if (!edited) return;
    const Ref<ParcelBuilding> building = edited->ParcelBuilding();
    if (building->ParcelBuildingType == ParcelBuildingTypeEnum::Wall) {
        PlaceConsecutiveWall(*building);
    } else if (IsFirstBuilderHut(*building)) {
        Confirm().Then(this, [this, here = _stateSignal.Here()] {
            _stateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
        });
    } else {
        Confirm();
        _stateSignal.Fire(BaseViewState::PlayerBaseView);
    }
}

Promise<> EditCancelConfirmViewModel::Confirm() {
    // Whoever builds tells the player why it failed.
    return _editingBase->EndEditingNewBuilding(true).Catch(this, [](const std::exception&) {});
}

void EditCancelConfirmViewModel::PlaceConsecutiveWall(const ParcelBuilding& wall) {
    const Ref<ParcelBuildingTypeEntry>* type =
        FindBy(_buildingTypes.BuildingTypes(), &ParcelBuildingTypeEntry::ParcelBuildingType,
               wall.ParcelBuildingType);
    const GridPosition last = wall.GridPos();
    Confirm();
    const std::vector<Resource>* cost = type ? (*type)->SampleBuilding->BuildCost.Find(1) : nullptr;
    if (!cost) {
        Log::Exception("Couldn't get build cost on Wall",
                       "EditCancelConfirmViewModel.PlaceConsecutiveWall()");
        return _stateSignal.Fire(BaseViewState::BuildMenu);
    }
    _inventory.GetResourceItems().Then(this, [this, type = *type, cost = *cost, last,
                                              here =
                                                  _stateSignal.Here()](const std::vector<Resource>& owned) {
        if (CanAffordOneMore(cost, owned)) return PlaceNextWall(type, last, here);
        Log::Exception("Could not afford another wall", "EditCancelConfirmViewModel.PlaceConsecutiveWall()");
        _stateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
    });
}

void EditCancelConfirmViewModel::PlaceNextWall(const Ref<ParcelBuildingTypeEntry>& type, GridPosition last,
                                               const PlayerPlace& here) {
    _greatHall.GetGreatHallLevel()
        .Then(this,
              [this, type, last, here](uint32_t level) {
                  // Whoever has gone on, or moves another building by now, gets no further wall.
                  if (here.IsLeft() || _editingBase->IsEditingBuilding()) return;
                  const uint32_t* limit = type->MaxBuildingCount.Find(level);
                  if (type->CurrentBuildingCount >= int64_t(limit ? *limit : 0))
                      return _stateSignal.Fire(BaseViewState::BuildMenu);
                  _editingBase->EditNewBuilding(type, last)
                      .Catch(this, [](const UserCanceledException&) {})
                      .Catch(this, [this, here](const std::exception&) {
                          _stateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
                      });
              })
        .Catch(this, [this, here](const std::exception& error) {
            Log::Exception(error, "EditCancelConfirmViewModel.PlaceConsecutiveWall() - GetGreatHallLevel");
            _stateSignal.FireFrom(here, BaseViewState::BuildMenu);
        });
}

void EditCancelConfirmViewModel::OnCancelButtonPressed() {
    _editingBase->EndEditingNewBuilding(false);
    _stateSignal.Fire(BaseViewState::BuildMenu);
}

} // namespace Palvo

#include "moc_EditCancelConfirmViewModel.cpp"

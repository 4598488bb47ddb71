#include "modules/base/view/BaseViewer.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ISettings.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseBuildingControllerFactory.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "world/IModels.h"

#include <algorithm>

namespace Palvo {
namespace {

// Each part of a long step takes its share of the whole progress.
template <class T> void Forward(const Promise<T>& part, const Promise<>& whole, float start, float share) {
    part.Progress(nullptr,
                  [whole, start, share](float progress) { whole.ReportProgress(start + share * progress); });
}

} // namespace

BaseViewer::BaseViewer(SceneObject& ground, IBaseProvider& baseProvider,
                       IBuildingTypeProvider& buildingTypeProvider, ISettings& settings,
                       Lazy<IBaseBuildingControllerFactory> baseBuildingControllerFactory,
                       Lazy<IBuildMenu> buildMenu, IModels& models, PromiseTimerRunner& timers)
    : _ground(ground), _baseProvider(&baseProvider), _buildingTypeProvider(buildingTypeProvider),
      _settings(settings), _baseBuildingControllerFactory(std::move(baseBuildingControllerFactory)),
      _buildMenu(std::move(buildMenu)), _models(models), _timers(timers) {
    baseProvider.OnBuildingChanged.Subscribe(this,
                                             [this, &baseProvider](const Ref<ParcelBuilding>& building) {
                                                 if (_baseProvider == &baseProvider) ShowChange(building);
                                             });
}

Promise<> BaseViewer::Initialize() {
    _buildingControllers.clear();
    const Promise<> whole;
    const bool isFirst = !_tileGrid;
    const Promise<> loaded = _models.Load().Then(&_loading, [this, whole, isFirst] {
        if (isFirst) CreateGrid();
        const float start = isFirst ? 0.2f : 0;
        whole.ReportProgress(start);
        const Promise<> base = InitializeBase();
        Forward(base, whole, start, 1 - start);
        return base;
    });
    loaded.Then(&_loading, [this] { SetBorderGridEnabled(!_baseProvider->LoadedBaseInfo()->IsPlayers); })
        .Finally(&_loading, [whole] { whole.ReportProgress(1); })
        .Then(&_loading, [whole] { whole.Resolve(); })
        .Catch(&_loading, [whole](const std::exception_ptr& error) { whole.Reject(error); });
    return whole;
}

void BaseViewer::CreateGrid() {
    const float corner = float(GridSize - 2 * Border) * CellSize * -0.5f;
    const float side = float(GridSize) * CellSize;
    _tileGrid.emplace(Grid::Rectangle{corner, corner, side, side});
    _tileGrid->CreateGrid({GridSize, GridSize}, -Border, true);
    SceneObject& parent = _ground.AddChild("NodeGridParent");
    for (const Grid::Node& node : _tileGrid->Nodes()) {
        SceneObject& outline = parent.AddChild("NodeOutline");
        outline.SetLocalScale(QVector3D(1, 1, 1) * _tileGrid->NodeSize());
        outline.SetLocalPosition({node.Position.X, 0.15f, node.Position.Y});
        _gridOutlines.Set(node.GridSpot, &outline);
    }
}

void BaseViewer::SetBorderGridEnabled(bool isEnabled) {
    for (const auto& [cell, outline] : _gridOutlines) {
        const bool isInside =
            std::min(cell.X, cell.Y) >= 0 && std::max(cell.X, cell.Y) < GridSize - 2 * Border;
        outline->SetActive(isEnabled || isInside);
    }
}

Promise<> BaseViewer::InitializeBase() {
    const Promise<> whole;
    const auto base = _baseProvider->InitializeBase();
    Forward(base, whole, 0, 0.25f);
    base.Then(&_loading,
              [this, whole](const Ref<IBase>& loaded) {
                  const auto types = _buildingTypeProvider.InitializeBuildingTypes(
                      _baseProvider->LoadedBaseInfo(), loaded->ParcelBuildingTypeEntries);
                  Forward(types, whole, 0.25f, 0.25f);
                  return types.Then(&_loading, [loaded] { return loaded; });
              })
        .Then(&_loading,
              [this, whole](const Ref<IBase>& loaded) {
                  const Promise<> entries = _buildMenu->SetupPossibleEntries();
                  Forward(entries, whole, 0.5f, 0.25f);
                  return entries.Then(&_loading, [loaded] { return loaded; });
              })
        .Then(&_loading,
              [this, whole](const Ref<IBase>& loaded) {
                  SetupBuildings(*loaded);
                  return WaitForBuildings(whole);
              })
        .Then(&_loading,
              [whole] {
                  whole.ReportProgress(1);
                  whole.Resolve();
              })
        .Catch(&_loading, [whole](const std::exception_ptr& error) {
            Log::Exception(error, "Couldnt InitializeBase! BaseView.InitializeBase()");
            whole.ReportProgress(1);
            whole.Reject(error);
        });
    return whole;
}

void BaseViewer::SetupBuildings(const ParcelBase& base) {
    const DateTime lastShownAt = _settings.LastUpgradeCompletedShownAt();
    const Ref<BaseInfo> info = _baseProvider->LoadedBaseInfo();
    const bool isHome = info->IsPlayers && info->EntryIntent != EntryIntentEnum::SkinPreview;
    // Adding one may change the base.
    std::vector<Ref<ParcelBuilding>> buildings;
    for (const auto& [cell, building] : base.ParcelBuildings) buildings.push_back(building);
    for (const Ref<ParcelBuilding>& building : buildings) {
        // What was completed while the player was away is completed once more before their eyes, unless they
        // only try a skin on.
        if (isHome && building->IsDoneBuilding() && building->BuildingAvailableAt > lastShownAt)
            building->BuildingAvailableAt = PalvoTime::UtcNow() + TimeSpan::FromSeconds(1);
        AddBuilding(building);
    }
}

Promise<> BaseViewer::WaitForBuildings(const Promise<>& progress) {
    return _timers.Until(&_loading, [this, progress] {
        const auto ready =
            std::count_if(_buildingControllers.begin(), _buildingControllers.end(),
                          [](const auto& controller) { return !controller || controller->IsSetup(); });
        const size_t all = _buildingControllers.size();
        if (all > 0) progress.ReportProgress(0.75f + 0.25f * float(ready) / float(all));
        return size_t(ready) >= all;
    });
}

void BaseViewer::AddBuilding(const Ref<ParcelBuilding>& parcelBuilding) {
    try {
        _buildingControllers.emplace_back(_baseBuildingControllerFactory->Create(parcelBuilding));
        const auto type = parcelBuilding->ParcelBuildingType;
        const auto shown = BaseBuildingControllers();
        for (const Ref<ParcelBuildingTypeEntry>& entry : _buildingTypeProvider.BuildingTypes()) {
            if (entry->ParcelBuildingType != type) continue;
            entry->CurrentBuildingCount =
                int32_t(std::count_if(shown.begin(), shown.end(), [type](IBaseBuildingController* one) {
                    return one->ParcelBuilding()->ParcelBuildingType == type;
                }));
            break;
        }
    } catch (const std::exception& error) {
        Log::Exception(error, "BaseViewer.AddBuilding()");
    }
}

void BaseViewer::ShowChange(const Ref<ParcelBuilding>& building) {
    const auto shown = BaseBuildingControllers();
    if (shown.empty()) return; // they are about to be made
    const auto find = [&shown](auto isIt) {
        return std::ranges::find_if(
            shown, [isIt](IBaseBuildingController* one) { return isIt(*one->ParcelBuilding()); });
    };
    auto changed =
        find([&](const ParcelBuilding& known) { return known.BuildingId == building->BuildingId; });
    // The base may tell of a new one before the answer does that gives it its name. The player may have moved
    // it on. One of level 0 still looks for its place.
    const auto isNew = [&](const ParcelBuilding& known) {
        return known.BuildingId.empty() && known.BuildingLevel > 0 &&
               known.ParcelBuildingType == building->ParcelBuildingType;
    };
    if (changed == shown.end())
        changed = find([&](const auto& known) { return isNew(known) && known.LotId == building->LotId; });
    if (changed == shown.end()) changed = find(isNew);
    if (changed == shown.end())
        AddBuilding(building);
    else
        (*changed)->SetParcelBuilding(building);
}

void BaseViewer::Deinitialize() {
    _loading.Renew(); // a base that comes too late would stand among the next one's buildings
    for (IBaseBuildingController* controller : BaseBuildingControllers()) controller->RemoveBuilding();
    _buildingControllers.clear();
    if (const SceneObject* parent = _ground.Child("BuildingParent"))
        for (size_t i = 0; i < parent->ChildCount(); ++i) parent->Child(i).Destroy();
}

std::vector<IBaseBuildingController*> BaseViewer::BaseBuildingControllers() {
    std::vector<IBaseBuildingController*> controllers;
    for (const SceneRef<IBaseBuildingController>& one : _buildingControllers)
        if (one && one->ParcelBuilding()) controllers.push_back(one.Get());
    return controllers;
}

bool BaseViewer::IsGridPositionsUsable(const std::vector<GridPosition>& gridPositions) {
    return std::all_of(gridPositions.begin(), gridPositions.end(), [&](GridPosition cell) {
        return std::min(cell.X, cell.Y) >= -Border && std::max(cell.X, cell.Y) < GridSize &&
               !TryGetBaseBuildingController(cell);
    });
}

IBaseBuildingController* BaseViewer::TryGetBaseBuildingController(GridPosition gridPosition) {
    for (const SceneRef<IBaseBuildingController>& one : _buildingControllers) {
        if (!one || !one->ParcelBuilding()) continue;
        const std::vector<GridPosition>& occupied = one->OccupiedGridPositions();
        if (std::find(occupied.begin(), occupied.end(), gridPosition) != occupied.end()) return one.Get();
    }
    return nullptr;
}

Vector3 BaseViewer::WorldPosFromGridPos(GridPosition gridPosition) {
    SceneObject* const* outline = _gridOutlines.Find(gridPosition);
    if (!outline) return {};
    const QVector3D position = (*outline)->Position();
    return {position.x(), position.y(), position.z()};
}

GridPosition BaseViewer::GridPosFromWorldPos(Vector3 worldPosition) {
    const QVector3D onGround = _ground.Rotation().conjugated().rotatedVector(
        QVector3D(worldPosition.X, worldPosition.Y, worldPosition.Z) - _ground.Position());
    return _tileGrid->FindNodeFromPosition({onGround.x(), onGround.y(), onGround.z()}, false).GridSpot;
}

const Grid::Node* BaseViewer::FindNode(const QVector3D& worldPosition) {
    if (!_tileGrid) return nullptr;
    const QVector3D onGround =
        _ground.Rotation().conjugated().rotatedVector(worldPosition - _ground.Position());
    const Grid::Node& node =
        _tileGrid->FindNodeFromPosition({onGround.x(), onGround.y(), onGround.z()}, true);
    const float reach = _tileGrid->NodeSize() / 2;
    const bool isInside = std::abs(node.Position.X - onGround.x()) <= reach &&
                          std::abs(node.Position.Y - onGround.z()) <= reach;
    SceneObject* const* outline = _gridOutlines.Find(node.GridSpot);
    return isInside && outline && (*outline)->IsActive() ? &node : nullptr;
}

} // namespace Palvo

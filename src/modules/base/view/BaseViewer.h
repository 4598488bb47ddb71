#pragma once

#include "core/Container.h"
#include "core/grid/TileGrid.h"
#include "engine/scene/Component.h"
#include "modules/base/contracts/IBaseViewer.h"

#include <optional>

namespace Palvo::inline Api::inline Poco {
struct ParcelBase;
}

namespace Palvo {

class IBaseBuildingControllerFactory;
class IBaseProvider;
class IBuildMenu;
class IBuildingTypeProvider;
class IModels;
class ISettings;
class PromiseTimerRunner;

// Puts a base on screen: its grid of cells, and a controller for each building.
class BaseViewer final : public Component, public IBaseViewer {
public:
    BaseViewer(SceneObject& ground, IBaseProvider& baseProvider, IBuildingTypeProvider& buildingTypeProvider,
               ISettings& settings, Lazy<IBaseBuildingControllerFactory> baseBuildingControllerFactory,
               Lazy<IBuildMenu> buildMenu, IModels& models, PromiseTimerRunner& timers);

    // The next base comes from here.
    void SetBaseProvider(IBaseProvider& baseProvider) { _baseProvider = &baseProvider; }

    Promise<> Initialize() override;
    void Deinitialize() override;
    const OutlineTable* GridOutlines() override { return _tileGrid ? &_gridOutlines : nullptr; }
    GridPosition MaxGridPosition() override { return {GridSize, GridSize}; }
    int32_t GridBorderBuffer() override { return Border; }
    std::vector<IBaseBuildingController*> BaseBuildingControllers() override;
    SceneObject* Ground() override { return &_ground; }
    bool IsGridPositionsUsable(const std::vector<GridPosition>& gridPositions) override;
    IBaseBuildingController* TryGetBaseBuildingController(GridPosition gridPosition) override;
    void AddBuilding(const Ref<ParcelBuilding>& parcelBuilding) override;
    Vector3 WorldPosFromGridPos(GridPosition gridPosition) override;
    GridPosition GridPosFromWorldPos(Vector3 worldPosition) override;

    // The cell under a place of the world, or none beside the cells that take part.
    const Grid::Node* FindNode(const QVector3D& worldPosition);

private:
    static constexpr int32_t GridSize = 36; // with the border
    static constexpr int32_t Border = 2;

    void CreateGrid();
    void SetBorderGridEnabled(bool isEnabled);
    Promise<> InitializeBase();
    void ShowChange(const Ref<ParcelBuilding>& building);
    void SetupBuildings(const ParcelBase& base);
    Promise<> WaitForBuildings(const Promise<>& progress);

    SceneObject& _ground;
    IBaseProvider* _baseProvider;
    IBuildingTypeProvider& _buildingTypeProvider;
    ISettings& _settings;
    Lazy<IBaseBuildingControllerFactory> _baseBuildingControllerFactory;
    Lazy<IBuildMenu> _buildMenu;
    IModels& _models;
    PromiseTimerRunner& _timers;

    std::vector<SceneRef<IBaseBuildingController>> _buildingControllers;
    std::optional<Grid::TileGrid> _tileGrid;
    OutlineTable _gridOutlines;
    Scope _loading;
};

} // namespace Palvo

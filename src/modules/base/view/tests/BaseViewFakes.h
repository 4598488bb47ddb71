#pragma once

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "engine/render/Collider.h"
#include "engine/scene/Scene.h"
#include "foundation/tests/FakeInput.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseBuildingControllerFactory.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/tests/FakeBaseProvider.h"
#include "world/IModels.h"

namespace Palvo {

struct FakeModels : IModels {
    Promise<> Load() override { return Promise<>::Resolved(); }
    Promise<> Prepare(const std::string&) override { return Promise<>::Resolved(); }
    std::shared_ptr<const Mesh> Get(const std::string&, int, BuildingSkinEnum) override { return nullptr; }
    std::shared_ptr<const Mesh> GetFromAfar(const std::string&, int, BuildingSkinEnum) override {
        return nullptr;
    }
    std::shared_ptr<const Mesh> GetNode(const std::string&, const std::string&, int,
                                        BuildingSkinEnum) override {
        return nullptr;
    }
    const ModelRecipe* Recipe(const std::string&) override { return nullptr; }
    Color ColorOf(const std::string&, BuildingSkinEnum) override { return {}; }
};

struct FakeBuildingTypes : IBuildingTypeProvider {
    Entries Known;
    const Entries& BuildingTypes() override { return Known; }
    void SetBuildingTypes(Entries types) override { Known = std::move(types); }
    Promise<Entries> InitializeBuildingTypes(const Ref<BaseInfo>&, const Entries&) override {
        return Promise<Entries>::Resolved(Known);
    }
};

// A block two cells high.
struct BlockController : Component, IBaseBuildingController {
    explicit BlockController(Ref<Poco::ParcelBuilding> building) : Building(std::move(building)) {
        const auto size = int(Building->BuildingSize);
        for (int x = 0; x < size; ++x)
            for (int y = 0; y < size; ++y)
                Cells.push_back(GridPosition(Building->GridPos()) + GridPosition(x, y));
    }
    Ref<Poco::ParcelBuilding> Building;
    std::vector<GridPosition> Cells;

    Ref<Poco::ParcelBuilding> ParcelBuilding() override { return Building; }
    void SetParcelBuilding(const Ref<Poco::ParcelBuilding>& building) override { Building = building; }
    const std::vector<GridPosition>& OccupiedGridPositions() override { return Cells; }
    Palvo::SceneObject& SceneObject() override { return Object(); }
    bool IsSetup() override { return true; }
    void MoveBuilding(GridPosition, bool) override {}
    void RemoveBuilding() override {
        Building = nullptr;
        Object().Destroy();
    }
    void SetRotation(int32_t) override {}
    void UpdateModel() override {}
    void OnBuildingSelected() override {}
    void OnBuildingUnselected() override {}
    void OnMultiSelection() override {}
};

struct BlockFactory : IBaseBuildingControllerFactory {
    SceneObject* Parent = nullptr;
    IBaseBuildingController& Create(const Ref<Poco::ParcelBuilding>& building) override {
        SceneObject& object = Parent->AddChild("Block");
        const Vector2 cell = building->GridPos();
        const float half = float(building->BuildingSize) / 2;
        object.SetLocalPosition(QVector3D(cell.X + half - 16, 0, cell.Y + half - 16) * CellSize);
        const float reach = half * CellSize;
        object.Add<Collider>(MeshBounds{{-reach, 0, -reach}, {reach, 2 * CellSize, reach}});
        return object.Add<BlockController>(building);
    }
};

} // namespace Palvo

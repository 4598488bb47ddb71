/*
 * Answers every call of the base view as if nothing were there: no controllers, no ground, no
 * outlines and no usable cell. A fake can derive from it and override only what it records, as
 * FakeBaseViewer does.
 */
#pragma once

#include "modules/base/contracts/IBaseViewer.h"

namespace Palvo {

// A base view without a base.
class NoBaseViewer : public IBaseViewer {
public:
    Promise<> Initialize() override { return Promise<>::Resolved(); }
    void Deinitialize() override {}
    const OutlineTable* GridOutlines() override { return nullptr; }
    // The size and the border are fixed numbers, while both conversions between grid and world
    // return a default value, so positions cannot be carried through them and back.
    GridPosition MaxGridPosition() override { return {36, 36}; }
    int32_t GridBorderBuffer() override { return 2; }
    std::vector<IBaseBuildingController*> BaseBuildingControllers() override { return {}; }
    SceneObject* Ground() override { return nullptr; }
    bool IsGridPositionsUsable(const std::vector<GridPosition>&) override { return false; }
    IBaseBuildingController* TryGetBaseBuildingController(GridPosition) override { return nullptr; }
    void AddBuilding(const Ref<ParcelBuilding>&) override {}
    Vector3 WorldPosFromGridPos(GridPosition) override { return {}; }
    GridPosition GridPosFromWorldPos(Vector3) override { return {}; }
};

} // namespace Palvo

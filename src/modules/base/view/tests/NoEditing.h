#pragma once

#include "modules/base/contracts/IBuildMenu.h"
#include "modules/base/contracts/IEditingBase.h"

namespace Palvo {

// A base on which nothing can be changed.

class NoBuildMenu final : public IBuildMenu {
public:
    Promise<> SetupPossibleEntries() override { return Promise<>::Resolved(); }
    void BaseTabPressed() override {}
    void DefenseTabPressed() override {}
    void ResourceTabPressed() override {}
};

class NoEditing : public IEditingBase {
public:
    void EditBuilding(GridPosition, bool) override {}
    void EditPreviousBuilding() override {}
    void EndEditing() override {}
    void RotateBuilding() override {}
    IBaseBuildingController* GetEditingBuilding() override { return nullptr; }
    bool IsEditingBuilding() override { return false; }
    bool IsHoldingBuilding() override { return false; }
    void SetButtons(const EditBuildingButtons&) override {}
    void SetToBeBuiltBuilding(const Ref<ParcelBuildingTypeEntry>&) override {}
    Promise<> EditNewBuilding() override { return Promise<>::Resolved(); }
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>&) override { return Promise<>::Resolved(); }
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>&, GridPosition) override {
        return Promise<>::Resolved();
    }
    Promise<> EndEditingNewBuilding(bool) override { return Promise<>::Resolved(); }
    void SubscribeEvents(BaseViewState) override {}
    void UnsubscribeEvents() override {}
};

} // namespace Palvo

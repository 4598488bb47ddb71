#pragma once

#include "core/Container.h"
#include "core/Errors.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingControllerFactory.h"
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

class NoBuildings final : public IBaseBuildingControllerFactory {
public:
    IBaseBuildingController& Create(const Ref<Api::Poco::ParcelBuilding>&) override {
        throw Error("Nobody draws buildings");
    }
};

class NoEditing final : public IEditingBase {
public:
    void EditBuilding(GridPosition, bool) override {}
    void EditPreviousBuilding() override {}
    void EndEditing() override {}
    void RotateBuilding() override {}
    IBaseBuildingController* GetEditingBuilding() override { return nullptr; }
    bool IsEditingBuilding() override { return false; }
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

inline void BindBaseViewStandIns(Container& container) {
    container.Bind<IBuildMenu>().To<NoBuildMenu>().StandIn();
    container.Bind<IBaseBuildingControllerFactory>().To<NoBuildings>().StandIn();
    container.Bind<IEditingBase>().To<NoEditing>().StandIn();
}

} // namespace Palvo

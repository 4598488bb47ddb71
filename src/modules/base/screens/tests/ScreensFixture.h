#pragma once

#include "api/records/shop/Shop.h"
#include "engine/tools/ViewCheck.h"
#include "modules/base/contracts/IConstructionService.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "modules/base/screens/InstallBaseScreens.h"
#include "modules/base/view/tests/NoEditing.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "ui/tests/FakeSounds.h"

namespace Palvo {

// Notes what it should place.
struct FakeEditing : IEditingBase {
    std::string Asked;
    Promise<> Placed = Promise<>::Resolved();

    void EditBuilding(GridPosition, bool) override {}
    void EditPreviousBuilding() override {}
    void EndEditing() override {}
    void RotateBuilding() override {}
    IBaseBuildingController* GetEditingBuilding() override { return nullptr; }
    bool IsEditingBuilding() override { return false; }
    bool IsHoldingBuilding() override { return false; }
    void SetButtons(const EditBuildingButtons&) override {}
    void SetToBeBuiltBuilding(const Ref<ParcelBuildingTypeEntry>& type) override {
        Asked += "later:" + ToString(type->ParcelBuildingType) + " ";
    }
    Promise<> EditNewBuilding() override { return Asked += "now ", Placed; }
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& type) override {
        return Asked += ToString(type->ParcelBuildingType) + " ", Placed;
    }
    Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& type, GridPosition) override {
        return EditNewBuilding(type);
    }
    Promise<> EndEditingNewBuilding(bool) override { return Placed; }
    void SubscribeEvents(BaseViewState) override {}
    void UnsubscribeEvents() override {}
};

// The screens of the base among the real stores.
struct ScreensFixture : BaseFixture {
    using Kind = Ref<ParcelBuildingTypeEntry>;

    FakeEditing Editing;
    FakeSoundService SoundService;
    FakeSoundProvider Sounds;
    std::string States; // the screens that were asked for

    ScreensFixture();
    BaseViewStateSignal& StateSignal() { return Services.Resolve<BaseViewStateSignal>(); }

    void SetGreatHall(uint32_t level);
    void HireBuilders(int count);
    void Own(std::vector<Resource> resources, std::vector<InventoryItem> items = {},
             std::vector<Ref<InventoryItemStats>> stats = {});
    static Resource Wood(int32_t amount) { return {ResourceItemTypeEnum::Wood, amount, 10000}; }

    // A kind of building of which each level of the great hall allows so many.
    Kind Offer(Type type, ParcelBuildingListEntryEnum tab, int32_t wood, std::vector<uint32_t> allowed);
};

} // namespace Palvo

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

    ScreensFixture() {
        Api.Inventory.Head = [] { return Promise<std::string>::Resolved(""); };
        Services.Bind<IEditingBase>().ToInstance(Editing);
        Services.Bind<ISoundService>().ToInstance(SoundService);
        Services.Bind<ISoundProvider>().ToInstance(Sounds);
        Declare<PetStatusUpdatedSignal, RefreshCardDealerDataSignal, ResearchCompletedSignal>();
        InstallBaseScreens(Services);
        SetGreatHall(2);
        HireBuilders(1);
        Own({});
        StateSignal().Subscribe(nullptr, [this](BaseViewState state) { States += ToString(state) + " "; });
    }
    BaseViewStateSignal& StateSignal() { return Services.Resolve<BaseViewStateSignal>(); }

    void SetGreatHall(uint32_t level) {
        GreatHallInfo hall;
        hall.GreatHallLevel = level;
        Services.Resolve<IGreatHallProvider>().Setup(hall);
    }
    void HireBuilders(int count) {
        std::vector<Ref<SubscriptionItem>> items;
        if (count > 1) items.push_back(std::make_shared<SubscriptionItem>());
        if (count > 1) items[0]->SubscriptionType = SubscriptionTypeEnum::BuilderPass;
        Services.Resolve<IConstructionService>(); // hears it
        auto& subscriptions = Services.Resolve<ISubscriptionProvider>();
        subscriptions.Setup(items);
        subscriptions.OnSubscriptionUpdated.Raise(SubscriptionTypeEnum::BuilderPass);
    }
    void Own(std::vector<Resource> resources, std::vector<InventoryItem> items = {},
             std::vector<Ref<InventoryItemStats>> stats = {}) {
        Inventory inventory;
        inventory.InventoryItemStats = std::move(stats);
        inventory.Resources = std::move(resources);
        inventory.InventoryItems = std::move(items);
        Services.Resolve<IPlayerInventory>().Setup(inventory);
    }
    static Resource Wood(int32_t amount) { return {ResourceItemTypeEnum::Wood, amount, 10000}; }

    // A kind of building of which each level of the great hall allows so many.
    Kind Offer(Type type, ParcelBuildingListEntryEnum tab, int32_t wood, std::vector<uint32_t> allowed) {
        const auto kind = std::make_shared<ParcelBuildingTypeEntry>();
        kind->ParcelBuildingType = kind->SampleBuilding->ParcelBuildingType = type;
        kind->BuildingListEntry = tab;
        for (size_t i = 0; i < allowed.size(); ++i) kind->MaxBuildingCount.Add(uint32_t(i + 1), allowed[i]);
        kind->SampleBuilding->BuildCost.Add(1, {Wood(wood)});
        kind->SampleBuilding->BuildWaitTime.Add(1, TimeSpan::FromMinutes(90));
        auto& types = Services.Resolve<IBuildingTypeProvider>();
        auto known = types.BuildingTypes();
        known.push_back(kind);
        types.SetBuildingTypes(known);
        return kind;
    }
};

} // namespace Palvo

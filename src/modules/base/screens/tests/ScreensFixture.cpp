#include "modules/base/screens/tests/ScreensFixture.h"

namespace Palvo {

ScreensFixture::ScreensFixture() {
    Api.Inventory.Head = [] { return Promise<std::string>::Resolved(""); };
    Services.Bind<IEditingBase>().ToInstance(Editing);
    Services.Bind<ISoundService>().ToInstance(SoundService);
    Services.Bind<ISoundProvider>().ToInstance(Sounds);
    Declare<PetStatusUpdatedSignal, RefreshCardDealerDataSignal, ResearchCompletedSignal>();
    InstallBaseScreens(Services);
    SetGreatHall(2);
    HireBuilders(1);
    Services.Resolve<IPlayerInventory>();
    Services.Resolve<UpdatePlayerInventoryETagSignal>().Fire(""); // it stays current
    Own({});
    StateSignal().Subscribe(nullptr, [this](BaseViewState state) { States += ToString(state) + " "; });
}

void ScreensFixture::SetGreatHall(uint32_t level) {
    GreatHallInfo hall;
    hall.GreatHallLevel = level;
    Services.Resolve<IGreatHallProvider>().Setup(hall);
}

void ScreensFixture::HireBuilders(int count) {
    std::vector<Ref<SubscriptionItem>> items;
    if (count > 1) items.push_back(std::make_shared<SubscriptionItem>());
    if (count > 1) items[0]->SubscriptionType = SubscriptionTypeEnum::BuilderPass;
    Services.Resolve<IConstructionService>(); // hears it
    auto& subscriptions = Services.Resolve<ISubscriptionProvider>();
    subscriptions.Setup(items);
    subscriptions.OnSubscriptionUpdated.Raise(SubscriptionTypeEnum::BuilderPass);
}

void ScreensFixture::Own(std::vector<Resource> resources, std::vector<InventoryItem> items,
                         std::vector<Ref<InventoryItemStats>> stats) {
    Inventory inventory;
    inventory.InventoryItemStats = std::move(stats);
    inventory.Resources = std::move(resources);
    inventory.InventoryItems = std::move(items);
    Services.Resolve<IPlayerInventory>().Setup(inventory);
}

ScreensFixture::Kind ScreensFixture::Offer(Type type, ParcelBuildingListEntryEnum tab, int32_t wood,
                                           std::vector<uint32_t> allowed) {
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

} // namespace Palvo

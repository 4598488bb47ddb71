#include "api/records/inventory/Inventory.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/army/Army.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/player/Player.h"
#include "core/Container.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/army/InstallArmy.h"
#include "screens/inventory/FirstSpellReceivedListener.h"
#include "screens/inventory/InstallInventory.h"
#include "screens/inventory/PlayerInventoryViewModel.h"
#include "screens/shop/SkinFitting.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/PlayableRadius.h"
#include "stores/base/RadiusBooster.h"
#include "stores/base/SkinProviderBridge.h"
#include "stores/map/MapSignals.h"
#include "stores/map/OutpostServiceBridge.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeBaseProvider.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {
namespace {

using Item = InventoryItemTypeEnum;

struct Bag : FakePlayerInventory {
    std::vector<InventoryItem> Items{{Item::HealSpell, 2, 1}, {Item::FireWood, 3}, {Item::Axeman, 0, 2}};
    std::vector<Ref<InventoryItemStats>> Catalogue;
    Promise<Ref<AppliedInventoryItem>> Applied;
    int Applications = 0;

    Bag() {
        const std::tuple<Item, InventoryCategoryTypeEnum> kinds[] = {
            {Item::CardDealerCaller, InventoryCategoryTypeEnum::CallingCards},
            {Item::FireWood, InventoryCategoryTypeEnum::Materials},
            {Item::SpellStats, InventoryCategoryTypeEnum::None}};
        for (const auto& [type, category] : kinds) {
            Catalogue.push_back(std::make_shared<InventoryItemStats>());
            Catalogue.back()->ItemType = type;
            Catalogue.back()->InventoryCategory = category;
        }
        Catalogue.back()->SpellStats[SpellTypeEnum::HealSpell][1].ArmySpace = 2;
    }
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Promise<std::vector<InventoryItem>>::Resolved(Items);
    }
    Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() override {
        return Promise<std::vector<Ref<InventoryItemStats>>>::Resolved(Catalogue);
    }
    Promise<Ref<InventoryItemStats>> GetInventoryItemStats(Item) override {
        return Promise<Ref<InventoryItemStats>>::Resolved(Catalogue.back());
    }
    Promise<InventoryItem> GetInventoryItem(Item type) override {
        return Promise<InventoryItem>::Resolved(InventoryItem{type, 1});
    }
    Promise<> Setup() override { return Promise<>::Resolved(); }
    using FakePlayerInventory::Setup;
    Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs&) override {
        return ++Applications, Applied;
    }
};

struct InventoryTest : StoreFixture {
    Bag Inventory;
    FakeGreatHall GreatHall;
    IApiClientTile TileApi;
    UpdateOutpostCommandSignal OutpostChanged;
    OutpostServiceBridge Outposts{Api, TileApi, GreatHall, Inventory, OutpostChanged, Timers, Logout};
    PlayableRadius Radius{Api, Timers};
    RadiusBooster Booster{Api, Inventory, Radius};
    ArmyProviderBridge Troops{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    SkinProviderBridge Skins{Api, Logout, Timers};
    FakeBaseProvider Base;
    FakeAlertIcons Alerts;
    FakeTutorial Tutorial;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;
    TickableCountLerpController Counts{Time};
    FakeScreenHost Screens;
    Container Services;

    InventoryTest() {
        const auto army = std::make_shared<Army>();
        army->TroopStats[TroopTypeEnum::Axeman][1].IsMercenary = true;
        army->TroopStats[TroopTypeEnum::Axeman][2] = {.TroopType = TroopTypeEnum::Axeman,
                                                      .IsMercenary = true};
        Troops.Setup(army);
        const auto bind = [this]<class... T>(auto& instance) { Services.Bind<T...>().ToInstance(instance); };
        bind.operator()<IPlayerInventory>(Inventory);
        bind.operator()<IOutpostService>(Outposts);
        bind.operator()<IPlayableRadius>(Radius);
        bind.operator()<RadiusBooster>(Booster);
        bind.operator()<IArmyProvider>(Troops);
        bind.operator()<ISpellService>(Spells);
        bind.operator()<ISkinProvider>(Skins);
        bind.operator()<IBaseProvider>(Base);
        bind.operator()<IAlertIconService>(Alerts);
        bind.operator()<ITutorialService>(Tutorial);
        bind.operator()<ITextProvider>(Texts);
        bind.operator()<IDialogService>(Dialogs);
        bind.operator()<ISoundProvider>(Sounds);
        bind.operator()<ISoundService>(SoundService);
        bind.operator()<ICountLerpController>(Counts);
        bind.operator()<PromiseTimerRunner>(Timers);
        bind.operator()<GameStateSignal>(Screens.Modules);
        bind.operator()<Navigator>(Screens.Navigator);
        Services.BindEach<EventSoundHandler, ErrorNotices, SkinFitting>();
        BindTravel(Services);
        InstallArmy(Services);
        InstallInventory(Services);
    }
    template <class T> T& Get() { return Services.Resolve<T>(); }
};

TEST_F(InventoryTest, ShowsWhatThereIsToOwnAndOpensIt) {
    auto& bag = Get<PlayerInventoryViewModel>();
    ASSERT_EQ(bag.CallingCardEntries().Count(), 1u);
    ASSERT_EQ(bag.MaterialEntries().Count(), 1u);
    ASSERT_EQ(bag.SpellEntries().Count(), 1u);
    ASSERT_EQ(bag.UnitCardEntries().Count(), 1u);
    EXPECT_EQ(ViewFaults(bag), "");

    EXPECT_FALSE(bag.CallingCardEntries()[0].GetIsInteractable());
    bag.CallingCardEntries()[0].OnLockedItemPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Item not discovered");
    Inventory.Items.push_back({Item::CardDealerCaller, 2});
    Inventory.OnInventoryItemsChanged.Raise(Inventory.Items);
    EXPECT_TRUE(bag.CallingCardEntries()[0].GetIsInteractable());
    EXPECT_EQ(bag.CallingCardEntries()[0].GetCount(), 2);
    // All cards of the axeman were spent on his levels, but his page stays open.
    EXPECT_TRUE(bag.UnitCardEntries()[0].GetIsInteractable());
    bag.UnitCardEntries()[0].OnEntryPressed();
    EXPECT_EQ(Screens.CurrentScreen(), "SoldierInfo");
    bag.SpellEntries()[0].OnEntryPressed();
    EXPECT_EQ(Screens.CurrentScreen(), "SpellInfo");

    auto& popup = *bag.GetEntryInfoPopupViewModel();
    bag.MaterialEntries()[0].OnEntryPressed();
    EXPECT_TRUE(popup.GetIsActive());
    EXPECT_FALSE(popup.GetIsApplyButtonActive());
    popup.OnCloseButtonPressed();
    Tutorial.IsRunning = true;
    bag.MaterialEntries()[0].OnEntryPressed();
    EXPECT_FALSE(popup.GetIsActive());
}

TEST_F(InventoryTest, CardsLeadToFreeLandUnlessTheirTimeHasNotCome) {
    auto& popup = Get<PlayerInventoryEntryInfoPopupViewModel>();
    std::optional<MapEntryIntentEnum> way;
    Get<MapEntryIntentSignal>().Subscribe(nullptr, [&](MapEntryIntentEnum intent) { way = intent; });
    const auto apply = [&](ItemTypeEnum item) {
        way.reset();
        Dialogs.LastMessage.clear();
        popup.Show(item, 1, true);
        popup.OnApplyButtonPressed();
        return way;
    };
    EXPECT_EQ(apply(ItemTypeEnum::CardDealerCaller), MapEntryIntentEnum::GoToCardDealerLandClaim);
    EXPECT_EQ(apply(ItemTypeEnum::OutlawCaller), MapEntryIntentEnum::GoToOutlawTraderLandClaim);

    const auto outposts = std::make_shared<PlayerOutpostsRetrieve>();
    for (uint32_t slot = 1; slot <= 4; ++slot) outposts->PlayerOutposts[slot] = std::make_shared<MapEntity>();
    outposts->OutpostGhLevelRequired = 99;
    Outposts.Setup(outposts);
    EXPECT_EQ(apply(ItemTypeEnum::OutpostRareCaller), std::nullopt);
    EXPECT_EQ(Dialogs.LastMessage, "Upgrade your Great Hall to donate tokens and get loot!");
    EXPECT_EQ(Outposts.SelectedOutpostTierLevel, OutpostTierLevelEnum::Rare);
    outposts->OutpostGhLevelRequired = 0;
    Outposts.Setup(outposts);
    EXPECT_EQ(apply(ItemTypeEnum::OutpostRareCaller), std::nullopt);
    EXPECT_EQ(Dialogs.LastMessage, "You already have 4 outposts. Try again when you have space available.");
    outposts->PlayerOutposts[2] = nullptr;
    Outposts.Setup(outposts);
    EXPECT_EQ(apply(ItemTypeEnum::OutpostRareCaller), MapEntryIntentEnum::GoToLandClaim);
    EXPECT_EQ(Outposts.SelectedSlotId, 2u);
    outposts->PlayerOutposts.Clear(); // the server leaves out the empty ones
    Outposts.Setup(outposts);
    EXPECT_EQ(apply(ItemTypeEnum::OutpostRareCaller), MapEntryIntentEnum::GoToLandClaim);

    EXPECT_EQ(apply(ItemTypeEnum::PlayerRadiusBooster), std::nullopt);
    popup.OnApplyButtonPressed(); // two quick taps use one
    Radius.SetPlayableRadiusBoost(std::make_shared<ResourceBoostItem>(
        ResourceBoostItem{{}, In(10), 1.5, BuffOperatorEnum::Multiplier, ItemTypeEnum::PlayerRadiusBooster}));
    popup.OnApplyButtonPressed(); // it works, though no answer has come yet
    EXPECT_EQ(Inventory.Applications, 1);
    EXPECT_EQ(Dialogs.LastMessage, "");
    Inventory.Applied.Reject(
        ApiResponseException(ErrorTypeEnum::ApplyingRadiusBoosterWhileAlreadyActiveException));
    EXPECT_EQ(Dialogs.LastMessage, "Cannot apply another boost while one is active!");
}

TEST_F(InventoryTest, SkinsArePutOnInTheOrderInWhichTheyWereChosen) {
    using enum BuildingSkinEnum;
    auto& bag = Get<PlayerInventoryViewModel>();
    const auto worn = [&] {
        std::string skins;
        for (const auto& entry : bag.SkinEntries())
            skins += ToString(BuildingSkinEnum(entry->GetSkin())) + (entry->GetIsWorn() ? "! " : " ");
        return skins;
    };
    Skins.Setup({{}, {Default}, Default});
    EXPECT_EQ(worn(), "") << "There is nothing to choose";
    Skins.Setup({{}, {Jungle, Alpha}, Default});
    EXPECT_EQ(worn(), "Default! Alpha Jungle ");
    EXPECT_EQ(ViewFaults(bag), "");

    std::vector<Promise<>> answers;
    Api.Base.Skins.Put = [&](BuildingSkinEnum) { return answers.emplace_back(); };
    bag.SkinEntries()[0].OnEntryPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Your base wears it already.");
    Dialogs.Count = 0;
    for (int tap = 0; tap < 2; ++tap) bag.SkinEntries()[1].OnEntryPressed();
    EXPECT_EQ(Dialogs.Count, 1);
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(worn(), "Default Alpha! Jungle ");
    bag.SkinEntries()[2].OnEntryPressed();
    EXPECT_EQ(answers.size(), 1u) << "The first one is still on its way";
    answers[0].Reject(Error("refused"));
    EXPECT_EQ(worn(), "Default Alpha Jungle! ");
    answers[1].Resolve();
    EXPECT_EQ(worn(), "Default Alpha Jungle! ");
}

TEST_F(InventoryTest, TheFirstSpellIsExplainedOnceItHasLeftItsChest) {
    Alerts.Active = {AlertTypeEnum::FirstSpellMiniTutorial};
    const FirstSpellReceivedListener listener(Inventory, Texts, Alerts, Dialogs, Screens.Navigator, Timers);
    const auto change = [this] { Inventory.OnInventoryItemsChanged.Raise(Inventory.Items); };
    const auto items = std::exchange(Inventory.Items, {{Item::FireWood, 3}, {Item::HealSpell, 0}});
    change();
    EXPECT_EQ(Dialogs.Pages, 0);
    Inventory.Items = items;
    Screens.IsAtStake = true;
    change();
    Timers.Tick();
    EXPECT_EQ(Dialogs.Pages, 0);
    Screens.IsAtStake = false;
    Timers.Tick();
    change(); // while it is on show
    EXPECT_EQ(Dialogs.Pages, 1);
    Dialogs.Closed.Resolve();
    EXPECT_TRUE(Alerts.Active.empty());
    change();
    EXPECT_EQ(Dialogs.Pages, 1);
}

} // namespace
} // namespace Palvo

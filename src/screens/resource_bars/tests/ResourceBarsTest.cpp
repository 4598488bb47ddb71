#include "screens/resource_bars/ResourceBarsViewModel.h"

#include "api/records/player/Player.h"
#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/resource_bars/FullResourceOverlayViewModel.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct ResourceBarsTest : StoreFixture {
    using Kind = ResourceItemTypeEnum;

    GoldValueSignal Gold;
    StoneValueSignal Stone;
    WoodValueSignal Wood;
    RuneValueSignal Runes;
    UpdatedActiveBoostsSignal Boosts;
    ResourcesCollectedSignal Collected;
    PlayerProductionBridge Production{Api, Timers, Boosts, Collected};
    FakePlayerInventory Inventory;
    TickableCountLerpController Counts{Time};
    FakeTutorial Tutorial;
    PlainResourceProvider Shown{Gold, Wood, Stone};
    FakeRequestInfo Manifest;
    FakeDialogService Dialogs;
    FakeTextProvider Texts;
    ErrorNotices Notices{Texts, Dialogs};
    Owned<ResourceBarsPopupSubViewModel> Popups = MakeOwned<ResourceBarsPopupSubViewModel>(Production);
    Owned<ResourceBarsViewModel> Bars = MakeOwned<ResourceBarsViewModel>(ResourceBarsViewModel::Needs{
        *Popups, Inventory, Counts, Tutorial, Shown, Manifest, Notices, Gold, Stone, Wood, Runes});

    void Count(float seconds) {
        Pass(seconds);
        Counts.Tick();
    }
};

TEST_F(ResourceBarsTest, CountToWhatThePlayerHas) {
    Stone.Fire({Kind::Stone, 100, 0});
    Runes.Fire({Kind::Rune, 4, 0});
    EXPECT_EQ(Bars->GetStoneCapacity(), 1000); // the server sent none
    EXPECT_EQ(Bars->GetRunePercent(), 0);
    Count(0.5f);
    EXPECT_EQ(Bars->GetStoneAmount(), 50);
    EXPECT_FLOAT_EQ(Bars->GetStonePercent(), 0.05f);
    EXPECT_EQ(Bars->GetRunePercent(), 1);

    Stone.Fire({Kind::Stone, 20, 40}); // while it still counts
    for (int i = 0; i < 5; ++i) Count(0.25f);
    EXPECT_EQ(Bars->GetStoneAmount(), 20);
    EXPECT_FLOAT_EQ(Bars->GetStonePercent(), 0.5f);

    Gold.Fire({Kind::Gold, 500, 0});
    EXPECT_EQ(Bars->GetGoldAmount(), 500);
    EXPECT_FLOAT_EQ(Bars->GetGoldPercent(), 0.25f);
}

TEST_F(ResourceBarsTest, OpenOnePopupAtATime) {
    const auto open = [this] {
        return std::string(Popups->GetIsGoldPopupActive() ? "gold" : "") +
               (Popups->GetIsWoodPopupActive() ? "wood" : "") +
               (Popups->GetIsStonePopupActive() ? "stone" : "");
    };
    Bars->OnGoldBarClicked();
    EXPECT_EQ(open(), "gold");
    Bars->OnWoodBarClicked();
    EXPECT_EQ(open(), "wood");
    Bars->OnWoodBarClicked();
    EXPECT_EQ(open(), "");

    PlayerProduction production;
    production.WoodProductionRate = 70;
    Production.Setup(production);
    Production.OnResourceProductionChanged.Raise();
    EXPECT_EQ(Popups->GetWoodProductionPerHour(), 70);
}

TEST_F(ResourceBarsTest, TheRuneShopOpensAfterTheTutorial) {
    int visits = 0;
    Bars->OnRuneIconPressedAction.Subscribe(nullptr, [&] { ++visits; });
    Bars->OnRuneIconClicked();
    EXPECT_EQ(visits, 1);

    Tutorial.IsRunning = true;
    Tutorial.OnTutorialCurrentStageChanged.Raise();
    Bars->OnRuneIconClicked();
    EXPECT_EQ(Dialogs.LastMessage, "The rune shop is currently disabled");
    Tutorial.IsRunning = false;
    Tutorial.OnTutorialFinished.Raise();
    Bars->OnRuneIconClicked();
    EXPECT_EQ(visits, 2);

    Manifest.Manifest->InAppPurchasesDisabled = true;
    Tutorial.OnTutorialFinished.Raise();
    Bars->OnRuneIconClicked();
    EXPECT_EQ(visits, 2);
}

TEST_F(ResourceBarsTest, AFullStoreNamesTheBuildingToUpgrade) {
    const Owned<FullResourceOverlayViewModel> overlay = MakeOwned<FullResourceOverlayViewModel>(Texts);
    overlay->SetLootType(ItemTypeEnum::Wood);
    EXPECT_EQ(overlay->GetUpgradeBuildingText(), "Upgrade lumber yard to collect more wood.");
    overlay->SetLootType(ItemTypeEnum::Rune);
    EXPECT_EQ(overlay->GetUpgradeBuildingText(), "Unknown ItemType: Rune");
    EXPECT_EQ(ViewFaults(*overlay), "");
}

} // namespace
} // namespace Palvo

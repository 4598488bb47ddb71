#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"

namespace Palvo {
namespace {

using Tab = ParcelBuildingListEntryEnum;

struct BuildMenuTest : ScreensFixture {
    BuildMenuViewModel& Menu = Services.Resolve<BuildMenuViewModel>();

    BuildMenuTest() {
        Offer(Type::CenterTower, Tab::Base, 10, {1, 1});
        Offer(Type::Turret, Tab::Defense, 300, {1, 2});
        Offer(Type::Wall, Tab::Defense, 20, {10, 20});
        Offer(Type::Mortar, Tab::Defense, 50, {0, 0, 0, 1, 2});
        Offer(Type::SentryPost, Tab::Defense, 5, {0, 1});
        Offer(Type::House, Tab::Base, 40, {2, 3});
        Stand(Make(Type::SentryPost, "sentry", {1, 1}));
        Own({Wood(100)});
        auto known = Services.Resolve<IBuildingTypeProvider>().BuildingTypes();
        ServerBase.ParcelBuildingTypeEntries = known;
        Load();
        Services.Resolve<IBuildingTypeProvider>().SetBuildingTypes(known);
        EXPECT_TRUE(Menu.SetupPossibleEntries().IsResolved());
    }
    BuildListEntryViewModel& Entry(Type type) {
        for (const auto& entry : Menu.PossibleEntries())
            if (entry->BuildingType().ParcelBuildingType == type) return *entry;
        throw Error("There is no " + ToString(type));
    }
    std::string Listed() {
        std::string listed;
        for (ViewModel* row : Menu.GetListEntries()->Rows()) {
            const auto& entry = dynamic_cast<BuildListEntryViewModel&>(*row);
            listed += ToString(entry.BuildingType().ParcelBuildingType) + " ";
        }
        return listed;
    }
    std::string Buy(Type type) {
        States.clear();
        Editing.Asked.clear();
        StateSignal().SetCurrentState(BaseViewState::BuildMenu);
        Entry(type).OnPurchaseButtonPressed();
        return Editing.Asked + States;
    }
};

TEST_F(BuildMenuTest, ListsFirstWhatCanBeBuilt) {
    Menu.UpdateTab();
    EXPECT_EQ(Listed(), "Wall Turret SentryPost Mortar ");
    Menu.BaseTabPressed();
    EXPECT_EQ(Listed(), "House ");
    EXPECT_EQ(ViewFaults(Menu), "");
    // On another player's base it stays as it is.
    Name("theirs", false);
    Base().InitializeBase();
    EXPECT_EQ(Menu.SetupPossibleEntries().CurrentProgress(), 1);
    EXPECT_EQ(Menu.PossibleEntries().size(), 5u);
}

TEST_F(BuildMenuTest, TellsWhyAKindIsLocked) {
    const std::pair<Type, const char*> reasons[] = {{Type::Mortar, "GREAT HALL LEVEL 4 REQUIRED"},
                                                    {Type::SentryPost, "MAX BUILDINGS BUILT"}};
    for (const auto& [type, reason] : reasons) {
        EXPECT_FALSE(Entry(type).GetUnlocked());
        EXPECT_EQ(Entry(type).GetLevelUpText().toStdString(), reason);
    }
    EXPECT_EQ(Entry(Type::SentryPost).GetLimitText(), "1/1");
    Entry(Type::Wall).SetLockedByTutorial(true); // there is no tutorial
    EXPECT_TRUE(Entry(Type::Wall).GetUnlocked());
    EXPECT_EQ(Entry(Type::Wall).GetBuildTime(), "1h 30m");

    SetGreatHall(4);
    EXPECT_TRUE(Entry(Type::Mortar).GetUnlocked());
}

TEST_F(BuildMenuTest, PlacesWhatThePlayerCanPay) {
    EXPECT_EQ(Buy(Type::Wall), "Wall EditingBase ");
    EXPECT_EQ(Buy(Type::Turret), "");
    EXPECT_EQ(Dialogs.LastMessage, "Not enough resources to purchase!");

    Editing.Placed = {};
    EXPECT_EQ(Buy(Type::House), "House ");
    EXPECT_EQ(Buy(Type::House), ""); // the first is not done yet
    Editing.Placed.Reject(Error("There is no room"));
    Editing.Placed = Promise<>::Resolved();
    EXPECT_EQ(Buy(Type::House), "House EditingBase ");
    StateSignal().SetCurrentState(BaseViewState::PlayerBaseView);
    Entry(Type::House).OnPurchaseButtonPressed();
    EXPECT_EQ(Editing.Asked, "House ");
}

TEST_F(BuildMenuTest, AsksForABuilderFirst) {
    const Building house = Make(Type::House, "house", {5, 5});
    house->BuildingAvailableAt = In(600);
    Base().UpdateBuildingInfo(*Updated(house));
    EXPECT_EQ(Buy(Type::Wall), "");
    Dialogs.Chosen.Resolve(DialogActionType::Cancel);
    Dialogs.Chosen = {};
    EXPECT_EQ(Buy(Type::Wall), "");
    Dialogs.Chosen.Resolve(DialogActionType::Custom);
    Dialogs.Buttons.at(1)->PressButton();
    EXPECT_EQ(Editing.Asked + States, "later:Wall ApplySpeedUpTimer ");
}

TEST_F(BuildMenuTest, CountsWhatWasPlaced) {
    const Kind house = Services.Resolve<IBuildingTypeProvider>().BuildingTypes().back();
    house->CurrentBuildingCount = 3;
    Services.Resolve<UpdateBuildMenuEntrySignal>().Fire(Type::House);
    EXPECT_EQ(Entry(Type::House).GetLimitText(), "3/3");
    EXPECT_FALSE(Entry(Type::House).GetPurchasable());
}

// Each further hut costs more, and the menu says so.
TEST_F(BuildMenuTest, ShowsThePriceOfTheNextBuildersHut) {
    const Kind hut = Offer(Type::BuilderHut, Tab::Base, 0, {5, 5});
    hut->SampleBuilding->BuildCost.Add(3, {{ResourceItemTypeEnum::Rune, 250}});
    HireBuilders(2);
    Menu.SetupPossibleEntries();
    EXPECT_EQ(Entry(Type::BuilderHut).GetPrices().value(0).toMap()["amount"], 250);
    EXPECT_FALSE(Entry(Type::BuilderHut).GetPurchasable());
}

TEST_F(BuildMenuTest, PointsAtATabUntilItIsOpen) {
    AlertIconViewModel& icon = Menu.TabAlertIcon(BuildMenuTab::Base);
    Menu.SetTabAlertIconActive(BuildMenuTab::Base, true);
    EXPECT_TRUE(icon.GetIsActive());
    Menu.BaseTabPressed();
    EXPECT_FALSE(icon.GetIsActive());
    Menu.DefenseTabPressed();
    EXPECT_TRUE(icon.GetIsActive() && icon.GetShowArrow());
}

} // namespace
} // namespace Palvo

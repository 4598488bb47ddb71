/*
 * Checks how builders are counted, which huts sleep, and what the player is offered when all
 * builders are busy. The first two tests use the bound service, whose number of builders depends
 * on the builder pass; the last creates one that counts huts. The fixture puts the same buildings
 * in the base and in the scene, and tests then change end times, let time pass and play the
 * player's taps through the fake dialogs.
 */
#include "api/records/shop/Shop.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "modules/base/data/construction/BuilderHutConstructionService.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/shop/ISubscriptionProvider.h"

namespace Palvo {
namespace {

using Result = NotEnoughBuildersPopupResult;

struct ConstructionTest : BaseFixture {
    Building Hut = Make(Type::BuilderHut, "hut", {9, 1}), SecondHut = Make(Type::BuilderHut, "hut2", {3, 5});
    Building House = Make(Type::House, "house", {1, 1}), Wall = Make(Type::Wall, "wall", {6, 6}, 1);
    std::string Screens;

    ConstructionTest() {
        // Stand puts the building into the base that Load() brings, and AddBuilding gives it a
        // controller in the scene. Both are needed, since a hut's sleep shows only on its
        // controller.
        for (const Building& building : {Hut, SecondHut, House, Wall}) {
            Stand(building);
            Viewer.AddBuilding(building);
        }
        Services.Resolve<BaseViewStateSignal>().Subscribe(
            nullptr, [this](BaseViewState state) { Screens += ToString(state) + " "; });
    }
    IConstructionService& Builders() { return Services.Resolve<IConstructionService>(); }
    // Stores the subscriptions and then raises the signal for the pass. An empty list is an answer
    // too: it means one builder, the pass means two, and before the first call there are none.
    void SetPass(bool hasPass) {
        std::vector<Ref<SubscriptionItem>> items;
        if (hasPass) items.push_back(std::make_shared<SubscriptionItem>());
        if (hasPass) items[0]->SubscriptionType = SubscriptionTypeEnum::BuilderPass;
        auto& subscriptions = Services.Resolve<ISubscriptionProvider>();
        subscriptions.Setup(items);
        subscriptions.OnSubscriptionUpdated.Raise(SubscriptionTypeEnum::BuilderPass);
    }
    // Changes the test's own object first and then reports it to the base, as after an answer from
    // the server. A building counts as under construction until the given seconds have passed.
    void Upgrade(const Building& building, double seconds) {
        building->BuildingLevel = building->BuildingLevel + 1;
        building->BuildingAvailableAt = In(seconds);
        Base().UpdateBuildingInfo(*Updated(building));
    }
    // Which huts sleep, as they stand in the scene.
    std::string Asleep() const {
        std::string asleep;
        for (const auto& controller : Viewer.Controllers)
            if (controller->IsAsleep) asleep += controller->Building->BuildingId + " ";
        return asleep;
    }
};

TEST_F(ConstructionTest, CountsBusyBuildersAndWakesTheirHuts) {
    EXPECT_FALSE(Builders().CanConstruct(Type::House)); // it does not know the builders yet
    SetPass(false);
    Load();
    EXPECT_TRUE(Builders().CanConstruct(Type::House));
    EXPECT_EQ(Asleep(), "hut hut2 ");

    // The single builder is now busy, so nothing more can be built until the pass brings a second
    // one. SecondHut is woken first, though it was added after Hut.
    Upgrade(House, 10);
    EXPECT_FALSE(Builders().CanConstruct(Type::House));
    EXPECT_EQ(Asleep(), "hut "); // the one further west works
    SetPass(true);
    EXPECT_TRUE(Builders().CanConstruct(Type::House));
    Upgrade(Wall, 20);
    EXPECT_EQ(Builders().CurrentConstructionCount(), 2u);
    EXPECT_EQ(Asleep(), "");
    // The house was due after 10 seconds and the wall after 20, so 11 seconds free one builder.
    Pass(11);
    EXPECT_EQ(Builders().CurrentConstructionCount(), 1u);

    // A speed-up replaces the building that is waited for; a refused finish gives it its time back.
    const Building sooner = Copy(Wall);
    // The wall still had 9 seconds to go. With the copy it has 2, so a wait of 3 must end it; a
    // timer still set for the old time would leave the count at 1.
    sooner->BuildingAvailableAt = In(2);
    Base().UpdateBuildingInfo(*Updated(sooner));
    Pass(3);
    EXPECT_EQ(Builders().CurrentConstructionCount(), 0u);
    // The base holds this object now, so its time is changed in place and no update is sent. With
    // one builder left and the wall busy again, nothing can be built.
    sooner->BuildingAvailableAt = In(5);
    SetPass(false);
    EXPECT_FALSE(Builders().CanConstruct(Type::House));
}

TEST_F(ConstructionTest, OffersWhatHelpsWhenAllAreBusy) {
    const auto ask = [this] { return Builders().NotEnoughBuildersPopup(Type::House, true); };
    // No pass has been reported yet, so the number of builders is still zero, and the message
    // speaks of a missing hut instead of busy builders.
    Load();
    EXPECT_EQ(ask().Value(), Result::Canceled);
    EXPECT_EQ(Dialogs.LastMessage, "You must first build a builder hut!");
    SetPass(false);
    Dialogs.Count = 0;
    EXPECT_EQ(ask().Value(), Result::Canceled); // somebody is free
    EXPECT_EQ(Dialogs.Count, 0);

    // No update is sent for this change, so the question itself has to notice that the only
    // builder is busy.
    House->BuildingAvailableAt = In(10);
    // Each case presses one button of the same sheet. The first shows the pass, although its
    // outcome is named after the build menu; the second leads to the speed-ups of the busy
    // building; the third closes the sheet.
    const struct {
        int Button;
        Result Outcome;
        const char* Screens;
    } cases[] = {{0, Result::BuilderHutBuildMenu, "BuilderPassInfo "},
                 {1, Result::SentToSpeedUpMenu, "ApplySpeedUpTimer "},
                 {2, Result::Canceled, ""}};
    for (const auto& each : cases) {
        Screens.clear();
        // Each round needs a fresh promise, because the one before is already resolved and would
        // answer the sheet at once.
        Dialogs.Chosen = {};
        const Promise<Result> answer = ask();
        EXPECT_TRUE(answer.IsPending());
        // A tap has two halves, and the test plays both: the sheet resolves with the button's
        // type, then the button's own action runs.
        Dialogs.Chosen.Resolve(Dialogs.Buttons.at(size_t(each.Button))->ActionType());
        Dialogs.Buttons[size_t(each.Button)]->PressButton();
        EXPECT_EQ(answer.Value(), each.Outcome);
        EXPECT_EQ(Screens, each.Screens);
    }
    // While the player thinks, the house is finished.
    Dialogs.Chosen = {};
    const Promise<Result> late = ask();
    // The house had 10 seconds left when the sheet opened. After 11 there is nothing to speed up,
    // so the press has to end in a cancel and an explanation.
    Pass(11);
    Dialogs.Buttons[1]->PressButton();
    EXPECT_EQ(late.Value(), Result::Canceled);
    EXPECT_EQ(Dialogs.LastMessage, "You no longer need to speed up a building!");

    // With the pass there is nobody else to hire.
    House->BuildingAvailableAt = Wall->BuildingAvailableAt = In(10);
    SetPass(true);
    Dialogs.Count = 0;
    EXPECT_EQ(ask().Value(), Result::SentToSpeedUpMenu);
    EXPECT_EQ(Dialogs.Count, 0);
}

TEST_F(ConstructionTest, CanCountHutsInstead) {
    struct : IBuildMenu {
        Promise<> SetupPossibleEntries() override { return Promise<>::Resolved(); }
        int Presses = 0;
        void BaseTabPressed() override { ++Presses; }
        void DefenseTabPressed() override {}
        void ResourceTabPressed() override {}
    } menu;
    Services.Bind<IBuildMenu>().ToInstance(menu);
    Services.BindSelf<MapEntryIntentSignal>();
    const auto entry = std::make_shared<ParcelBuildingTypeEntry>();
    entry->ParcelBuildingType = Type::BuilderHut;
    // A hall of level 4 allows three huts and two are standing, so there is still room to offer
    // another.
    entry->MaxBuildingCount = {{4, 3}};
    Services.Resolve<IBuildingTypeProvider>().SetBuildingTypes({entry});
    GreatHallInfo hall;
    hall.GreatHallLevel = 4;
    Services.Resolve<IGreatHallProvider>().Setup(hall);
    // Created directly, because the service bound to the interface counts by the pass.
    const auto huts = Services.Create<BuilderHutConstructionService>();
    IConstructionService& builders = *huts;
    EXPECT_TRUE(builders.CanConstruct(Type::BuilderHut)); // the first hut needs no builder
    EXPECT_FALSE(builders.CanConstruct(Type::House));
    Load();
    Pass(1);
    EXPECT_EQ(builders.MaxConstructionCount(), 2u);

    // Two huts make two builders, and both are busy now. The house ends first, after 600 seconds
    // against 900 for the wall.
    House->BuildingAvailableAt = In(600);
    Wall->BuildingAvailableAt = In(900);
    // For a house, the first button leads to the build menu, where the third hut could be placed.
    // The counted press shows that its base tab was opened.
    Promise<Result> answer = builders.NotEnoughBuildersPopup(Type::House, true);
    Dialogs.Buttons.at(0)->PressButton();
    EXPECT_EQ(answer.Value(), Result::BuilderHutBuildMenu);
    EXPECT_EQ(menu.Presses, 1);

    // A new hut would need a builder as well, so runes must help.
    Inventory inventory;
    inventory.Resources = {{ResourceItemTypeEnum::Rune, 1000, 1000}};
    Services.Resolve<IPlayerInventory>().Setup(inventory);
    const Building finished = Copy(House);
    // Completing any building is answered with this copy of the house. The lambda refers to the
    // local variable, so the call has to happen before the test ends.
    Api.Base.Complete.Put = [&](const std::string&) { return Answered(*Updated(finished)); };
    answer = builders.NotEnoughBuildersPopup(Type::BuilderHut, true);
    EXPECT_THAT(Dialogs.LastMessage,
                testing::HasSubstr("Only <color=yellow>2</color> buildings may be built"));
    // This dialog asks yes or no, and its promise is separate from the one behind the action
    // sheets.
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(answer.Value(), Result::CompletedBuildingWithRunes);
}

} // namespace
} // namespace Palvo

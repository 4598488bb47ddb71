#include "modules/base/editing/tests/EditingFixture.h"

#include "modules/base/editing/IParcelBuildingPlacementFinder.h"
#include "modules/base/editing/WallRow.h"
#include "modules/base/editing/handles/EditArrowController.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/panel/EditBuildingButtonsViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"

namespace Palvo {
namespace {

using EditingTest = EditingFixture;
using State = BaseViewState;

TEST_F(EditingTest, ABuildingMovesUnderTheFingerAndIsSentWhenTheSelectionEnds) {
    Stand(Type::House, {4, 4});
    Open();
    Tap({4, 4});
    ASSERT_TRUE(Editing().IsEditingBuilding());
    EXPECT_EQ(States.back(), State::EditingBase);
    EXPECT_TRUE(Services.Resolve<EditArrowController>().AreShowing());
    Drag({4, 4}, {14, 9});
    EXPECT_TRUE(Has({14, 9}, Type::House));
    EXPECT_EQ(Sent(0), "nothing");

    Tap({25, 25});
    EXPECT_EQ(States.back(), State::PlayerBaseView);
    EXPECT_EQ(Sent(0), "move 14,9 from 4,4");
    EXPECT_FALSE(Services.Resolve<EditArrowController>().AreShowing());
    Accept(0);
    EXPECT_TRUE(Has({14, 9}, Type::House));

    // A tap on the selected building lets it go; nothing has changed, so nothing is sent.
    Tap({14, 9});
    Tap({14, 9});
    EXPECT_FALSE(Editing().IsEditingBuilding());
    EXPECT_EQ(Sent(1), "nothing");
}

TEST_F(EditingTest, ASecondFingerLetsGoOfTheBuilding) {
    Stand(Type::House, {4, 4});
    Open();
    Tap({4, 4});
    Touch({4, 4}, TouchPhase::Began);
    EXPECT_FALSE(Lens().CanMove);
    Input.Fingers.push_back(Input.Fingers[0]);
    Frame();
    EXPECT_TRUE(Lens().CanMove);
    Touch({9, 9}, TouchPhase::Moved);
    EXPECT_TRUE(Has({4, 4}, Type::House));
}

TEST_F(EditingTest, WhatCannotStandWhereItWasLeftGoesBack) {
    Stand(Type::House, {4, 4});
    Stand(Type::Barrack, {12, 4});
    Stand(Type::Turret, {20, 20})->ActiveAt.reset();
    Open();
    Move({4, 4}, {11, 4}); // in the way of the barracks
    EXPECT_TRUE(Has({4, 4}, Type::House));
    Tap({4, 4});
    Drag({4, 4}, {31, 4}); // half beside the ground
    EXPECT_TRUE(Has({4, 4}, Type::House));
    Editing().EndEditing();
    Move({20, 20}, {25, 20}); // it sleeps
    EXPECT_TRUE(Has({20, 20}, Type::Turret));
    EXPECT_EQ(Sent(0), "nothing");

    Move({4, 4}, {8, 8});
    Refuse(0);
    EXPECT_TRUE(Has({4, 4}, Type::House));
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");
}

TEST_F(EditingTest, CrossingMovesLoseNothing) {
    Stand(Type::House, {4, 4});
    Stand(Type::Barrack, {20, 4});
    Open();
    Move({4, 4}, {10, 10});
    Move({10, 10}, {4, 20}); // moved on before the first answer
    Move({20, 4}, {10, 10}); // where the house still waits for its answer
    EXPECT_EQ(Sent(1), "move 4,20 from 10,10");
    EXPECT_EQ(Sent(2), "move 10,10 from 20,4");
    Accept(0);
    EXPECT_TRUE(Has({4, 20}, Type::House));
    Refuse(2);
    EXPECT_TRUE(Has({20, 4}, Type::Barrack));
}

TEST_F(EditingTest, TurnsByQuarters) {
    const Building house = Stand(Type::House, {4, 4});
    Open();
    Tap({4, 4});
    const std::pair<int32_t, int32_t> turns[] = {{0, 90}, {45, 90}, {90, 180}, {270, 0}, {300, 0}};
    for (const auto& [before, after] : turns) {
        house->Rotation = before;
        Editing().RotateBuilding();
        EXPECT_EQ(house->Rotation, after) << before;
    }
    Editing().EndEditing();
    EXPECT_EQ(Sent(0), "move 4,4 from 4,4");
}

TEST_F(EditingTest, WallsAreMovedInRows) {
    for (const GridPosition cell : {GridPosition(3, 5), {4, 5}, {5, 5}, {6, 5}, {4, 6}, {4, 7}})
        Stand(Type::Wall, cell, 1);
    Open();
    const auto pressSelectRow = [this] {
        Services.Resolve<EditBuildingViewModel>().OnFunButtonPressed();
        std::string row;
        for (IBaseBuildingController* wall : Services.Resolve<WallRow>().Walls())
            row += GridPosition(wall->ParcelBuilding()->GridPos()).ToString() + ' ';
        return row;
    };
    Tap({4, 5});
    EXPECT_EQ(pressSelectRow(), "6,5 5,5 4,5 3,5 ");
    EXPECT_EQ(pressSelectRow(), "4,7 4,6 4,5 ");
    Editing().EndEditing();
    Editing().EditPreviousBuilding();
    EXPECT_EQ(Services.Resolve<WallRow>().Walls().size(), 3u);
    EXPECT_EQ(pressSelectRow(), "6,5 5,5 4,5 3,5 ");
    Drag({5, 5}, {6, 20});
    EXPECT_TRUE(Has({7, 20}, Type::Wall));
    EXPECT_EQ(pressSelectRow(), "7,20 6,20 5,20 4,20 "); // it is sent, and selected again
    EXPECT_EQ(Sent(0), "move 7,20 6,20 5,20 4,20 from 6,5 to 3,5");
    Drag({5, 20}, {4, 7}); // onto another wall
    Editing().EndEditing();
    EXPECT_TRUE(Has({7, 20}, Type::Wall));
    EXPECT_EQ(Sent(1), "nothing");
    Refuse(0);
    for (const GridPosition cell : {GridPosition(3, 5), {4, 5}, {5, 5}, {6, 5}})
        EXPECT_TRUE(Has(cell, Type::Wall)) << cell.ToString();
}

TEST_F(EditingTest, ANewBuildingIsBuiltOnceItIsConfirmed) {
    Stand(Type::Turret, {20, 20});
    Open();
    const auto& house = Entry(Type::House);
    auto& buttons = Services.Resolve<EditCancelConfirmViewModel>();
    const auto place = [&](GridPosition cell) {
        const Promise<> placed = Editing().EditNewBuilding(house, cell);
        WaitFor([&] { return !placed.IsPending(); });
        EXPECT_TRUE(buttons.GetIsShowing());
    };
    place({10, 10});
    Drag({10, 10}, {20, 20}); // onto the turret
    EXPECT_FALSE(buttons.GetCanClickConfirm());
    EXPECT_EQ(house->CurrentBuildingCount, 1);
    buttons.OnCancelButtonPressed();
    EXPECT_FALSE(Has({10, 10}, Type::House));
    EXPECT_EQ(house->CurrentBuildingCount, 0);
    EXPECT_EQ(States.back(), State::BuildMenu);

    place({10, 10});
    EXPECT_TRUE(buttons.GetCanClickConfirm());
    Drag({10, 10}, {14, 10});
    buttons.OnConfirmButtonPressed();
    EXPECT_EQ(States.back(), State::PlayerBaseView);
    EXPECT_EQ(Sent(0), "build 14,10 House");
    EXPECT_TRUE(At({14, 10}).ParcelBuilding()->IsConstructingFirstLevel());
    Move({14, 10}, {4, 10}); // before the server knows it
    EXPECT_EQ(Sent(1), "move 4,10 from 14,10");
    Accept(0);
    Accept(1);
    EXPECT_TRUE(Has({4, 10}, Type::House));

    place({25, 25});
    buttons.OnConfirmButtonPressed();
    place({10, 10}); // the check mark is this one's now
    EXPECT_TRUE(buttons.GetCanClickConfirm());
    Drag({10, 10}, {20, 20});
    Refuse(2);
    EXPECT_FALSE(buttons.GetCanClickConfirm());
    buttons.OnCancelButtonPressed();
    EXPECT_FALSE(Has({25, 25}, Type::House));
    EXPECT_EQ(house->CurrentBuildingCount, 1);
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");
}

TEST_F(EditingTest, WhatWasBuiltAfterAllLeavesTheNextOneAlone) {
    Stand(Type::Turret, {20, 20});
    Open();
    const Promise<> placed = Editing().EditNewBuilding(Entry(Type::House), {10, 10});
    WaitFor([&] { return !placed.IsPending(); });
    Provider.OnBuildingChanged.Raise(Stand(Type::House, {4, 4}));
    Services.Resolve<EditCancelConfirmViewModel>().OnCancelButtonPressed();
    EXPECT_TRUE(Has({4, 4}, Type::House));
    EXPECT_FALSE(Has({10, 10}, Type::House));
}

TEST_F(EditingTest, AnAnswerLeavesTheButtonsThatATutorialShows) {
    Open();
    const Promise<> placed = Editing().EditNewBuilding(Entry(Type::Barrack), {10, 10});
    WaitFor([&] { return !placed.IsPending(); });
    Services.Resolve<EditCancelConfirmViewModel>().OnConfirmButtonPressed();
    Editing().EditBuilding({10, 10}, true);
    Editing().SetButtons({.RuneComplete = true});
    Accept(0);
    const auto& panel = Services.Resolve<EditBuildingViewModel>();
    const auto& buttons =
        static_cast<const EditBuildingButtonsViewModel&>(*panel.GetEditBuildingButtons().at(0));
    EXPECT_TRUE(buttons.GetSpeedUpButtonActive());
    EXPECT_FALSE(buttons.GetInfoButtonActive());
    EXPECT_EQ(panel.GetUpgradeCompleteAt(), At({10, 10}).ParcelBuilding()->BuildingAvailableAt);
}

TEST_F(EditingTest, ANewerPlacementReplacesTheOneThatStillSearches) {
    Open();
    const Promise<> older = Editing().EditNewBuilding(Entry(Type::House), {10, 10});
    const Promise<> newer = Editing().EditNewBuilding(Entry(Type::Turret), {20, 20});
    WaitFor([&] { return !older.IsPending() && !newer.IsPending(); });
    EXPECT_TRUE(older.IsRejected());
    EXPECT_TRUE(newer.IsResolved());
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 1u);
    EXPECT_EQ(Dialogs.Count, 0);
}

TEST_F(EditingTest, WhoeverGoesOnMeanwhileGetsNoNewBuilding) {
    Stand(Type::Turret, {20, 20});
    Open();
    const Promise<> placed = Editing().EditNewBuilding(Entry(Type::House), {10, 10});
    Services.Resolve<BaseViewStateSignal>().Fire(State::UserProfile);
    Services.Resolve<BaseViewStateSignal>().Fire(State::PlayerBaseView);
    Tap({20, 20}); // at once
    EXPECT_EQ(States.back(), State::EditingBase);
    WaitFor([&] { return !placed.IsPending(); });
    EXPECT_TRUE(placed.IsRejected());
    EXPECT_EQ(Viewer->BaseBuildingControllers().size(), 1u);
    EXPECT_EQ(Editing().GetEditingBuilding(), &At({20, 20}));
}

TEST_F(EditingTest, FindsRoomNearTheWantedCell) {
    Stand(Type::CenterTower, {9, 9}, 3);
    for (const GridPosition cell : {GridPosition(20, 20), {20, 21}, {30, 0}}) Stand(Type::Wall, cell, 1);
    Open();
    auto& finder = Services.Resolve<IParcelBuildingPlacementFinder>();
    const auto find = [&](bool isWall, int32_t size, GridPosition wanted) {
        const auto found =
            isWall ? finder.GetWallPosition(size, wanted) : finder.GetBuildingPosition(size, wanted);
        WaitFor([&] { return !found.IsPending(); });
        return found.IsResolved() ? found.Value().ToString() : Complaint(found);
    };
    EXPECT_EQ(find(false, 3, {15, 15}), "15,15");
    EXPECT_EQ(find(false, 3, {9, 9}), "6,9"); // the first of four that are as near
    EXPECT_EQ(find(false, 2, {40, 40}), "30,30");
    EXPECT_EQ(find(false, 33, {5, 5}), "No space left!");
    EXPECT_EQ(find(true, 1, {20, 20}), "20,19"); // the line goes on
    EXPECT_EQ(find(true, 1, {30, 0}), "31,0");
}

} // namespace
} // namespace Palvo

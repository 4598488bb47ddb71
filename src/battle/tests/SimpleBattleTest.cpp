/*
 * Checks the course of a whole battle: its clock, its end, surrender, stars, loot and spells, and
 * what BattleFactory makes of the input. Most tests start from MakeIdleAttack, whose troop neither
 * dies nor disturbs the base, and change one thing. They then advance by counted steps and look at
 * the state just before and just after the step that matters. Damage is often dealt directly to
 * the buildings, and the next step draws the consequences.
 */
#include "battle/tests/TestInput.h"

#include <gtest/gtest.h>

namespace Palvo::Battle {
namespace {

using Kind = ParcelBuildingTypeEnum;

// A troop that stands where it is placed, and lives.
TestInput MakeIdleAttack() {
    TestInput input;
    input.AddBuilding(Kind::CenterTower, {10, 10}, 1000, 4);
    input.Stats(TroopTypeEnum::Golem).Hp = 1000000;
    input.Deploy(TroopTypeEnum::Golem, 0, {0, 0});
    return input;
}

TEST(SimpleBattle, AdvancesInWholeStepsOfFixedLength) {
    // A step needs a sixtieth of a second. 0.01 is too little and is kept; with the second 0.01
    // there is enough for one step, not two.
    const auto battle = MakeIdleAttack().Create();
    EXPECT_EQ(battle->Tick(0.01f), BattleState::None);
    EXPECT_EQ(battle->CurBattleTime(), 0);
    EXPECT_EQ(battle->Tick(0.01f), BattleState::InProgress);
    EXPECT_EQ(battle->CurBattleTime(), 0.0166667f);

    const auto other = MakeIdleAttack().Create();
    other->Tick(1);
    EXPECT_EQ(other->CurBattleTime(), 1.0000024f);
    // Together with the sixty steps of the first second this makes 7199, the last step before the
    // limit.
    TickSteps(*other, 7139);
    EXPECT_EQ(other->BattleState(), BattleState::InProgress);
    TickSteps(*other, 1);
    EXPECT_EQ(other->BattleState(), BattleState::Finished) << "at the time limit, in step 7200";
    // The time is summed in floats, and the rounding adds up: 7200 times 0.0166667 would be
    // 120.00024. A replay has to drift in the same way, so the number is compared exactly.
    EXPECT_EQ(other->CurBattleTime(), 120.01116f);
    EXPECT_EQ(other->BattleOutcome(), BattleOutcome::Defeat);
}

TEST(SimpleBattle, EndsWhenAllTroopsAreDead) {
    TestInput input = MakeIdleAttack();
    input.Stats(TroopTypeEnum::Axeman).Hp = 0;
    // The first troop has no health either, so only the one still to come keeps the battle from
    // ending.
    input.UnitsAddedDuringBattle[0].TroopType = TroopTypeEnum::Axeman;
    input.Deploy(TroopTypeEnum::Axeman, 0.05f, {0, 4});
    const auto battle = input.Create();
    TickSteps(*battle, 3);
    EXPECT_EQ(battle->BattleState(), BattleState::InProgress);
    TickSteps(*battle, 1);
    // Those without health stay in the list.
    EXPECT_EQ(battle->AttackingUnits().size(), 2u);
    TickSteps(*battle, 1);
    EXPECT_EQ(battle->BattleState(), BattleState::Finished);
}

TEST(SimpleBattle, SurrendersWithoutFightingOn) {
    TestInput input = MakeIdleAttack();
    input.TimeToSurrender = 0.5f;
    // Due in the same step as the surrender, the 30th: it still enters, but the battle is over at
    // once.
    input.Deploy(TroopTypeEnum::Golem, 0.5f, {0, 4});
    const auto battle = input.Create();
    int added = 0;
    Scope scope;
    battle->OnAttackingUnitAddedEvent.Subscribe(&scope, [&added](IBattleUnit*) {
        ++added;
        // That the count reaches 2 below shows that a handler which throws is neither dropped nor
        // able to stop the battle.
        throw std::runtime_error("The battle does not mind");
    });
    TickSteps(*battle, 29);
    EXPECT_EQ(added, 1);
    EXPECT_FALSE(battle->HasSurrendered());
    TickSteps(*battle, 1);
    EXPECT_EQ(added, 2);
    EXPECT_TRUE(battle->HasSurrendered());
    EXPECT_EQ(battle->BattleState(), BattleState::Finished);
}

TEST(SimpleBattle, GivesStarsAndLootForWhatIsDestroyed) {
    TestInput input = MakeIdleAttack();
    input.AvailableResources = {{ResourceItemTypeEnum::Gold, 1000}, {ResourceItemTypeEnum::Wood, 1000}};
    input.AddBuilding(Kind::Treasury, {20, 10});
    input.AddBuilding(Kind::Treasury, {24, 10});
    // Marks the treasuries as stores of gold. Half of the gold then lies in the hall and a quarter
    // in each of them.
    input.Stats(Kind::Treasury).StorageItems[1] = {{ResourceItemTypeEnum::Gold, 1}};
    input.AddBuilding(Kind::Wall, {28, 10}, 100, 1);
    const auto battle = input.Create();
    std::vector<std::pair<int, BattleOutcome>> stars;
    Scope scope;
    battle->OnStarEarnedEvent.Subscribe(
        &scope, [&stars](int star, BattleOutcome outcome) { stars.emplace_back(star, outcome); });
    const auto plundered = [&battle](ItemTypeEnum type) { return battle->ResourcesPlundered().At(type); };
    IBattleBuilding& hall = *battle->BattleBuildings()[0];

    battle->BattleBuildings()[1]->Damage(100);
    battle->BattleBuildings()[2]->Damage(50);
    hall.Damage(400);
    TickSteps(*battle, 1);
    // 0.4 of 500 from the hall is 200. The treasuries have lost all and half, on average 0.75 of
    // 500, which is 375.
    EXPECT_EQ(plundered(ItemTypeEnum::Gold), 575) << "0.4 of one half, 0.75 of the other";
    EXPECT_EQ(plundered(ItemTypeEnum::Wood), 400) << "which lies in the great hall alone";
    // One of three, as the wall does not count.
    EXPECT_FLOAT_EQ(battle->DestructionPercentage(), 1 / 3.0f);

    hall.Damage(600);
    TickSteps(*battle, 1);
    // All 500 of the hall, and still 375 from the treasuries.
    EXPECT_EQ(plundered(ItemTypeEnum::Gold), 875);
    battle->BattleBuildings()[2]->Damage(50);
    TickSteps(*battle, 1);
    EXPECT_EQ(plundered(ItemTypeEnum::Gold), 1000);
    // Stars are numbered from 0 and come in order, each of them once.
    EXPECT_EQ(stars, (std::vector<std::pair<int, BattleOutcome>>{{0, BattleOutcome::OneStarVictory},
                                                                 {1, BattleOutcome::TwoStarVictory},
                                                                 {2, BattleOutcome::ThreeStarVictory}}));
    // The last star and the end are not in the same step: the battle is finished one step later.
    EXPECT_EQ(battle->BattleState(), BattleState::InProgress);
    TickSteps(*battle, 1);
    EXPECT_EQ(battle->BattleState(), BattleState::Finished) << "with the wall still standing";
}

TEST(SimpleBattle, MakesSpellsWaitLongerEachTime) {
    TestInput input = MakeIdleAttack();
    const SpellLevelStat stat{.BaseCooldown = TimeSpan::FromSeconds(10),
                              .CooldownAdditive = TimeSpan::FromSeconds(5)};
    input.Cast(SpellTypeEnum::RageSpell, 0, {0, 0}, stat);
    const auto battle = input.Create();
    const auto isReady = [&battle] {
        return battle->GetSpellCooldown(SpellTypeEnum::RageSpell).Percentage() >= 1;
    };
    // Takes one step itself, which counts in the sums below.
    const auto cast = [&] {
        const BattleSpellEntry entry{SpellTypeEnum::RageSpell, 0, {0, 0}};
        battle->AddSpellAtTime(BattleFactory::CreateSpell(*battle, entry, input.GetSpellStats()), 0);
        TickSteps(*battle, 1);
    };
    // Ready before the first step, in which the spell of the input is cast.
    EXPECT_TRUE(isReady());
    TickSteps(*battle, 1);
    // The first wait is 10 seconds, or 600 steps after the one with the cast.
    TickSteps(*battle, 599);
    EXPECT_FALSE(isReady());
    TickSteps(*battle, 1);
    EXPECT_TRUE(isReady());
    cast();
    // The second wait is 10 + 5 seconds, or 900 steps. With the step of the next cast these are
    // just used up, yet the spell is not ready.
    TickSteps(*battle, 899);
    cast(); // is lost: this time it takes 901 steps
    EXPECT_FALSE(isReady());
    // Ready one step later, so the lost cast did not start a new wait.
    TickSteps(*battle, 1);
    EXPECT_TRUE(isReady());
}

TEST(BattleFactory, MakesOfEachEntryWhatItFightsAs) {
    TestInput input;
    input.AddBuilding(Kind::House, {3, 9});
    input.AddBuilding(Kind::Wall, {10, 10}, 100, 1);
    // Left out of the battle, while the great hall below takes part although it is not active
    // either. The ids keep counting the entries, so there is no building 2.
    input.AddBuilding(Kind::House, {5, 2}).IsActive = false;
    input.AddBuilding(Kind::CenterTower, {4, 1}, 1000, 4).IsActive = false;
    // More than the 150 that the buff makes of 100, so it is cut down to that.
    input.AddBuilding(Kind::House, {4, 0}).CurrentHealth = 250.0f;
    input.AddDefense(Kind::Turret, {20, 0}, 7).IsBuildingOrUpgrading = true;
    input.Stats(Kind::House).BuildingBattleBuff =
        BattleBuff{.HealthBuff = 1.5, .BuffType = {{BuffTypeEnum::Health, BuffOperatorEnum::Multiplier}}};
    const auto battle = input.Create();

    std::string buildings;
    for (const auto& building : battle->BattleBuildings())
        buildings += *building->BuildingId + ':' + building->GridPosition.ToString() + '+' +
                     std::to_string(building->BuildingSize) + ' ' + std::to_string(int(building->CurHealth)) +
                     ' ' + ToString(building->BuildingType) + '\n';
    // Sorted by x and then y, not in the order of the entries. A parcel is four cells wide and a
    // margin is taken off: a house of two parcels covers 6 of 8 cells and begins at 3 * 4 + 1 =
    // 13, the hall covers 12 of 16 and begins two cells in. Walls fill their parcel, so that a row
    // of them has no gaps.
    EXPECT_EQ(buildings, "0:13,37+6 150 None\n"
                         "4:17,1+6 150 None\n"
                         "3:18,6+12 1000 GreatHall\n"
                         "1:40,40+4 100 Wall\n"
                         "5:81,1+6 100 Defense\n");
    EXPECT_EQ(battle->BattleBuildings()[1]->State, BattleBuildingState::Damaged);
    // The last cell of the wall that begins at (40, 40).
    EXPECT_EQ(battle->TryGetBattleBuilding({43, 43}), battle->BattleBuildings()[3].get());
    EXPECT_EQ(battle->TryGetBattleBuilding({21, 9}), battle->BattleBuildings()[2].get());
    // One cell left of the house at (13, 37), in the margin of its parcel.
    EXPECT_EQ(battle->TryGetBattleBuilding({12, 37}), nullptr);
    // The entries are there but no stats for their types, which is an error and not a building
    // with default values.
    EXPECT_THROW((BattleFactory::CreateBattle({.BattleBuildingEntries = input.BattleBuildingEntries}, {})),
                 std::out_of_range);
}

} // namespace
} // namespace Palvo::Battle

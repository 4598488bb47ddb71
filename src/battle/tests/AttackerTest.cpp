/*
 * Fights whole battles and checks from outside what attacking units do to a base. A test fills a
 * Raid with buildings and troops, tunes the stats of its troop types, lets Create make a battle of
 * it and advances that in fixed steps, sixty to a second. Changes to the input therefore have to
 * come before Create. Buildings are placed in parcels of four cells, troops in cells: a house at
 * {10, 10} begins at cell (41, 41).
 */
#include "battle/tests/TestInput.h"

#include <gtest/gtest.h>

namespace Palvo::Battle {
namespace {

using Kind = ParcelBuildingTypeEnum;
using Troop = TroopTypeEnum;

// An attacker near a base, with a great hall far away that it cares little for.
struct Raid : TestInput {
    Raid() { AddBuilding(Kind::CenterTower, {28, 28}, 100000, 4); }
    // The stats belong to the troop type, not to this one troop, so what a caller changes through
    // the reference holds for others of the type as well.
    TroopUnit& Send(Troop type, Cell cell, float range = 1) {
        Deploy(type, 0, cell);
        TroopUnit& troop = Stats(type);
        troop.Hp = 1000;
        troop.Speed = 6;
        troop.Range = range;
        troop.Damage = 10;
        troop.HitSpeed = 1;
        return troop;
    }
};

// The id of the building that the first unit attacks first.
std::string FirstVictim(const TestInput& input) {
    // A new battle for each call, so that a test can change its input and fight again from the
    // start.
    const auto battle = input.Create();
    for (int step = 0; step < 3600; ++step) {
        battle->Tick(Step);
        // Looked at after each single step, so that the first victim is found before a later step
        // can hurt another building.
        for (const auto& building : battle->BattleBuildings())
            if (building->CurHealth < building->MaxHealth) return *building->BuildingId;
    }
    // No building has this id, so a unit that attacks nothing within the minute fails the
    // comparison.
    return "none";
}

TEST(AttackingUnits, ChooseWhatTheyPrefer) {
    Raid input;                                     // building 0
    input.AddBuilding(Kind::House, {8, 10});        // 1
    input.AddBuilding(Kind::Treasury, {14, 10});    // 2
    input.AddBuilding(Kind::Turret, {20, 10});      // 3
    input.AddBuilding(Kind::Wall, {26, 10}, 90, 1); // 4
    // From x = 20 the house is nearest, at x = 33. The treasury, the turret and the wall follow at
    // 57, 81 and 104, so only a preference leads past the house.
    TroopUnit& ground = input.Send(Troop::Raider, {20, 44});
    const std::pair<PreferredTargetEnum, const char*> victims[] = {{PreferredTargetEnum::Nearest, "1"},
                                                                   {PreferredTargetEnum::Resource, "2"},
                                                                   {PreferredTargetEnum::Defense, "3"},
                                                                   {PreferredTargetEnum::Walls, "4"}};
    for (const auto& [preferred, victim] : victims) {
        ground.PreferredTarget = preferred;
        EXPECT_EQ(FirstVictim(input), victim) << ToString(preferred);
    }
    // Those who fly leave what they prefer for last, and never attack walls.
    ground.AttackType = AttackTypeEnum::Air;
    ground.PreferredTarget = PreferredTargetEnum::Defense;
    // Takes out the house and the treasury. The hall remains number 0, and the flyer has to pass
    // by the turret, which is nearer and which it prefers, to reach it first.
    input.BattleBuildingEntries.erase(input.BattleBuildingEntries.begin() + 1,
                                      input.BattleBuildingEntries.begin() + 3);
    EXPECT_EQ(FirstVictim(input), "0");
}

TEST(AttackingUnits, BreakTheWallsInTheirWay) {
    Raid input;
    input.AddBuilding(Kind::House, {10, 10});
    // A closed ring of 20 walls, with one free parcel between it and the house on each side.
    for (int x = 8; x <= 13; ++x)
        for (int y = 8; y <= 13; ++y)
            if (x == 8 || x == 13 || y == 8 || y == 13) input.AddBuilding(Kind::Wall, {x, y}, 30, 1);
    input.Send(Troop::Axeman, {20, 44});
    const auto battle = input.Create();
    int fallenWalls = 0;
    // Declared after the counter that its handler writes to, so that it is destroyed before it.
    Scope scope;
    battle->OnBuildingDestroyed.Subscribe(&scope, [&](IBattleBuilding* building) {
        if (building->BuildingType == BattleBuildingTargetType::Wall) ++fallenWalls;
    });
    while (battle->DestructionPercentage() == 0 && battle->CurBattleTime() < 60) battle->Tick(Step);
    // The house is one of two buildings that count; the walls do not.
    EXPECT_EQ(battle->DestructionPercentage(), 0.5f);
    // Three hits of 10 bring down a wall of 30, and the one gap is enough to reach the house.
    EXPECT_EQ(fallenWalls, 1);
}

TEST(AttackingUnits, TurnOnSentriesThatHitThem) {
    Raid input;
    input.AddDefense(Kind::SentryPost, {10, 10}, 12);
    // In the twenty seconds below, hits of 70 each second take about 1400 at most, so the post
    // outlives the test.
    input.BattleBuildingStats[Kind::SentryPost].BuildingHp.Set(1, 100000);
    input.Send(Troop::Axeman, {36, 43}).Damage = 70; // the sentries have 61
    const auto battle = input.Create();
    TickSteps(*battle, 1200);
    ASSERT_EQ(battle->DefendingUnits().size(), 2u);
    for (const auto& sentry : battle->DefendingUnits()) EXPECT_EQ(sentry->State, BattleUnitState::Dead);
    // It began with 1000, so a loss shows that it was really hit.
    EXPECT_LT(battle->AttackingUnits()[0]->CurHealth, 1000);
}

TEST(DamageClasses, ActInTheirOwnWays) {
    struct Case {
        DamageClassTypeEnum Type;
        // 50 is five attacks of 10, in the seconds 2 to 10. 180 is 18 times 10, one each half
        // second in the nine seconds after the first attack, so the later attacks do not add burns
        // of their own on top.
        float LostByTarget, LostByNeighbour; // within eleven seconds
    };
    // One attack each two seconds, from the second on; areas reach the neighbour, too.
    const Case cases[] = {{DamageClassTypeEnum::Hit, 50, 0},
                          {DamageClassTypeEnum::AreaOfEffect, 50, 50},
                          {DamageClassTypeEnum::RangedAreaOfEffect, 50, 50},
                          {DamageClassTypeEnum::DamageOverTime, 180, 0},
                          {DamageClassTypeEnum::AreaOfEffectDamageOverTime, 180, 180},
                          {DamageClassTypeEnum::RangedAreaOfEffectDamageOverTime, 180, 180},
                          {DamageClassTypeEnum::FreezeAreaOfEffect, 0, 0}};
    for (const Case& expected : cases) {
        Raid input;
        input.AddBuilding(Kind::House, {10, 10}, 1000);
        // Begins at y = 49, three cells beyond the last row of the target at 46, and so within an
        // area of 6.
        input.AddBuilding(Kind::House, {10, 12}, 1000);
        TroopUnit& troop = input.Send(Troop::Golem, {40, 44});
        troop.HitSpeed = 2;
        troop.DamageClassTypes = {expected.Type};
        troop.AoERange = 6;
        troop.DoTSpeed = 0.5f;
        // Longer than the battle is watched, so no burn runs out before the count.
        troop.DoTLength = 100;
        const auto battle = input.Create();
        TickSteps(*battle, 660);
        // Buildings are listed by their x, then by their y, so the two houses come before the
        // hall, although it was added first.
        const auto lost = [&](size_t i) { return 1000 - battle->BattleBuildings()[i]->CurHealth; };
        EXPECT_EQ(lost(0), expected.LostByTarget) << ToString(expected.Type);
        EXPECT_EQ(lost(1), expected.LostByNeighbour) << ToString(expected.Type);
    }
}

TEST(BattleSummoningTree, ReleasesItsTroopsAfterTwoSeconds) {
    Raid input;
    // The stats are shared by the type, so the summoned troops do not walk away either from the
    // cells on which they appear.
    input.Send(Troop::Golem, {0, 0}).Speed = 0;
    input.SummoningTreesAddedDuringBattle.push_back(
        {0, {3, 4}, {{Troop::Golem, 1}, {Troop::Golem, 1}, {Troop::Golem, 1}}});
    const auto battle = input.Create();
    // Two seconds are 120 steps, and the release follows a few steps later, in step 126 or 127.
    TickSteps(*battle, 125);
    EXPECT_EQ(battle->AttackingUnits().size(), 1u);
    TickSteps(*battle, 2);
    ASSERT_EQ(battle->AttackingUnits().size(), 4u);
    // Drawn with the seed 8993 + 23 * 3 + 4: the cells 0, 11 and 9 of the ring.
    EXPECT_EQ(battle->AttackingUnits()[1]->GridPosition, Cell(2, 3));
    // The ring is the edge of the square from (2, 3) to (5, 6), twelve cells counted by x and then
    // by y: 0 is (2, 3), 9 is (5, 4) and 11 is (5, 6).
    EXPECT_EQ(battle->AttackingUnits()[2]->GridPosition, Cell(5, 6));
    EXPECT_EQ(battle->AttackingUnits()[3]->GridPosition, Cell(5, 4));
}

// What no server should send ends no battle, and hangs none.
TEST(Battle, EnduresImpossibleInput) {
    Raid input;
    input.AddDefense(Kind::SentryPost, {-3, 32}, 300);
    input.AddDefense(Kind::Turret, {32, 40}, 300);
    input.AddBuilding(Kind::House, {200, -200});
    // No time between two hits: a step must not try to fit endlessly many of them in. The same
    // goes for the damage over time below, with its length of 1 and no time between its ticks.
    input.Stats(Troop::SentryUnit).HitSpeed = 0;
    input.Stats(Troop::SentryUnit).Hp = 100;
    input.Stats(Troop::SentryUnit).Speed = 5;
    TroopUnit& troop = input.Send(Troop::Wartlock, {-9, 136});
    troop.DamageClassTypes = {DamageClassTypeEnum::DamageOverTime};
    troop.DoTSpeed = 0;
    troop.DoTLength = 1;
    // The grid runs from -8 to 135 on both axes, so all of these but the last lie outside it, some
    // by one cell and one by far.
    for (const Cell cell : {Cell(136, 136), Cell(-9, -9), Cell(1000000, -1000000), Cell(-8, 120)})
        input.Deploy(Troop::Wartlock, 0, cell);
    const auto battle = input.Create();
    TickSteps(*battle, 7200);
    // The time limit is reached in step 7200 at the latest, whatever the units did.
    EXPECT_EQ(battle->BattleState(), BattleState::Finished);
}

} // namespace
} // namespace Palvo::Battle

/*
 * Checks when defending buildings act and what their shots, sentries, freezes and reserves do.
 * Most tests place one defence at parcel {10, 10} and a target that does not move, so that the
 * numbers of steps and the damage can be worked out exactly. StepsOf advances the battle itself
 * and records the steps in which an event is raised; what a test checks afterwards continues from
 * there. FreezeHelper is tested alone, without a battle.
 */
#include "battle/effects/FreezeHelper.h"
#include "battle/tests/TestInput.h"

#include <gtest/gtest.h>

#include <numeric>

namespace Palvo::Battle {
namespace {

using Kind = ParcelBuildingTypeEnum;

// One attacker that stands still, some cells from the corner (41, 41) of the defence under test.
struct StandingTarget : TestInput {
    explicit StandingTarget(Cell cell, int32_t hp = 1000000) {
        Stats(TroopTypeEnum::Golem).Hp = hp;
        Deploy(TroopTypeEnum::Golem, 0, cell);
    }
};

// The steps, from 1, in which the event of a building or a unit was raised.
std::vector<int> StepsOf(SimpleBattle& battle, BattleEvent<>& event, int steps) {
    // The handler reads the current step through its reference. The result and the step are
    // declared before the scope, so they outlive the subscription.
    std::vector<int> result;
    int step = 0;
    Scope scope;
    event.Subscribe(&scope, [&] { result.push_back(step); });
    for (step = 1; step <= steps; ++step) battle.Tick(Step);
    return result;
}

TEST(SimpleBattleBuilding, SearchesOnceASecondAndShootsAtItsPace) {
    StandingTarget input({50, 41});
    input.AddDefense(Kind::Turret, {10, 10}, 8);
    // Keeps the battle going once the turret has fallen; otherwise its last shot would have no
    // battle left to land in.
    input.AddBuilding(Kind::House, {20, 20});
    input.Stats(Kind::Turret).DefenseDamageValue.Set(1, 30);
    // A shot flies for 12 steps. The one of step 181 has landed by step 200, so three hits are
    // counted below.
    input.Stats(Kind::Turret).DefenseDamageDelay.Set(1, 0.2f);
    const auto battle = input.Create();
    IBattleBuilding& turret = *battle->BattleBuildings()[0];
    EXPECT_EQ(StepsOf(*battle, turret.OnSuccessfulAttack, 200), (std::vector{61, 121, 181}));

    // What flies is lost with a freeze, but not with the building.
    const float health = battle->AttackingUnits()[0]->CurHealth;
    EXPECT_EQ(health, 1000000 - 3 * 30);
    // Step 242: the shot of step 241 is in the air and would land by about step 253.
    TickSteps(*battle, 42); // a shot in step 241
    turret.Freezable()->FreezeFor(0.1f, FreezeType::StandardFreeze);
    // Long enough for the shot to have landed, and longer than the freeze, but too short for a new
    // hit.
    TickSteps(*battle, 60);
    EXPECT_EQ(battle->AttackingUnits()[0]->CurHealth, health);
    while (battle->AttackingUnits()[0]->CurHealth == health) TickSteps(*battle, 1);
    // Shots are 60 steps apart and fly for 12, so 50 steps after a hit the next one is already in
    // the air as the turret falls.
    TickSteps(*battle, 50);
    turret.Damage(1000);
    TickSteps(*battle, 60);
    // One hit that ended the loop, and one that landed after the turret was gone.
    EXPECT_EQ(battle->AttackingUnits()[0]->CurHealth, health - 2 * 30);
}

TEST(SplashDamageBattleBuilding, HitsAllAroundTheTargetThatIsNotTooNear) {
    // The building covers y = 41 to 46. A distance of exactly the inner radius of 6 still counts
    // as too near.
    StandingTarget input({44, 52}); // six cells above the building
    input.Deploy(TroopTypeEnum::Golem, 0, {44, 60});
    // Three cells beside the second unit, just within the splash radius of 3. The first unit is 8
    // cells away from the second and is spared.
    input.Deploy(TroopTypeEnum::Golem, 0, {47, 60});
    input.AddDefense(Kind::Mortar, {10, 10}, 16);
    Battle::BattleBuildingStats& stats = input.Stats(Kind::Mortar);
    stats.DefenseInnerRadius.Set(1, 6);
    stats.DefenseSplashRadius.Set(1, 3);
    stats.DefenseDamageValue.Set(1, 2);
    stats.DefenseDamageFrequency.Set(1, TimeSpan::FromSeconds(5));
    const auto battle = input.Create();
    EXPECT_EQ(StepsOf(*battle, battle->BattleBuildings()[0]->OnSuccessfulAttack, 500),
              (std::vector{180, 480}))
        << "the timer starts at the damage, 2 of 5 seconds";
    std::vector<float> lost;
    for (const auto& unit : battle->AttackingUnits()) lost.push_back(unit->MaxHealth - unit->CurHealth);
    // Two shots of 2 for each of the far units.
    EXPECT_EQ(lost, (std::vector<float>{0, 4, 4}));
}

TEST(SentryBattleBuilding, ReleasesItsWavesOnSchedule) {
    // Each time is the wait for the next wave, and the last one repeats: with 10 and 25 seconds
    // the waves are 602, 1501 and 1501 steps apart. A wait takes one or two steps more than its
    // seconds. Without any times it is 30 seconds.
    const std::pair<std::vector<int>, std::vector<int>> schedules[] = {{{30}, {1, 1802, 3603, 5404}},
                                                                       {{10, 25}, {1, 603, 2104, 3605}},
                                                                       {{5, 10, 20}, {1, 302, 903, 2104}},
                                                                       {{}, {1, 1802}}};
    for (const auto& [seconds, expected] : schedules) {
        StandingTarget input({50, 41});
        input.AddDefense(Kind::SentryPost, {10, 10}, 8);
        input.Stats(Kind::SentryPost).SentryUnitCounts.Set(1, 3);
        auto& times = input.Stats(Kind::SentryPost).DefenseUnitsGenerationTimeSpans[1];
        for (const int time : seconds) times.push_back(TimeSpan::FromSeconds(time));
        const auto battle = input.Create();
        // Ends in the very step in which the last wave leaves, so its three sentries are not yet
        // among the defending units.
        EXPECT_EQ(StepsOf(*battle, battle->BattleBuildings()[0]->OnSuccessfulAttack, expected.back()),
                  expected);
        EXPECT_EQ(battle->DefendingUnits().size(), 3 * (expected.size() - 1)) << "the last are on their way";
    }
}

TEST(FreezeHelper, LetsItsOwnerActWhenAFreezeEndsExactlyWithTheStep) {
    FreezeHelper freeze;
    // All times here are sums of powers of two, which floats hold exactly. Three steps of 0.25
    // thus meet the end of 0.75 without rounding.
    float time = 0.25f;
    freeze.FreezeFor(0.75f, FreezeType::StandardFreeze);
    EXPECT_FALSE(freeze.TickFreeze(time));
    EXPECT_FALSE(freeze.TickFreeze(time));
    EXPECT_TRUE(freeze.TickFreeze(time));
    // The owner may act for the whole step, although the freeze is only lifted later.
    EXPECT_EQ(time, 0.25f);
    EXPECT_TRUE(freeze.IsFrozen());
    freeze.FreezeFor(-0.125f, FreezeType::StandardFreeze);
    EXPECT_TRUE(freeze.TickFreeze(time));
    EXPECT_EQ(time, 0.125f) << "what is left of the step";
    EXPECT_FALSE(freeze.IsFrozen());
}

// While its fire burns, a scorch tower undoes the freezes that it is made for.
TEST(ScorchTowerBattleBuilding, ProtectsFromSomeFreezes) {
    for (const auto& [spell, isTowerBurning, isFrozen] :
         {std::tuple(SpellTypeEnum::FreezeSpell, true, false),
          std::tuple(SpellTypeEnum::FreezeSpell, false, true),
          std::tuple(SpellTypeEnum::MegaFreezeSpell, true, true)}) {
        StandingTarget input({0, 0});
        input.AddDefense(Kind::Turret, {10, 10}, 8);
        input.AddDefense(Kind::Bonfire, {13, 10}, 8).SpecialDefenseEndAt =
            isTowerBurning ? DateTime(2020, 1, 2) : DateTime(2020, 1, 1);
        // Only this spell is blocked, so the mega freeze takes hold even beside a burning tower.
        input.Stats(Kind::Bonfire).SpellsBlocked[1] = {SpellTypeEnum::FreezeSpell};
        input.Cast(spell, 0, {42, 42}, {.AoERange = 4, .AoEDuration = TimeSpan::FromSeconds(1)});
        const auto battle = input.Create();
        // Half of the second that the spell lasts, so a freeze that took hold has not ended yet.
        TickSteps(*battle, 30);
        EXPECT_EQ(battle->BattleBuildings()[0]->Freezable()->IsFrozen(), isFrozen) << ToString(spell);
    }
}

TEST(PassiveBattleBuilding, GivesUpItsReserveAsItIsDamaged) {
    TestInput input;
    input.AddBuilding(Kind::Treasury, {10, 10}, 900).LootableResourceReserve = {ResourceItemTypeEnum::Gold,
                                                                                1000};
    input.AddBuilding(Kind::House, {20, 10}, 0).LootableResourceReserve = {ResourceItemTypeEnum::Wood, 70};
    const auto battle = input.Create();
    IBattleBuilding& treasury = *battle->BattleBuildings()[0];
    treasury.Damage(600);
    // 600 of 900 health is two thirds, and two thirds of 1000 are cut down to 666.
    EXPECT_EQ(treasury.ReserveTaken->ResourceValue, 666);
    HealthToPercentage(treasury, 0.5f);
    EXPECT_EQ(treasury.CurHealth, 450);
    // Repair gives nothing back: at half health the share would be only 500.
    EXPECT_EQ(treasury.ReserveTaken->ResourceValue, 666);
    EXPECT_EQ(battle->BattleBuildings()[1]->ReserveTaken->ResourceValue, 70) << "it never had any health";
}

} // namespace
} // namespace Palvo::Battle

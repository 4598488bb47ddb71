#include "modules/base/battle/views/tests/BattleField.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "modules/base/battle/SimpleBattlePositioner.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using namespace Battle;

struct BattleViewsTest : BattleField {
    BattleViewsTest() {
        std::string models = R"({"models": {)";
        for (const char* name : {"Axeman", "Archer", "Dragon", "ArcherArrow", "TurretArrow", "HealthBarBack",
                                 "HealthBarFill", "BattleCrosshair", "Ruins1", "Ruins2", "GHRuins"})
            models += '"' + std::string(name) + R"(": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}]}, )";
        models += R"("Dust": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}]}}})";
        std::vector<Asset> assets = Content();
        assets.push_back({AssetType::Document, "troops", "json", models});
        for (const char* effect :
             {"vfx_TroopDie", "ArrowImpactFlash", "ArrowTurretImpactFlash", "vfx_GoldPop",
              "BuildingDestructionSmall", "vfx_Burning", "vfx_DragonFire"})
            assets.push_back({AssetType::Template, effect, "json", R"({"shapes": ["Dust"], "life": 0.3})"});
        Bundles.Bundles["Models"] = FakeBundles::Loaded("models", assets);
        Stand(Type::CenterTower, {4, 4});
        Stand(Type::Turret, {10, 10});
        Show();
    }
    SceneObject* Standing(const char* name) { return Ground.Child(name); }
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) Fight(0.05f);
    }
    size_t Objects() const {
        size_t count = 0;
        const std::function<void(const SceneObject&)> visit = [&](const SceneObject& object) {
            ++count;
            for (size_t i = 0; i < object.ChildCount(); ++i) visit(object.Child(i));
        };
        visit(Ground);
        return count;
    }
};

TEST_F(BattleViewsTest, AShotArrivesWithItsDamage) {
    Begin();
    Deploy(TroopTypeEnum::Archer, {20, 10});
    Fight();
    Attack(*Troops[0], *Houses[0], 0.5f);
    Pass(0.4f);
    ASSERT_TRUE(Standing("Projectile"));
    const QVector3D target = At({4, 4}).SceneObject().Position();
    EXPECT_LT((Standing("Projectile")->Position() - target).length(), 2 * CellSize);
    EXPECT_FALSE(Standing("ArrowImpactFlash"));
    Pass(0.1f);
    Fight(0);
    EXPECT_FALSE(Standing("Projectile"));
    EXPECT_TRUE(At({4, 4}).SceneObject().Child("ArrowImpactFlash")); // which goes with it
}

// Ten catapults attack the turret from almost one spot, and five axemen.
TEST_F(BattleViewsTest, WhoFightsInOneSpotStandsSideBySideAndOutsideOfHouses) {
    // Half of the room that each takes.
    const auto acrossOf = [](size_t troop) { return (troop < 10 ? 0.5f : 0.3f) * CellSize; };
    const auto alongOf = [](size_t troop) { return (troop < 10 ? 0.8f : 0.3f) * CellSize; };
    Begin();
    SceneObject& uneven = **Viewer->GridOutlines()->Find({9, 10});
    uneven.SetLocalPosition(uneven.LocalPosition() + QVector3D(0, 0.1f, 0));
    for (int i = 0; i < 15; ++i) Deploy(TroopTypeEnum::Axeman, {39, 42 + i % 5});
    SimpleBattlePositioner positioner(*Viewer);
    positioner.Follow(Snapshot, 0);
    for (size_t i = 0; i < Troops.size(); ++i)
        positioner.SetOutline(*Troops[i], {{-acrossOf(i), 0, -alongOf(i)}, {acrossOf(i), 1, alongOf(i)}});
    const auto passSeconds = [&](int seconds) {
        std::vector<QVector3D> places;
        for (int i = 0; i < 60 * seconds; ++i) positioner.Follow(Snapshot, 1 / 60.0f);
        for (const auto& troop : Troops) places.push_back(positioner.GetBattleUnitPosition(*troop));
        return places;
    };
    const std::vector<QVector3D> places = passSeconds(4), later = passSeconds(1);
    const QVector3D spot = positioner.GetBattlePosition({39, 44});
    const QVector3D low = positioner.GetBattlePosition({40, 40}),
                    high = positioner.GetBattlePosition({48, 48});
    for (size_t one = 0; one < places.size(); ++one) {
        const QVector3D& place = places[one];
        const float x = acrossOf(one), z = alongOf(one);
        // None of them has turned, so their sides lie along the axes. Corners are round.
        for (size_t other = 0; other < one; ++other) {
            const QVector3D way = places[other] - place;
            EXPECT_TRUE(std::abs(way.x()) > 0.8f * (x + acrossOf(other)) ||
                        std::abs(way.z()) > 0.8f * (z + alongOf(other)))
                << one << " and " << other;
        }
        EXPECT_TRUE(place.x() + x < low.x() + 0.1f || place.x() - x > high.x() - 0.1f ||
                    place.z() + z < low.z() + 0.1f || place.z() - z > high.z() - 0.1f);
        EXPECT_NEAR(place.y(), spot.y(), 0.11f) << "nobody makes room by rising into the air";
        EXPECT_LT((place - spot).length(), 5 * CellSize); // near enough to where they fight
        EXPECT_LT((later[one] - place).length(), 0.01f * CellSize) << "they stand still";
    }
}

// However the base is turned.
TEST_F(BattleViewsTest, BalloonsDoNotHideEachOther) {
    Begin();
    for (const int step : {0, 1}) {
        Deploy(TroopTypeEnum::Canoon, {20 + step, 20 + step});
        Troops.back()->ClaimLayer = AttackTypeEnum::Air;
    }
    SimpleBattlePositioner positioner(*Viewer);
    positioner.Follow(Snapshot, 0);
    constexpr float half = 0.6f * CellSize;
    for (const auto& troop : Troops) positioner.SetOutline(*troop, {{-half, 0, -half}, {half, 1, half}});
    for (const float turn : {-45.f, 45.f}) {
        Ground.SetRotation(QQuaternion::fromEulerAngles(0, turn, 0));
        for (int i = 0; i < 240; ++i) positioner.Follow(Snapshot, 1 / 60.0f);
        const QVector3D way = Ground.Rotation().rotatedVector(positioner.GetBattleUnitPosition(*Troops[1]) -
                                                              positioner.GetBattleUnitPosition(*Troops[0]));
        EXPECT_TRUE(std::abs(way.x()) > 2 * half || std::abs(way.z()) > 3 * half) << turn;
    }
}

TEST_F(BattleViewsTest, NobodyShootsAtWhatHasFallenMeanwhile) {
    for (const float health : {1000.f, 0.f}) {
        Snapshot = {};
        Houses.clear();
        Begin();
        SceneObject& hall = At({4, 4}).SceneObject();
        Views->Shots().Fire({.Type = ProjectileType::Archer,
                             .From = {Ground, {}},
                             .To = {hall, {}},
                             .LaunchAt = Snapshot.CurBattleTime + 0.2f,
                             .LandsAt = Snapshot.CurBattleTime + 0.6f,
                             .Target = Houses[0].get()});
        Snapshot.Buildings[0].CurHealth = health;
        Pass(0.4f);
        EXPECT_EQ(Standing("Projectile") != nullptr, health > 0);
        Views->Shots().Clear();
    }
}

// Whoever strikes a wall in the way has let go of it by then.
TEST_F(BattleViewsTest, ATornadoRisesWhereItStruckUnlessThatHasFallen) {
    for (const float health : {1000.f, 0.f}) {
        Snapshot = {};
        Houses.clear();
        Begin();
        Deploy(TroopTypeEnum::Eaglet, {20, 10}).DamagePosition = {};
        Fight();
        Attack(*Troops.back(), *Houses[1], 0.3f);
        Snapshot.Buildings[1].CurHealth = health;
        Pass(0.4f);
        const QVector3D struck = health > 0 ? GetBattlePosition(Houses[1]->GridPosition) : QVector3D();
        EXPECT_EQ(Standing("Impact")->LocalPosition(), struck);
    }
}

TEST_F(BattleViewsTest, AShotLeavesInTimeForItsDamage) {
    EXPECT_FLOAT_EQ(LaunchTime(10, 10.8f, 0.5f), 10.5f);
    EXPECT_FLOAT_EQ(LaunchTime(10, 10.5f, 0.8f), 10.4f);
    EXPECT_FLOAT_EQ(LaunchTime(10, 10, 0), 9.9f);
}

TEST_F(BattleViewsTest, AHealthBarTellsWhatIsLeft) {
    EXPECT_FALSE(HealthColor(100, 100));
    EXPECT_FALSE(HealthColor(0, 100));
    EXPECT_FALSE(HealthColor(1, 0));
    EXPECT_EQ(HealthColor(0.66f, 1)->G, 0.76f);
    EXPECT_EQ(HealthColor(0.33f, 1)->G, 0.5f);
    EXPECT_EQ(HealthColor(0.32f, 1)->G, 0.18f);
}

TEST_F(BattleViewsTest, TroopsDieInAPuff) {
    Begin();
    Deploy(TroopTypeEnum::Axeman, {20, 10});
    Deploy(TroopTypeEnum::Healer, {24, 10}); // looks like an axeman
    Fight();
    EXPECT_EQ(Standing("BattleUnit")->LocalPosition(), GetBattlePosition({20, 10}));
    Snapshot.AttackingUnits[0].CurHealth = 0;
    Snapshot.AttackingUnits[1].State = BattleUnitState::Dead;
    Fight();
    Fight();
    EXPECT_FALSE(Standing("BattleUnit"));
    EXPECT_TRUE(Standing("vfx_TroopDie"));
    Pass(1);
    EXPECT_FALSE(Standing("vfx_TroopDie"));
}

TEST_F(BattleViewsTest, WhoIsLeftAtTheEndShrinksAway) {
    Begin();
    Deploy(TroopTypeEnum::Axeman, {20, 10});
    Fight();
    Views->End();
    for (int i = 0; i < 50; ++i) Frame();
    ASSERT_TRUE(Standing("BattleUnit"));
    EXPECT_NEAR(Standing("BattleUnit")->LocalScale().y(), 0.5f, 0.05f);
    for (int i = 0; i < 55; ++i) Frame();
    EXPECT_FALSE(Standing("BattleUnit"));
}

TEST_F(BattleViewsTest, BuildingsFallToRuinsUntilTheNextBattle) {
    Begin();
    Snapshot.Buildings[0].CurHealth = 0;
    Snapshot.Buildings[1].IsFrozen = true;
    Fight();
    auto* turret = ModelAt({10, 10}).FindBelow<MeshRenderer>();
    EXPECT_LT(turret->Tint().R, 0.6f);
    Pass(1.5f);
    SceneObject& hall = At({4, 4}).SceneObject();
    EXPECT_FALSE(hall.IsActive());
    const SceneObject& buildings = *Ground.Child("BuildingParent");
    EXPECT_TRUE(buildings.Child("GHRuins"));
    Snapshot = {};
    Houses.clear();
    Begin();
    Fight();
    EXPECT_TRUE(hall.IsActive());
    EXPECT_EQ(turret->Tint(), Color::White());
    EXPECT_FALSE(buildings.Child("GHRuins"));
}

TEST_F(BattleViewsTest, DamageShowsInTwoStepsAndGoesWithIt) {
    Begin();
    auto* hall = ModelAt({4, 4}).FindBelow<MeshRenderer>();
    const auto whole = hall->ShownMesh();
    std::vector<std::shared_ptr<const Mesh>> seen{whole};
    for (const float health : {600.f, 490.f, 250.f, 190.f}) {
        Snapshot.Buildings[0].CurHealth = health;
        Fight();
        if (hall->ShownMesh() != seen.back()) seen.push_back(hall->ShownMesh());
    }
    EXPECT_EQ(seen.size(), 3u);
    EXPECT_LT(seen[2]->Bounds().High[1], whole->Bounds().High[1]);
    Snapshot.Buildings[0].CurHealth = 1000; // somebody heals it
    Fight();
    EXPECT_EQ(hall->ShownMesh(), whole);
}

TEST_F(BattleViewsTest, TheFreeGroundIsLitUntilTroopsArePlaced) {
    Begin();
    Fight();
    EXPECT_FALSE(Standing("FreeGround"));
    Views->SetOutlined(true);
    Fight();
    ASSERT_TRUE(Standing("FreeGround"));
    const MeshRenderer& light = *Standing("FreeGround")->Find<MeshRenderer>();
    for (const MeshVertex& vertex : light.ShownMesh()->Vertices) {
        const float x = vertex.Position[0] / CellSize + 0.5f, y = vertex.Position[2] / CellSize + 0.5f;
        const bool isAtHall = std::min(x, y) > 3.01f && std::max(x, y) < 4 + 2 + 0.99f;
        EXPECT_FALSE(isAtHall) << x << ',' << y; // nor beside it
    }
    Views->SetOutlined(false);
    Pass(0.6f);
    EXPECT_FALSE(Standing("FreeGround"));
}

TEST_F(BattleViewsTest, TroopsBehindTheHallAreSeenThroughIt) {
    Begin();
    Services.Resolve<ClearView>();
    auto* hall = ModelAt({4, 4}).FindBelow<MeshRenderer>();
    Battle::BattleSnapshot::Unit& unit = Deploy(TroopTypeEnum::Axeman, {12, 12}); // before it
    Pass(0.5f);
    EXPECT_EQ(hall->Opacity(), 1);
    unit.GridPosition = unit.NextGridPosition = {25, 25};
    Pass(0.5f);
    EXPECT_LT(hall->Opacity(), 0.6f);
    unit.CurHealth = 0;
    Pass(0.5f);
    EXPECT_EQ(hall->Opacity(), 1);
}

TEST_F(BattleViewsTest, NobodyIsPushedIntoAHouse) {
    Begin();
    for (int i = 0; i < 12; ++i) Deploy(TroopTypeEnum::Axeman, {15, 20}); // beside the hall
    SimpleBattlePositioner positioner(Services.Resolve<IBaseViewer>());
    for (int i = 0; i < 120; ++i) positioner.Follow(Snapshot, 1 / 60.0f);
    const float edge = GetBattlePosition({16, 20}).x();
    for (const auto& troop : Troops) EXPECT_LE(positioner.GetBattleUnitPosition(*troop).x(), edge + 0.01f);
}

TEST_F(BattleViewsTest, LeavesNothingBehind) {
    size_t before = 0;
    for (int round = 0; round < 5; ++round) {
        Snapshot = {};
        Troops.clear();
        Houses.clear();
        Begin();
        for (const auto type : {TroopTypeEnum::Dragon, TroopTypeEnum::Archer, TroopTypeEnum::Eaglet})
            Deploy(type, {20, 10});
        Fight();
        for (const auto& troop : Troops) Attack(*troop, *Houses[1], 0.5f);
        Attack(*Houses[1], *Troops[0], 0.5f);
        SpellLevelStat figures;
        figures.AoEDuration = TimeSpan::FromSeconds(3);
        Views->AddSpell({SpellTypeEnum::HealSpell, 0.2f, {20, 10}}, figures);
        Views->AddSpell({SpellTypeEnum::None, 0.2f, {20, 10}}, figures);
        Views->AddSummoningTree({30, 10}, 2);
        Pass(0.4f);
        Views->End();
        for (int i = 0; i < 150; ++i) Frame();
        if (round == 0) before = Objects();
        EXPECT_EQ(Objects(), before);
    }
}

} // namespace
} // namespace Palvo

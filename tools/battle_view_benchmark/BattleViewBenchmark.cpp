// What a battle costs the main thread a frame, drawing excluded: the base at rest, then the same base with
// 200 troops that fight, 40 shots in the air and a health bar on each of its 150 buildings. With a display it
// also draws:
//     battle_view_benchmark --picture PICTURE     a field with all troops and defences
//     battle_view_benchmark --frames              how many frames a second the battle makes
//     battle_view_benchmark --shots BATTLE        plays a stored battle, such as
//     content/battles/village.json,
//                                                 and tells of each shot when it lands and when it hurts
#include "battle/BaseInBattle.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputJson.h"
#include "engine/GameWindow.h"
#include "engine/render/SceneMirror.h"
#include "modules/base/battle/BattleRun.h"
#include "modules/base/battle/views/tests/BattleField.h"
#include "modules/base/view/BaseViewPlatform.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <functional>
#include <iterator>
#include <map>
#include <thread>

namespace Palvo {
namespace {

// The order matters: Deploy200 hands the types out by i % 13, and Step finds its archers by Archer
// standing at index 1.
constexpr TroopTypeEnum troops[] = {
    TroopTypeEnum::Axeman,  TroopTypeEnum::Archer,   TroopTypeEnum::Raider,     TroopTypeEnum::Rouge,
    TroopTypeEnum::Tempest, TroopTypeEnum::Wartlock, TroopTypeEnum::Glube,      TroopTypeEnum::Eaglet,
    TroopTypeEnum::Golem,   TroopTypeEnum::Ram,      TroopTypeEnum::Catakiller, TroopTypeEnum::Canoon,
    TroopTypeEnum::Dragon,
};

// A battle field with a window, but no base yet. Window refers to Touches and Mirror to Window, so
// the order of the members must stay. FullField, SavePicture and TellShots each add their own
// buildings and then call Show.
struct Field : BattleField {
    InputEvents Touches;
    GameWindow Window{Loop, Touches};
    SceneMirror Mirror{Loop, Visuals, Window, 1 / CellSize};

    Field() {
        Window.Window().resize(1080, 1920);
        Window.Window().contentItem()->setSize({540, 960});
        // The promise is resolved from the start, so whoever asks for the models has no load to
        // wait for.
        Bundles.Bundles["Models"] =
            FakeBundles::BundlePromise::Resolved(std::make_shared<Bundle>(OpenBundle("models", MODELS)));
        Ground.Add<BaseViewPlatform>(Services);
        // Covers what FullField and SavePicture stand, walls aside. TellShots makes the types of
        // its battle known itself.
        for (const Type kind :
             {Type::House, Type::Turret, Type::Mortar, Type::BarrelRocket, Type::SniperCannon,
              Type::LumberYard, Type::Treasury, Type::SentryPost, Type::CenterTower})
            Know(kind);
    }
    void TestBody() override {}
};

// 100 walls and 50 other buildings.
struct FullField : Field {
    FullField() {
        // The walls go first, since Step aims at houses from index 100 on and means the other
        // buildings.
        for (int i = 0; i < 100; ++i) Stand(Type::Wall, {i % 32, 29 + i / 32}, 1, 3);
        const Type kinds[] = {Type::House,        Type::Turret,     Type::Mortar,   Type::BarrelRocket,
                              Type::SniperCannon, Type::LumberYard, Type::Treasury, Type::SentryPost};
        for (int i = 0; i < 50; ++i) Stand(kinds[i % 8], {i % 10 * 3, i / 10 * 5}, 3, 4);
        Show();
    }
    void Deploy200() {
        Begin();
        for (int i = 0; i < 200; ++i) {
            // Twenty troops to a row, 6 cells apart, with 10 cells between rows. Troop 47 is a
            // Golem at {42, 20}, and being odd it runs.
            auto& troop = Deploy(troops[i % std::size(troops)], {i % 20 * 6, i / 20 * 10});
            troop.CurHealth = 60;
            troop.State = i % 2 ? Battle::BattleUnitState::Running : Battle::BattleUnitState::Attacking;
            troop.NextGridPosition.X += 1;
        }
        for (auto& building : Snapshot.Buildings) building.CurHealth = 500;
    }
    // About 40 shots are in the air.
    void Step() {
        // Archers stand at 1, 14, 27 and so on, and this cycles through fifteen of them, up to 13
        // * 14 + 1 = 183, which stays within the 200 troops. The targets cycle through the 50
        // buildings behind the walls.
        const size_t archer = std::size(troops) * (size_t(++_steps) % 15) + 1;
        Attack(*Troops[archer], *Houses[100 + size_t(_steps) % 50], 1);
        Fight();
    }

private:
    int _steps = 0;
};

void TheBaseAtRest(benchmark::State& state) {
    FullField field;
    for (auto _ : state) field.Frame();
}
BENCHMARK(TheBaseAtRest)->Unit(benchmark::kMicrosecond);

// All that one frame has to do when a battle begins on 150 buildings: the server has told what fights, and
// the battle is made and shown.
void TheStartOfABattle(benchmark::State& state) {
    FullField field;
    WorkerPool workers(2);
    // Gathered once, outside the timing; the stats and entries made from them are part of each
    // iteration.
    std::vector<Ref<ParcelBuilding>> buildings;
    for (const auto& [cell, building] : field.Provider.Base->ParcelBuildings) buildings.push_back(building);
    for (auto _ : state) {
        Battle::BattleInput input;
        input.BattleBuildingStats = Battle::GetBuildingStats(buildings, {});
        input.BattleBuildingEntries = Battle::GetBattleBuildingEntries(buildings, field.Time.Utc);
        const auto run =
            std::make_shared<BattleRun>(Battle::BattleFactory::CreateBattle(input, field.Time.Utc, &workers));
        // The result is dropped on purpose of the measure: taking the first snapshot is work of
        // that same frame. The views below are fed from the field's own Snapshot.
        run->Battle().Snapshot();
        // Clears what the last iteration left, so that each Begin starts from an empty snapshot
        // and an empty list of houses.
        field.Snapshot = {};
        field.Houses.clear();
        field.Begin();
        field.Frame();
    }
}
BENCHMARK(TheStartOfABattle)->Unit(benchmark::kMicrosecond);

void TwoHundredFightingTroops(benchmark::State& state) {
    FullField field;
    field.Deploy200();
    // A hundred untimed steps fire a hundred shots, so the timed ones begin with shots already
    // under way instead of an empty sky.
    for (int i = 0; i < 100; ++i) field.Step();
    for (auto _ : state) field.Step();
}
BENCHMARK(TwoHundredFightingTroops)->Unit(benchmark::kMicrosecond);

// No event loop runs here, so the events that let the window paint must be processed by hand after
// each step.
void Draw(Field& field) {
    field.Fight();
    QCoreApplication::processEvents();
}

// Every troop attacks a defence, and every defence answers.
int SavePicture(const char* file) {
    using Type = BattleField::Type;
    Field field;
    const Type defences[] = {Type::Turret,       Type::Mortar,     Type::BarrelRocket,
                             Type::SniperCannon, Type::SentryPost, Type::CenterTower};
    // Both are told in cells to the right and up, as the player sees them.
    const auto at = [](int right, int up) {
        // Going up raises both coordinates, going right raises X and lowers Y. at(6, -1) is (16 +
        // 5 / 2, 16 - 7 / 2) = (18, 13), as the division drops the half towards zero.
        return GridPosition(16 + (up + right) / 2, 16 + (up - right) / 2);
    };
    // Two rows of three: right is -7, -1 or 5, and up is 5 or 11. The last one, the CenterTower,
    // is 4 wide instead of 2.
    for (int i = 0; i < 6; ++i) field.Stand(defences[i], at(i % 3 * 6 - 7, 5 + i / 3 * 6), i == 5 ? 4 : 2, 3);
    field.Stand(Type::House, at(-8, -1), 2, 3);
    field.Stand(Type::Treasury, at(6, -1), 3, 3);
    field.Show();
    field.Begin();
    for (int i = 0; i < int(std::size(troops)); ++i) {
        // Troops stand on a grid four times as fine as that of the buildings, hence the * 4. Troop
        // 7 is at(-1, -9) = (11, 12), which becomes (44, 48).
        auto& troop = field.Deploy(troops[i], at(i % 5 * 3 - 7, -4 - i / 5 * 5) * 4);
        troop.NextGridPosition = troop.GridPosition + Battle::Cell(1, 1);
        // Gives every troop a different health, from 100 down to 16 for the thirteenth. A
        // sixteenth entry in troops would fall below zero.
        troop.CurHealth = 100 - 7 * float(i);
    }
    // It is not in the table of troops, so the salvoes below, which count through that table, give
    // it no attack.
    field.Deploy(TroopTypeEnum::SentryUnit, at(0, 2) * 4, true);
    field.Services.Resolve<BaseViewCamera>().SetZoom(62);
    field.Window.Window().show();
    const auto buildings = int(field.Houses.size());
    SpellLevelStat freeze;
    freeze.AoERange = 12;
    freeze.AoEDuration = TimeSpan::FromSeconds(4);
    // A small script by frame number: salvoes at 0, 45, 90 and 135, the spell at 40, building 2
    // frozen from 51 on and building 0 at zero health from 60 on. The picture is taken after frame
    // 149, fourteen frames past the last salvo.
    for (int i = 0; i < 150; ++i) {
        if (i == 40) field.Views->AddSpell({SpellTypeEnum::FreezeSpell, 1, at(3, 11) * 4}, freeze);
        if (i == 60) field.Snapshot.Buildings[0].CurHealth = 0;
        field.Snapshot.Buildings[2].IsFrozen = i > 50;
        if (i % 45 == 0)
            for (int troop = 0; troop < int(std::size(troops)); ++troop) {
                field.Snapshot.AttackingUnits[size_t(troop)].State = Battle::BattleUnitState::Attacking;
                // There are more troops than buildings, so the targets wrap around: with eight
                // buildings, troop 9 attacks building 1. Only the first troop on each building is
                // answered, which gives each building one shot a salvo.
                field.Attack(*field.Troops[size_t(troop)], *field.Houses[size_t(troop % buildings)], 0.5f);
                if (troop < buildings)
                    field.Attack(*field.Houses[size_t(troop)], *field.Troops[size_t(troop)], 0.7f);
            }
        Draw(field);
    }
    // QImage chooses the format by the suffix of the file. If it cannot save, the program ends
    // with 1.
    return field.Window.Window().grabWindow().save(file) ? 0 : 1;
}

// Runs step and repaint for about five seconds and counts the frames that reached the window, not
// the steps: several steps may pass between two swaps.
double FramesASecond(FullField& field, const std::function<void()>& step) {
    int frames = 0;
    const auto counting =
        QObject::connect(&field.Window.Window(), &QQuickWindow::frameSwapped, [&] { ++frames; });
    QElapsedTimer timer;
    for (timer.start(); timer.elapsed() < 5000;) {
        step();
        // Asks for a repaint even if the step changed nothing, else a base at rest would be drawn
        // too rarely to be compared.
        field.Window.Window().update();
        QCoreApplication::processEvents();
    }
    // The connection refers to the local frames, and the window lives on for the next measurement,
    // so it must end here.
    QObject::disconnect(counting);
    // Divides by the time that really passed, as the last step may overrun: 300 frames in 5010 ms
    // are 59.9 a second.
    return frames * 1000.0 / double(timer.elapsed());
}

int CountFrames() {
    FullField field;
    field.Window.Window().resize(540, 960);
    field.Window.Window().show();
    const double atRest = FramesASecond(field, [&] { field.Frame(); });
    // Comes after the first measurement, because both use the same field and the troops stay.
    field.Deploy200();
    const double fighting = FramesASecond(field, [&] { field.Step(); });
    std::printf("%.1f frames a second at rest, %.1f in the battle\n", atRest, fighting);
    return 0;
}

// Who was hurt at which battle time.
class Wounds final : Owner {
public:
    explicit Wounds(Battle::IBattle& battle) : _battle(battle) {
        for (const auto& building : battle.BattleBuildings()) Follow(*building);
        const auto follow = [this](Battle::IBattleUnit* unit) { Follow(*unit); };
        battle.OnAttackingUnitAddedEvent.Subscribe(this, follow);
        battle.OnDefendingUnitAddedEvent.Subscribe(this, follow);
    }
    ~Wounds() { EndOwned(); }
    // Seconds from the wound that is nearest to a time, of one entry or of anybody.
    float SecondsUntil(float time, const Battle::IBattleEntry* entry) const {
        // Stays infinite if nobody was hurt, which no tolerance accepts. The result is positive if
        // the time lies after the wound: for 12.35 with wounds at 12.30 and 12.45 it is 0.05.
        float nearest = INFINITY;
        for (const auto& [hurt, times] : _times)
            for (const float at : times)
                if ((!entry || entry == hurt) && std::abs(time - at) < std::abs(nearest)) nearest = time - at;
        return nearest;
    }

private:
    void Follow(Battle::IBattleEntry& entry) {
        entry.OnDamageTaken.Subscribe(this,
                                      [this, &entry] { _times[&entry].push_back(_battle.CurBattleTime()); });
    }
    Battle::IBattle& _battle;
    std::map<const Battle::IBattleEntry*, std::vector<float>> _times;
};

// Plays simulation and view in step, one frame each, and notes when the view lets a shot land. The
// comparison waits for the end of the battle, since a wound may come after its landing.
int TellShots(const char* file) {
    constexpr float frame = 1 / 60.0f;
    std::ifstream stream(file, std::ios::binary);
    const Battle::BattleInput input =
        Battle::ReadBattleInput(std::string(std::istreambuf_iterator<char>(stream), {}));
    Field field;
    for (const Battle::BattleBuildingEntry& entry : input.BattleBuildingEntries) {
        field.Know(entry.BuildingType);
        field.Stand(entry.BuildingType, entry.GridPosition,
                    uint32_t(input.BattleBuildingStats.At(entry.BuildingType).BuildingSize),
                    entry.BuildingLevel);
    }
    field.Show();
    const auto run =
        std::make_shared<BattleRun>(Battle::BattleFactory::CreateBattle(input, DateTime(2020, 1, 1)));
    const Wounds wounds(run->Battle());
    field.Snapshot = *run->Battle().Snapshot();
    field.Views->Begin({field.Snapshot, field.Attacks, field, 0, 1});

    // At is the time of the snapshot on show, so it moves in whole frames, unlike the exact
    // LandsAt of the shot.
    struct Landing {
        Projectiles::Shot Shot;
        const Battle::IBattleEntry* Target;
        float At;
    };
    std::vector<Landing> landings;
    std::multimap<float, const Battle::IBattleEntry*> targets; // by the time of their damage
    field.Views->Shots().OnLanded.Subscribe(nullptr, [&](const Projectiles::Shot& shot) {
        // Looks the time up as an exact float, so a shot must carry the LandsAt of its attack
        // unchanged.
        const auto target = targets.find(shot.LandsAt);
        landings.push_back({shot, target->second, field.Snapshot.CurBattleTime});
        targets.erase(target);
    });
    WorkerPool worker(1);
    while (run->Battle().BattleState() != Battle::BattleState::Finished) {
        // Hands the tick to the worker; news and snapshot are read only once the run is free
        // again.
        run->Tick(worker, frame);
        while (!run->IsFree()) std::this_thread::yield();
        field.Attacks = run->TakeNews().Attacks;
        // Must precede Show and Frame, during which a shot may land and look for its target.
        for (const BattleAttack& attack : field.Attacks) targets.emplace(attack.LandsAt, attack.Target);
        field.Snapshot = *run->Battle().Snapshot();
        field.Views->Show({field.Snapshot, field.Attacks, field, frame, 1});
        field.Frame(frame);
    }

    int inTime = 0;
    for (const Landing& landing : landings) {
        // A bomb may hurt others than its target, so the nearest wound of anybody counts for it.
        const bool isBomb = landing.Shot.Type == ProjectileType::Mortar;
        const float distance = wounds.SecondsUntil(landing.At, isBomb ? nullptr : landing.Target);
        // A little more than one frame, about 18 ms, leaves room for rounding in the float times.
        const bool hurts = std::abs(distance) < 1.1f * frame;
        inTime += hurts;
        // The text is a temporary that lives until printf returns. A negative number means that
        // the shot landed before the damage.
        std::printf("%7.3f  %-22s %s\n", double(landing.At), ToString(landing.Shot.Type).c_str(),
                    hurts ? std::to_string(std::lround(distance * 1000)).append(" ms from its damage").c_str()
                          : "hurts nobody any more");
    }
    std::printf("%d of %zu shots land within a frame of their damage\n", inTime, landings.size());
    return 0;
}

} // namespace
} // namespace Palvo

int main(int argc, char** argv) {
    const bool draws = argc > 1 && (!std::strcmp(argv[1], "--picture") || !std::strcmp(argv[1], "--frames"));
    const bool tells = argc > 2 && !std::strcmp(argv[1], "--shots");
    // Drawing needs a real display, so only the other modes fall back to offscreen. It must be set
    // before the application is made.
    if (!draws && !qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    if (tells) return Palvo::TellShots(argv[2]);
    if (draws) return argc > 2 ? Palvo::SavePicture(argv[2]) : Palvo::CountFrames();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}

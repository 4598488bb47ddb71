// What a full base costs the main thread a frame, drawing excluded: 100 walls and 50 other buildings.
#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/SceneMirror.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"
#include "modules/base/screens/great_hall/InstallGreatHall.h"
#include "stores/base/IGreatHallProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/overlays/WorldOverlayLayer.h"
#include "ui/overlays/WorldOverlays.h"
#include "ui/toolkit/ButtonLock.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <benchmark/benchmark.h>

namespace Palvo {
namespace {

// Builds a whole base in its constructor, so that a benchmark's loop times only what it does with
// it afterwards. The members are built in the order they are declared: Window takes Input, and
// Mirror and Overlays take Window, so each must stay below what it refers to.
struct FullBase : BuildingsFixture {
    InputEvents Input;
    GameWindow Window{Loop, Input};
    SceneMirror Mirror{Loop, Visuals, Window, 1 / CellSize};
    WorldOverlayLayer Overlays{Loop, Visuals, Services.Resolve<WorldOverlays>(), Window};

    explicit FullBase(bool withBubbles = false) {
        if (withBubbles) LetSomethingWait();
        Window.Window().contentItem()->setSize({540, 960});
        Bundles.Bundles["Models"] =
            FakeBundles::BundlePromise::Resolved(std::make_shared<Bundle>(OpenBundle("models", MODELS)));
        World.Add("Camera").Add<Camera>(Visuals);
        // Three full rows of 32 from row 29 on, then four walls in row 32. The other buildings
        // start at row 20 at most, which leaves the walls clear of them.
        for (int i = 0; i < 100; ++i) Stand(Type::Wall, {i % 32, 29 + i / 32}, 1, 3);
        const Type kinds[] = {Type::House,      Type::Turret,      Type::Mortar,     Type::LumberYard,
                              Type::LumberMill, Type::StoneQuarry, Type::SentryPost, Type::StoneStorage,
                              Type::Barrack,    Type::CenterTower};
        for (const Type kind : kinds) Know(kind);
        // Column and kind both come from i % 10, so each kind fills one column of five: i = 23 is
        // a LumberYard at {9, 10}.
        for (int i = 0; i < 50; ++i)
            Stand(kinds[i % 10], {i % 10 * 3, i / 10 * 5}, 3, 4)->ResourceReserve.ResourceValue = 10;
        Show();
    }
    // In each house, hall, mill and quarry.
    void LetSomethingWait() {
        Declare<OnLocalResourcesCollectedSignal, OnCitizenClaimedStart, HideResourceCollectionBubbleSignal,
                ButtonLock, ErrorNotices>();
        InstallGreatHall(Services);
        GreatHallInfo hall;
        hall.NextCitizenAvailableAt = In(-1);
        Services.Resolve<IGreatHallProvider>().Setup(hall);
    }
    // GoogleTest leaves this pure virtual; the empty body lets a benchmark create the fixture as a
    // plain object.
    void TestBody() override {}
};

void FrameOfAFullBase(benchmark::State& state) {
    FullBase base;
    for (auto _ : state) base.Frame();
}
BENCHMARK(FrameOfAFullBase)->Unit(benchmark::kMicrosecond);

void FrameWithTwentyBubbles(benchmark::State& state) {
    FullBase base(true);
    for (int i = 0; i < 30; ++i) base.Frame();
    int shown = 0;
    // Walks the same cells as the constructor. A building without a bubble gives null and adds
    // nothing. Four kinds with something waiting, five of each, make 20, and the counter shows
    // whether that held.
    for (int i = 0; i < 50; ++i)
        if (const auto* bubble =
                base.At({i % 10 * 3, i / 10 * 5}).SceneObject().FindBelow<BuildingBubbleViewModel>())
            shown += bubble->GetIsActive();
    for (auto _ : state) base.Frame();
    state.counters["bubbles"] = shown;
}
BENCHMARK(FrameWithTwentyBubbles)->Unit(benchmark::kMicrosecond);

void FrameWhileThePlayerTurnsIt(benchmark::State& state) {
    FullBase base;
    float yaw = 0;
    for (auto _ : state) {
        // One more degree before each frame, so no frame finds Ground as the last one left it.
        base.Ground.SetLocalRotation(QQuaternion::fromEulerAngles(0, yaw += 1, 0));
        base.Frame();
    }
}
BENCHMARK(FrameWhileThePlayerTurnsIt)->Unit(benchmark::kMicrosecond);

void FrameWithTenConstructions(benchmark::State& state) {
    FullBase base;
    for (int i = 0; i < 10; ++i) {
        const auto building = base.At({3 * i, 0}).ParcelBuilding();
        base.Construct(building, 100, 1e6f);
        base.At({3 * i, 0}).SetParcelBuilding(building);
    }
    for (auto _ : state) base.Frame();
}
BENCHMARK(FrameWithTenConstructions)->Unit(benchmark::kMicrosecond);

void LeavingAndShowingIt(benchmark::State& state) {
    FullBase base;
    // The constructor has shown the base already, so even the first timed Show replaces one that
    // is up.
    for (auto _ : state) base.Show();
}
BENCHMARK(LeavingAndShowingIt)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Palvo

int main(int argc, char** argv) {
    // Must come before QGuiApplication, which picks its platform as it is constructed. A value set
    // from outside wins.
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}

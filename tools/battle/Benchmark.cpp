// How fast battles are fought, and what their searches cost beside those of the textbook.
#include "battle/BattleFactory.h"
#include "battle/BattleInputJson.h"
#include "battle/pathfinding/PathFinder.h"
#include "battle/tests/BattleBases.h"
#include "battle/tests/TextbookPathfinding.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <iterator>

namespace Palvo::Battle {
namespace {

void FightBattle(benchmark::State& state, const BattleInput& input) {
    double seconds = 0;
    for (auto _ : state) {
        // A battle runs to its end only once, so each iteration makes a new one and its creation
        // is timed too. The fixed date gives every run the same start.
        const auto battle = BattleFactory::CreateBattle(input, DateTime(2020, 1, 1));
        while (battle->BattleState() != BattleState::Finished) battle->Tick(1 / 60.0f);
        // Battle time, not time spent: battles of 180 seconds fought in half a second each come
        // out as an x_real_time of 360.
        seconds += double(battle->CurBattleTime());
    }
    state.counters["battles"] = benchmark::Counter(double(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["x_real_time"] = benchmark::Counter(seconds, benchmark::Counter::kIsRate);
}

const std::shared_ptr<const BaseCapture>& GetBase() {
    // Captured on the first call and shared from then on, so the benchmarks that ask for it work
    // on one and the same base.
    static const auto base = std::make_shared<const BaseCapture>(Capture(MakeBase(3)));
    return base;
}

void SpillDesireMap(benchmark::State& state) {
    DesireMap map;
    for (auto _ : state) {
        // The map is reused and begun anew in each iteration, while the textbook's version returns
        // a new result each time.
        map.Begin(BattleDesire::Defense, GetBase());
        map.Complete();
    }
}
BENCHMARK(SpillDesireMap)->Unit(benchmark::kMicrosecond);

void SpillDesireMapOfTextbook(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Textbook::SpillDesires(BattleDesire::Defense, *GetBase()));
}
BENCHMARK(SpillDesireMapOfTextbook)->Unit(benchmark::kMicrosecond);

// Across the base, and from one of its buildings that is shut in.
constexpr Cell Start(0, 0), End(120, 122);

void FindPath(benchmark::State& state) {
    // Built outside the loop, so only the search is timed.
    PathFinder finder(MakeBase(3), {});
    for (auto _ : state) benchmark::DoNotOptimize(finder.FindPath(Start, End));
}
BENCHMARK(FindPath)->Unit(benchmark::kMicrosecond);

void FindPathOfTextbook(benchmark::State& state) {
    // An open cell costs 1, a wall cell 10, and other buildings are closed. Two wall cells cost
    // 20, so a detour of 19 open cells is cheaper.
    Textbook::Map<float> weights(1);
    for (const BattleBuildingCapture& building : GetBase()->Buildings)
        for (const Cell cell : building.OccupiedPositions)
            weights[cell] = building.BuildingType == BattleBuildingTargetType::Wall ? 10 : Textbook::Infinity;
    for (auto _ : state) benchmark::DoNotOptimize(Textbook::FindPath(weights, Start, End));
}
BENCHMARK(FindPathOfTextbook)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Palvo::Battle

int main(int count, char** arguments) {
    using namespace Palvo::Battle;
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(CONTENT_FOLDER "/battles"))
        files.push_back(file);
    // A directory is listed in no particular order; sorting keeps the benchmarks in the same order
    // on each run.
    std::sort(files.begin(), files.end());
    for (const auto& path : files) {
        std::ifstream file(path, std::ios::binary);
        const std::string json(std::istreambuf_iterator<char>(file), {});
        // The input is parsed here, before any timing, and the benchmark keeps its own copy. A
        // file village.json becomes FightBattle/village.
        benchmark::RegisterBenchmark(("FightBattle/" + path.stem().string()).c_str(), FightBattle,
                                     ReadBattleInput(json))
            ->Unit(benchmark::kMillisecond);
    }
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}

// What the ground costs that everything stands on.
#include "core/Container.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/Signal.h"
#include "core/tests/FakeTime.h"

#include <benchmark/benchmark.h>

#include <utility>

namespace Palvo {
namespace {

// Each number makes a type of its own, so one template gives the container a hundred different
// interfaces to bind.
template <int N>
struct IService {
    virtual ~IService() = default;
};
// Each service needs the two before it.
template <int N>
struct Service final : IService<N>, private Owner {
    // Service<5> asks for IService<4> and IService<3>. The specialisations for 0 and 1 ask for
    // nothing and so end the chain.
    Service(IService<N - 1>&, IService<N - 2>&) {}
};
template <>
struct Service<0> final : IService<0> {};
template <>
struct Service<1> final : IService<1> {};

template <int... N>
void BindAll(Container& container, std::integer_sequence<int, N...>) {
    (container.Bind<IService<N>>().template To<Service<N>>().Eager(), ...);
}

// Making and destroying the container and its Frames happens inside the loop, so both count
// towards the time.
void StartOfAContainerWith100Services(benchmark::State& state) {
    for (auto _ : state) {
        Frames frames;
        Container container;
        BindAll(container, std::make_integer_sequence<int, 100>());
        container.Start(frames);
    }
}
BENCHMARK(StartOfAContainerWith100Services)->Unit(benchmark::kMicrosecond);

void FrameWithNothingToDo(benchmark::State& state) {
    Frames frames;
    for (auto _ : state) frames.Advance(0.016f);
}
BENCHMARK(FrameWithNothingToDo);

void FrameWith1000TimersAnd100Ticks(benchmark::State& state) {
    Frames frames;
    FakeTime time;
    PromiseTimerRunner timers(time);
    Scope scope;
    int ticks = 0;
    // The timers run as a tick of the same Frames, so one Advance pays for them and for the
    // hundred small ticks.
    frames.Tick(&scope, [&] { timers.Tick(); }, timers.TickOrder());
    for (int i = 0; i < 100; ++i) frames.Tick(&scope, [&] { ++ticks; });
    // The time is not advanced in this function and each wait is 1e9 long, so all 1000 timers stay
    // pending while frames are measured.
    for (int i = 0; i < 1000; ++i) timers.Wait(&scope, 1e9f);
    for (auto _ : state) frames.Advance(0.016f);
}
BENCHMARK(FrameWith1000TimersAnd100Ticks)->Unit(benchmark::kMicrosecond);

void PromiseChainOfTenSteps(benchmark::State& state) {
    Scope scope;
    for (auto _ : state) {
        const Promise<int> first;
        // The ten steps are attached while the first promise is still open. Resolving it with 0
        // then sends the value through the chain, and each step adds one, so the last holds 10.
        Promise<int> last = first;
        for (int i = 0; i < 10; ++i) last = last.Then(&scope, [](int value) { return value + 1; });
        first.Resolve(0);
        benchmark::DoNotOptimize(last.Value());
    }
}
BENCHMARK(PromiseChainOfTenSteps);

void SignalWithTenListeners(benchmark::State& state) {
    Signal<int> signal;
    int sum = 0;
    for (int i = 0; i < 10; ++i) signal.Subscribe(nullptr, [&sum](int value) { sum += value; });
    for (auto _ : state) signal.Fire(1);
    // The sum has to be used somewhere, or the optimizer might drop the work of the listeners.
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(SignalWithTenListeners);

} // namespace
} // namespace Palvo

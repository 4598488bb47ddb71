#include "core/Promise.h"

#include "core/Errors.h"
#include "core/Owned.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

struct RefusedError : Error {
    RefusedError() : Error("refused") {}
};

TEST(Promise, RunsEachChainToItsEndInTheOrderOfAdding) {
    std::string log;
    const Promise<int> promise;
    promise.Then(nullptr, [&](int v) { log += "a" + std::to_string(v); }).Then(nullptr, [&] { log += "b"; });
    promise.Then(nullptr, [&] { log += "c"; });
    promise.Resolve(7);
    promise.Resolve(8);
    promise.Then(nullptr, [&](int v) { log += "d" + std::to_string(v); });
    EXPECT_EQ(log, "a7bcd7");
}

TEST(Promise, FollowsAPromiseThatAHandlerReturns) {
    const Promise<int> inner;
    float progress = 0;
    const Promise<std::string> outer = Promise<>::Resolved()
                                           .Then(nullptr, [&] { return inner; })
                                           .Progress(nullptr, [&](float p) { progress = p; })
                                           .Then(nullptr, [](int v) { return std::to_string(v); });
    inner.ReportProgress(0.5f);
    EXPECT_EQ(progress, 0.5f);
    EXPECT_TRUE(outer.IsPending());
    inner.Resolve(3);
    EXPECT_EQ(outer.Value(), "3");
}

TEST(Promise, SortsFailuresByType) {
    const auto handle = [](const Promise<int>& promise) {
        return promise.Catch(nullptr, [](const RefusedError&) { return 1; })
            .Catch(nullptr,
                   [](const std::exception& error) { return int(std::string(error.what()).size()); });
    };
    EXPECT_EQ(handle(Promise<int>::Rejected(RefusedError())).Value(), 1);
    EXPECT_EQ(handle(Promise<int>::Rejected(Error("four"))).Value(), 4);
    EXPECT_EQ(handle(Promise<int>::Resolved(9)).Value(), 9);
    const Promise<> thrown = Promise<>::Resolved().Then(nullptr, [] { throw RefusedError(); });
    EXPECT_EQ(MessageOf(thrown.Failure()), "refused");
    bool always = false;
    thrown.Finally(nullptr, [&] { always = true; }).Catch(nullptr, [](const std::exception&) {});
    EXPECT_TRUE(always);
}

TEST(Promise, ReportsARejectionThatNobodyHandles) {
    std::string reported;
    OnUnhandledRejection([&](const std::exception_ptr& error) { reported += MessageOf(error); });
    Promise<>::Rejected(RefusedError()).Then(nullptr, [] {});
    Promise<>::Rejected(Error("handled")).Catch(nullptr, [](const std::exception&) {});
    OnUnhandledRejection(nullptr);
    EXPECT_EQ(reported, "refused");
}

TEST(Promise, DropsHandlersWithTheirOwner) {
    struct Screen : private Owner {
        explicit Screen(const Promise<>& promise, int& calls) : _last(std::make_unique<Promise<>>(promise)) {
            promise.Then(this, [&calls, this] { calls += _last ? 1 : 100; });
        }
        ~Screen() { _last->Resolve(); } // settled while the screen is destroyed
        std::unique_ptr<Promise<>> _last;
    };
    const Promise<> promise;
    int calls = 0;
    { const Owned<Screen> screen = MakeOwned<Screen>(promise, calls); }
    EXPECT_EQ(calls, 0);

    // An owner that ends inside its own handler.
    const Promise<> second;
    auto scope = std::make_unique<Scope>();
    second.Then(scope.get(), [&] { ++calls, scope.reset(); });
    second.Then(scope.get(), [&] { calls += 100; });
    second.Resolve();
    EXPECT_EQ(calls, 1);
}

TEST(Promise, JoinsAndOrders) {
    const std::vector<Promise<int>> parts(2);
    float progress = 0;
    const auto all = All(parts);
    all.Progress(nullptr, [&](float p) { progress = p; });
    parts[1].Resolve(2);
    parts[0].Resolve(1);
    EXPECT_EQ(all.Value(), (std::vector<int>{1, 2}));
    EXPECT_TRUE(All(std::vector<Promise<>>()).IsResolved());

    // What waits for a promise that is given up goes with it.
    const auto held = std::make_shared<int>();
    All(std::vector{Promise<int>()}).Then(nullptr, [held] {});
    EXPECT_EQ(held.use_count(), 1);

    const Promise<> first;
    int started = 0;
    Sequence(nullptr, {[&] { return ++started, first; }, [&] { return ++started, Promise<>::Resolved(); }});
    EXPECT_EQ(started, 1);
    first.Resolve();
    EXPECT_EQ(started, 2);
}

} // namespace
} // namespace Palvo

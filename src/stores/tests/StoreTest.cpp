/*
 * Tests the base of the stores through a small store that holds one name. Queries wait until a
 * setup has finished; Refresh and Reload fetch the value, and SetUnlessRefused shows a change
 * before the server has agreed. The tests settle answers late, out of order or not at all, to see
 * which value wins and when a waiting query is let go.
 */
#include "stores/Store.h"

#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "foundation/contracts/SessionSignals.h"

#include <gtest/gtest.h>

#include <array>

namespace Palvo {
namespace {

// Makes the protected parts of Store reachable for the tests and leaves the server's answer to
// them.
struct NameStore : Store {
    explicit NameStore(PromiseTimerRunner& timers) : Store(timers) {}

    Promise<std::string> GetName() {
        return WhenSetup([this] { return Name.Get(); });
    }
    Promise<> Setup() {
        // Runs again for each further attempt and reads Answer at that moment, so a test can
        // change the answer between two attempts.
        return Refresh([this] { return ++Requests, Answer; },
                       [this](const std::string& name) {
                           // The name has to be in place before FinishSetup, since the waiting
                           // queries then read it.
                           Name.Set(name);
                           FinishSetup();
                       });
    }
    Promise<> Rename(const std::string& name, const Promise<>& request) {
        return SetUnlessRefused(Name, name, [&] { return request; });
    }
    // Does not add to Requests, which counts the attempts of Setup alone.
    Promise<> SetupAnew() {
        return Reload([this] { return Answer; },
                      [this](const std::string& name) {
                          Name.Set(name);
                          FinishSetup();
                      });
    }
    using Store::Changing;
    using Store::ForgetSetup;
    using Store::ForgetSetupAfter;

    Event<const std::string&> OnNameChanged;
    Watched<std::string> Name{OnNameChanged, "NameStore.OnNameChanged Invoke Failed"};
    Promise<std::string> Answer;
    int Requests = 0;
};

struct StoreTest : testing::Test {
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    NameStore Names{Timers};

    void Pass(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
    }
};

TEST_F(StoreTest, AnswersOnceItIsSetUp) {
    const auto name = Names.GetName();
    Names.Setup();
    EXPECT_TRUE(name.IsPending());
    Names.Answer.Resolve(std::string("Ada"));
    EXPECT_EQ(name.Value(), "Ada");
    EXPECT_EQ(Names.GetName().Value(), "Ada");
    Names.ForgetSetup();
    EXPECT_TRUE(Names.GetName().IsPending());
}

TEST_F(StoreTest, TriesAgainAfterAFailureAndKeepsWhatItHas) {
    const auto name = Names.GetName();
    const auto first = Names.Setup();
    first.Catch(nullptr, [](const std::exception&) {});
    Names.Answer.Reject(Error("offline"));
    EXPECT_TRUE(first.IsRejected());
    Names.Answer = Promise<std::string>::Resolved("Ada");
    // Six seconds are enough for the next attempt, which also answers the query that has waited
    // through the failure.
    Pass(6);
    EXPECT_EQ(name.Value(), "Ada");

    Names.Answer = Promise<std::string>::Rejected(Error("offline"));
    Names.Setup().Catch(nullptr, [](const std::exception&) {});
    // A failed refresh leaves an earlier setup valid, so the old name is still given.
    EXPECT_EQ(Names.GetName().Value(), "Ada");
    Names.Answer = Promise<std::string>::Resolved("Bea");
    Pass(6);
    EXPECT_EQ(Names.GetName().Value(), "Bea");
    Pass(60);
    // Two setups with one further attempt each make 4; after a success nothing more is asked, even
    // in 60 seconds.
    EXPECT_EQ(Names.Requests, 4);
}

TEST_F(StoreTest, IgnoresAnAnswerThatANewerOneOvertook) {
    // This copy shares its state with the promise that the first Setup receives, so it can still
    // be resolved after Answer has been replaced.
    const Promise<std::string> slow = Names.Answer;
    Names.Setup();
    Names.Answer = Promise<std::string>::Resolved("new");
    Names.Setup();
    slow.Resolve(std::string("old"));
    EXPECT_EQ(Names.GetName().Value(), "new");
}

// Before it or meanwhile: nobody knows which of both the server has seen first.
TEST_F(StoreTest, AsksAgainWhenACommandHasOvertakenTheAnswer) {
    const Promise<std::string> slow = Names.Answer;
    const Promise<> setup = Names.Setup(), command;
    Names.Changing(command);
    command.Resolve();
    Names.Name.Set("by command");
    // Must come before the old answer, because dropping that answer leads to a new request at
    // once, which would otherwise get the same promise again.
    Names.Answer = {};
    slow.Resolve(std::string("old"));
    EXPECT_EQ(Names.Name.Get(), "by command");
    // The caller's promise follows the second request instead of ending with the dropped answer.
    EXPECT_TRUE(setup.IsPending());
    Names.Answer.Resolve(std::string("new"));
    EXPECT_TRUE(setup.IsResolved());
    EXPECT_EQ(Names.GetName().Value(), "new");
    EXPECT_EQ(Names.Requests, 2);
}

TEST_F(StoreTest, LetsQueriesWaitForAReloadAndThenAnswersInAnyCase) {
    Names.Answer.Resolve(std::string("Ada"));
    Names.Setup();
    Names.Answer = {};
    Names.SetupAnew();
    const auto fresh = Names.GetName();
    EXPECT_TRUE(fresh.IsPending());
    Names.Answer.Resolve(std::string("Bea"));
    EXPECT_EQ(fresh.Value(), "Bea");

    Names.Answer = {};
    Names.SetupAnew().Catch(nullptr, [](const std::exception&) {});
    const auto last = Names.GetName();
    // A failed reload also releases the queries, with the name from before.
    Names.Answer.Reject(Error("offline"));
    EXPECT_EQ(last.Value(), "Bea");
}

TEST_F(StoreTest, AnswersFromWhatItHasWhenAReloadTakesLong) {
    Names.SetupAnew();
    const auto first = Names.GetName();
    Pass(11);
    // The time limit applies only if there is an older value to fall back on.
    EXPECT_TRUE(first.IsPending()) << "there is nothing yet";
    Names.Answer.Resolve(std::string("Ada"));

    Names.Answer = {};
    Names.SetupAnew();
    const auto name = Names.GetName();
    Pass(6);
    // A second reload must not restart the wait: the query is answered after 6 and 5 seconds,
    // though the newer reload is only 5 seconds old.
    Names.SetupAnew(); // which has a reason of its own
    EXPECT_TRUE(name.IsPending());
    Pass(5);
    EXPECT_EQ(name.Value(), "Ada");
    Names.Answer.Resolve(std::string("Bea"));
    EXPECT_EQ(Names.GetName().Value(), "Bea");
}

TEST_F(StoreTest, ForgetsAtTheFirstLogoutAndDropsWhatIsOnItsWay) {
    LogoutSignal logout;
    Names.ForgetSetupAfter(logout);
    Names.Setup();
    logout.Fire();
    // The request was sent before the logout, so its answer no longer sets the store up.
    Names.Answer.Resolve(std::string("Ada"));
    EXPECT_TRUE(Names.GetName().IsPending());
    Names.Setup();
    // The registration was used up by the first signal, so this one leaves the name alone.
    logout.Fire();
    EXPECT_EQ(Names.GetName().Value(), "Ada");
}

TEST_F(StoreTest, TakesARefusedChangeBack) {
    Names.Name.Set("Ada");
    std::string heard;
    Names.OnNameChanged.Subscribe(nullptr, [&](const std::string& name) { heard += name + " "; });
    const Promise<> refused, overtaken;
    Names.Rename("Bea", refused).Catch(nullptr, [](const std::exception&) {});
    refused.Reject(Error("taken"));
    EXPECT_EQ(heard, "Bea Ada ");
    Names.Rename("Cleo", overtaken).Catch(nullptr, [](const std::exception&) {});
    // A newer value has replaced "Cleo", so the refusal has nothing to take back and must not
    // restore "Ada".
    Names.Name.Set("Dora");
    overtaken.Reject(Error("taken"));
    EXPECT_EQ(Names.Name.Get(), "Dora");
}

// In whatever order the answers come.
TEST_F(StoreTest, TakesChangesBackThatAreRefusedInARow) {
    // With the order 1, 0, 2 "Cleo" is refused while "Dora" is shown, then "Bea". When "Dora"
    // falls last, the name must return to "Ada", not to one of the refused names.
    for (const auto& order : {std::array{0, 1, 2}, {2, 1, 0}, {1, 0, 2}}) {
        Names.Name.Set("Ada");
        const Promise<> answers[3];
        const std::string names[] = {"Bea", "Cleo", "Dora"};
        for (int i = 0; i < 3; ++i)
            Names.Rename(names[i], answers[i]).Catch(nullptr, [](const std::exception&) {});
        for (const int i : order) answers[i].Reject(Error("taken"));
        EXPECT_EQ(Names.Name.Get(), "Ada");
    }
}

} // namespace
} // namespace Palvo

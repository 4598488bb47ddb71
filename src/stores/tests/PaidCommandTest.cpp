#include "stores/PaidCommand.h"

#include "core/tests/FakeTime.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using namespace std::string_literals;

// A shop that sells one thing. The server may carry the command out or not, and say so or not.
struct PaidCommandTest : testing::Test {
    enum Answer { Yes, No, TooLittle, Silence };
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    Scope Buyer;
    PaidCommand<int> Buy;
    Answer Answers = Yes, Knows = Yes;
    bool IsSold = false;
    std::string Log;

    template <class T> static Promise<T> Lost() {
        return Promise<T>::Rejected(HTTPErrorException(0, "No answer"));
    }
    Promise<int> Send(const std::string& what = "crate", const std::string& wish = "") {
        return Buy.Run(
            &Buyer, what,
            [this] {
                Log += "send ";
                if (Answers == Silence) return Lost<int>();
                if (Answers == Yes) return Promise<int>::Resolved(1);
                return Promise<int>::Rejected(ApiResponseException(
                    Answers == TooLittle ? ErrorTypeEnum::CapturingVillageWithInsufficientFunds
                                         : ErrorTypeEnum::InvalidRequestException));
            },
            [this] {
                Log += "ask ";
                using Found = std::optional<int>;
                return Knows == Silence ? Lost<Found>()
                                        : Promise<Found>::Resolved(IsSold ? Found(2) : Found());
            },
            wish);
    }
    void Pass(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            Time.Advance(1);
            Timers.Tick();
        }
    }
    std::string Play() {
        Log.clear();
        const auto bought = Send();
        const std::string end =
            bought.IsResolved() ? std::to_string(bought.Value()) : MessageOf(bought.Failure()).substr(0, 9);
        bought.Catch(nullptr, [](const std::exception&) {});
        return Log + end;
    }
};

TEST_F(PaidCommandTest, TellsTheTruthWhateverTheAnswer) {
    const struct {
        Answer Answers;
        bool IsSold;
        const char* Told;
    } cases[] = {{Yes, true, "send 1"},
                 {No, false, "send ask Api respo"},
                 {No, true, "send ask 2"},
                 {TooLittle, true, "send Api respo"}, // whatever looks like it
                 {Silence, false, "send ask No answer"},
                 {Silence, true, "send ask 2"}};
    for (const auto& each : cases) {
        Answers = each.Answers;
        IsSold = each.IsSold;
        EXPECT_EQ(Play(), each.Told);
    }
}

TEST_F(PaidCommandTest, TellsAFailureFromADoubt) {
    Answers = Silence;
    // The last two are not even sent, but the last one alone is something new.
    for (const auto& [knows, wish, isInDoubt] : {std::tuple(No, "one", false),
                                                 {Silence, "one", true},
                                                 {Silence, "one", true},
                                                 {Silence, "two", false}}) {
        Knows = knows;
        const auto failed = Send("cards", wish);
        const auto judged = failed.Catch(&Buyer, [](const InDoubtException&) { return 0; });
        EXPECT_EQ(judged.IsResolved(), isInDoubt);
    }
}

TEST_F(PaidCommandTest, AsksFirstAfterASilence) {
    Answers = Knows = Silence;
    EXPECT_EQ(Play(), "send ask No answer");
    EXPECT_EQ(Play(), "ask No answer");
    Knows = Answers = Yes;
    IsSold = true;
    EXPECT_EQ(Play(), "ask 2");
    EXPECT_EQ(Play(), "send 1");
}

// Later the player may have bought what looks like it. Once they have heard what became of it, the next one
// is another one.
TEST_F(PaidCommandTest, GoesOnAskingUntilSomebodyAnswers) {
    int told = 0;
    CommandNews::Instance().DoneAfterAll.Subscribe(&Buyer, [&told] { ++told; });
    for (const bool isSold : {false, true}) {
        IsSold = isSold;
        Answers = Knows = Silence;
        Play();
        Log.clear();
        Pass(6);
        Knows = Answers = Yes;
        Pass(10);
        EXPECT_EQ(Log, "ask ask ");
        EXPECT_EQ(told, isSold);
        EXPECT_EQ(Play(), "send 1");
    }
}

// Nobody has read the notice as soon as it comes.
TEST_F(PaidCommandTest, TakesAPressThatMeetsTheNewsForTheSame) {
    IsSold = true;
    for (const bool isRead : {false, true}) {
        bool isTold = false;
        Scope listener;
        CommandNews::Instance().DoneAfterAll.Subscribe(&listener, [&isTold] { isTold = true; });
        Answers = Knows = Silence;
        Play();
        Answers = Knows = Yes;
        while (!isTold) Pass(1);
        if (isRead) Pass(2);
        EXPECT_EQ(Play(), isRead ? "send 1" : "2");
        EXPECT_EQ(Play(), "send 1");
    }
}

TEST_F(PaidCommandTest, TakesALateYesForTheSameWishOnly) {
    IsSold = true;
    for (const std::string wish : {"one", "five"}) {
        Answers = Knows = Silence;
        for (const std::string& pressed : {"one"s, wish}) // the second is not even sent
            Send("cards", pressed).Catch(nullptr, [](const std::exception&) {});
        Answers = Knows = Yes;
        EXPECT_EQ(Send("cards", wish).Value(), wish == "one" ? 2 : 1);
    }
}

// Who presses once more is told of it, unless that was one of two quick taps.
TEST_F(PaidCommandTest, SendsOneAtATimeOfEach) {
    int told = 0;
    CommandNews::Instance().StillUnderWay.Subscribe(&Buyer, [&told] { ++told; });
    const Promise<int> answer;
    const auto send = [&](const std::string& what) {
        return Buy.Run(
            &Buyer, what, [&] { return Log += what, answer; }, [] { return Promise<std::optional<int>>(); });
    };
    const auto first = send("a");
    const auto second = send("a");
    EXPECT_THROW(std::rethrow_exception(second.Failure()), StillUnderWayException);
    EXPECT_EQ(told, 0);
    Pass(2);
    send("a");
    EXPECT_EQ(told, 1);
    send("b");
    EXPECT_TRUE(Buy.IsUnderWay("a"));
    answer.Resolve(3);
    EXPECT_EQ(first.Value(), 3);
    EXPECT_FALSE(Buy.IsUnderWay());
    send("a");
    EXPECT_EQ(Log, "aba");
}

} // namespace
} // namespace Palvo

/*
 * Checks RetrievePlayerRequest against a summoning tree whose answer the test settles itself.
 * Three cases run in turn: requests of which two are the player's, a request that is not, and a
 * service that fails. A counting log handler tells the last two apart, since both reject.
 */
#include "stores/empire/ISummoningTreeService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct FakeSummoningTree : ISummoningTreeService {
    Promise<Ref<SummoningTreeRetrieve>> Answer;
    Promise<Ref<SummoningTreeRetrieve>> RetrieveRequest() override { return Answer; }
    Promise<> DonateTroops(const OrderedMap<TroopTypeEnum, int32_t>&, const std::string&) override {
        return {};
    }
};

TEST(SummoningTree, FindsThePlayersRequest) {
    struct : ILoggingSystemHandler {
        int Count = 0;
        void Log(LogTypeEnum, const std::string&, const std::string&) override { ++Count; }
    } logged;
    const Log logging(logged);
    const auto ask = [](std::vector<TroopSummonRequest> requests) {
        FakeSummoningTree tree;
        auto answer = std::make_shared<SummoningTreeRetrieve>();
        for (const TroopSummonRequest& request : requests)
            answer->TroopSummonRequests.push_back(std::make_shared<TroopSummonRequest>(request));
        tree.Answer.Resolve(answer);
        return RetrievePlayerRequest(tree);
    };
    // Two requests are marked as the player's, and the first in order, b, has to win over c.
    EXPECT_EQ(ask({{"a"}, {.Id = "b", .IsPlayer = true}, {.Id = "c", .IsPlayer = true}}).Value()->Id, "b");

    const auto none = ask({{"a"}});
    none.Catch(nullptr, [](const Error&) {});
    EXPECT_TRUE(none.IsRejected());
    // Having no request rejects the promise but must not be logged. The count also covers the
    // successful call before it.
    EXPECT_EQ(logged.Count, 0);

    FakeSummoningTree offline;
    offline.Answer.Reject(Error("offline"));
    const auto failed = RetrievePlayerRequest(offline);
    failed.Catch(nullptr, [](const Error&) {});
    EXPECT_EQ(MessageOf(failed.Failure()), "offline");
    EXPECT_EQ(logged.Count, 1);
}

} // namespace
} // namespace Palvo

#include "ClientOnServer.h"

#include "army/Battles.h"
#include "social/Friends.h"

#include "engine/tools/ViewCheck.h"
#include "screens/events/ContestPrizeDetailsViewModel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/social/LeaderboardViewModel.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/tests/FakeEvents.h"
#include "ui/ErrorNotices.h"

#include <set>

namespace LocalServer {
namespace {

struct LeaderboardFakes {
    FakeScreenHost Map;
    FakeEvents Contests;

    void Install(Container& services) {
        services.Bind<IEventsProvider>().ToInstance(Contests);
        services.Bind<Navigator>().ToInstance(Map.Navigator);
        services.Bind<GameStateSignal>().ToInstance(Map.Modules);
        BindTravel(services);
        services.BindEach<ErrorNotices, ProfileStatsViewModel, ContestPrizeDetailsViewModel,
                          LeaderboardPlaceViewModel::Needs, LeaderboardViewModel>();
    }
};

struct LeaderboardsOnServerTest : LeaderboardFakes, ClientOnServer {
    LeaderboardViewModel& Boards = Services.Resolve<LeaderboardViewModel>();

    LeaderboardsOnServerTest() : ClientOnServer([this](Container& services) { Install(services); }) {}

    // Looks at both lists, and tells what was downloaded for that.
    std::string Look() {
        News.clear();
        for (const int tab : {0, 1}) {
            Boards.OnTabPressed(tab);
            Pass(1);
        }
        std::string downloaded;
        for (const std::string& news : News)
            if (news.starts_with("Downloaded: ")) downloaded += news.substr(12) + " ";
        return downloaded;
    }
    void Change(Arguments wishes) {
        Pass(2); // dates of change count seconds
        EXPECT_EQ(Routes.Answer({"GET", "control/leaderboard", std::move(wishes)}).Body, "ok");
    }
};

TEST_F(LeaderboardsOnServerTest, FetchesOnlyWhatHasChanged) {
    EXPECT_EQ(Look(), "leaderboard empire-leaderboard ");
    EXPECT_EQ(ViewFaults(Boards), "");
    const auto* first = &Boards.TopCrownEntries()[0];
    EXPECT_EQ(Look(), "");
    Change({{"board", "empire-leaderboard"}, {"name", "The Rooks"}, {"value", "20000"}});
    EXPECT_EQ(Look(), "empire-leaderboard ");
    EXPECT_EQ(Boards.TopEmpireEntries()[0].GetUsername(), "The Rooks");
    EXPECT_EQ(&Boards.TopCrownEntries()[0], first);
}

TEST_F(LeaderboardsOnServerTest, KeepsTheLastGoodList) {
    Look();
    for (const char* text : {"<html>", "[]", "{\"TopCrownEmpires\": 3}", "{}"}) {
        Change({{"board", "empire-leaderboard"}, {"text", text}});
        Look();
        EXPECT_EQ(Boards.TopEmpireEntries().Count(), Game.Empires().size()) << text;
    }
}

TEST_F(LeaderboardsOnServerTest, WhoeverStandsThereCanBeVisited) {
    Look();
    std::set<QString> names;
    EXPECT_GT(Boards.TopCrownEntries().Count(), 10u);
    for (const auto& row : Boards.TopCrownEntries()) {
        SavedPlayer* player = FindByName(Game, row->GetUsername().toStdString());
        ASSERT_TRUE(player) << row->GetUsername().toStdString();
        EXPECT_FALSE(player->BaseId.empty() || player->Buildings.empty());
        EXPECT_EQ(row->GetLeaderboardValue(), FightsOf(*player).Crowns);
        names.insert(row->GetUsername());
    }
    EXPECT_EQ(names.size(), Boards.TopCrownEntries().Count());
    EXPECT_EQ(Services.Resolve<IPlayerProfile>().GetTotalCrowns().Value(), FightsOf(Player).Crowns);
}

} // namespace
} // namespace LocalServer

#pragma once

#include "api/contracts/IApiClientLeaderboard.h"
#include "api/records/social/Leaderboard.h"
#include "stores/social/ILeaderboardProvider.h"

#include <string>

namespace Palvo {

template <class Routes, class Entry, class... Args>
class LeaderboardProviderBridge : public ILeaderboardProvider<Entry, Args...> {
public:
    Promise<DateTime> GetLastUpdatedAt(const Args&... args) override { return _routes.Head(args...); }
    Promise<Ref<Leaderboard<Entry>>> GetLeaderboard(const Args&... args) override {
        return _routes.Get(args...);
    }

protected:
    explicit LeaderboardProviderBridge(const Routes& routes) : _routes(routes) {}

private:
    const Routes& _routes;
};

// Players and empires by their crowns, players by what they have gathered in the seasonal contest, and
// empires by the land that they hold.

struct PlayerLeaderboardProviderBridge final
    : LeaderboardProviderBridge<IApiClientLeaderboard, LeaderboardEntry> {
    explicit PlayerLeaderboardProviderBridge(IApiClientLeaderboard& api) : LeaderboardProviderBridge(api) {}
};

struct EmpireLeaderboardProviderBridge final
    : LeaderboardProviderBridge<IApiClientLeaderboardEmpires, EmpireLeaderboardEntry> {
    explicit EmpireLeaderboardProviderBridge(IApiClientLeaderboard& api)
        : LeaderboardProviderBridge(api.Empires) {}
};

struct SeasonalLeaderboardProviderBridge final
    : LeaderboardProviderBridge<IApiClientLeaderboardSeasonal, SeasonalLeaderboardEntry, std::string> {
    explicit SeasonalLeaderboardProviderBridge(IApiClientLeaderboard& api)
        : LeaderboardProviderBridge(api.Seasonal) {}
};

struct TerritoryWarsLeaderboardProviderBridge final
    : LeaderboardProviderBridge<IApiClientLeaderboardTerritoryWars, TerritoryWarsLeaderboardEntry> {
    explicit TerritoryWarsLeaderboardProviderBridge(IApiClientLeaderboard& api)
        : LeaderboardProviderBridge(api.TerritoryWars) {}
};

} // namespace Palvo

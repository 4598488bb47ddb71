#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"

namespace Palvo {

// The lists of the leaderboards, as links number them.
ENUMERATION(LeaderboardTab, TopCrownsPlayers = 0, TopEmpires = 1, TopSeasonalCollection = 2)

// Chooses the list that the leaderboards show, also before they open: they find the last choice here.
class LeaderboardTabSignal : public Signal<LeaderboardTab> {
public:
    LeaderboardTabSignal() {
        Subscribe(nullptr, [this](LeaderboardTab tab) { _currentTab = tab; });
    }
    LeaderboardTab CurrentTab() const { return _currentTab; }

private:
    LeaderboardTab _currentTab = LeaderboardTab::TopCrownsPlayers;
};

} // namespace Palvo

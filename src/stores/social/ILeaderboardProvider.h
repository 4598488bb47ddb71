#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
template <class T> struct Leaderboard;
}

namespace Palvo {

// One of the boards that the server publishes. Whoever holds one fetches it again only after its date of
// change has passed that of the copy. The board of the seasonal contest asks for the contest's event.
template <class Entry, class... Args> class ILeaderboardProvider {
public:
    virtual ~ILeaderboardProvider() = default;
    virtual Promise<DateTime> GetLastUpdatedAt(const Args&... args) = 0;
    virtual Promise<Ref<Leaderboard<Entry>>> GetLeaderboard(const Args&... args) = 0;
};

} // namespace Palvo

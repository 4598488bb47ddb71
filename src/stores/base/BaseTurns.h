#pragma once

#include "core/GridPosition.h"
#include "core/Promise.h"

#include <algorithm>
#include <set>
#include <utility>
#include <vector>

namespace Palvo {

// Tells the server of changes of the player's base in the order in which they are made, as far as it matters:
// a building can only go where another one has left, nothing can be moved before it stands, and a builder has
// to be free. So a change waits for the end of each earlier one that takes some of the same, however that
// ends.
//
//     return _turns.Take(this, {BaseTurns::Builders}, [=, this] { return _api.Put(id, request); });
class BaseTurns {
public:
    using Taken = std::set<GridPosition>; // cells of the base
    static constexpr GridPosition Builders = GridPosition::MaxValue();

    template <class Change> auto Take(Owner* owner, const Taken& taken, Change change) {
        std::erase_if(_underWay, [](const auto& earlier) { return !earlier.second.IsPending(); });
        std::vector<Promise<>> before;
        for (const auto& [takenBefore, end] : _underWay)
            if (std::ranges::any_of(taken, [&](GridPosition one) { return takenBefore.contains(one); }))
                before.push_back(end);
        const Promise<> end;
        _underWay.emplace_back(taken, end);
        return All(before).Then(owner, std::move(change)).Finally(owner, [end] { end.Resolve(); });
    }

private:
    std::vector<std::pair<Taken, Promise<>>> _underWay;
};

} // namespace Palvo

#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "core/Vector2.h"

#include <unordered_set>

namespace Palvo {

class IChannelEventService;
class ILocationService;
class IMapper;
class ITileEntityProvider;
class PromiseTimerRunner;
struct RefreshCurrentTileSignal;
struct UpdateOutpostCommandSignal;

// Hears from the server what changes on the tile on which the player stands, and loads it again: once a
// frame, however often it is told, and after a failure until it succeeds.
class TileRefreshCommandService final : public IInitializable, public ITickable, private Owner {
public:
    TileRefreshCommandService(IChannelEventService& channelEventService, ILocationService& locationService,
                              IMapper& mapper, ITileEntityProvider& tileEntityProvider,
                              RefreshCurrentTileSignal& refreshCurrentTileSignal, PromiseTimerRunner& timers);

    void Initialize() override;
    void Tick() override;

private:
    void FollowPlayer();

    IChannelEventService& _channelEventService;
    ILocationService& _locationService;
    IMapper& _mapper;
    ITileEntityProvider& _tileEntityProvider;
    PromiseTimerRunner& _timers;
    Vector2 _currentTileId{-999, -999}; // where no tile is
    std::unordered_set<Vector2> _mapTilesToRefresh;
};

// Passes on that an outpost has changed.
class OutpostRefreshCommandService final : private Owner {
public:
    OutpostRefreshCommandService(IChannelEventService& channelEventService,
                                 UpdateOutpostCommandSignal& updateOutpostCommandSignal);
};

} // namespace Palvo

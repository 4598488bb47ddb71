#include "modules/map/tiles/RefreshCommandServices.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "stores/map/MapSignals.h"

namespace Palvo {
namespace {

constexpr float SecondsBetweenTries = 5;

} // namespace

TileRefreshCommandService::TileRefreshCommandService(IChannelEventService& channelEventService,
                                                     ILocationService& locationService, IMapper& mapper,
                                                     ITileEntityProvider& tileEntityProvider,
                                                     RefreshCurrentTileSignal& refreshCurrentTileSignal,
                                                     PromiseTimerRunner& timers)
    : _channelEventService(channelEventService), _locationService(locationService), _mapper(mapper),
      _tileEntityProvider(tileEntityProvider), _timers(timers) {
    refreshCurrentTileSignal.Subscribe(this, [this] { _mapTilesToRefresh.insert(_currentTileId); });
}

void TileRefreshCommandService::Initialize() {
    _locationService.OnLocationChanged.Subscribe(this, [this] { FollowPlayer(); });
    _locationService.OnOriginSet.Subscribe(this, [this] { FollowPlayer(); });
    _channelEventService.OnTileRefreshCommand.Subscribe(this, [this](int32_t x, int32_t y) {
        _mapTilesToRefresh.insert({float(x), float(y)});
    });
    _channelEventService.OnReturned.Subscribe(this, [this] { _mapTilesToRefresh.insert(_currentTileId); });
}

void TileRefreshCommandService::FollowPlayer() {
    _locationService.GetTileIdPlayerIsOn().Then(this, [this](const Vector2& tile) {
        if (tile == _currentTileId) return;
        _currentTileId = tile;
        _channelEventService.SubscribeTileChannel(std::to_string(int32_t(tile.X)) +
                                                  std::to_string(int32_t(tile.Y)));
    });
}

void TileRefreshCommandService::Tick() {
    for (const Vector2& place : std::exchange(_mapTilesToRefresh, {}))
        if (IMapTile* tile = _mapper.TryGetTile(place))
            _tileEntityProvider.RefreshTileEntities(*tile).Catch(
                this, [this, place](const std::exception_ptr& error) {
                    Log::Exception(error, "TileRefreshCommandService.Tick Failed!");
                    _timers.Wait(this, SecondsBetweenTries).Then(this, [this, place] {
                        _mapTilesToRefresh.insert(place);
                    });
                });
}

OutpostRefreshCommandService::OutpostRefreshCommandService(
    IChannelEventService& channelEventService, UpdateOutpostCommandSignal& updateOutpostCommandSignal) {
    channelEventService.OnOutpostRefreshCommand.Subscribe(
        this, [&updateOutpostCommandSignal](const std::string& id) { updateOutpostCommandSignal.Fire(id); });
}

} // namespace Palvo

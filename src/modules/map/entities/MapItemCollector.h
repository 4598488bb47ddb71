#pragma once

#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapEntity.h"
#include "core/Container.h"
#include "core/Owner.h"

namespace Palvo {

class AntiCheatPopupViewModel;
class ErrorNotices;
class IEventsProvider;
class IMapper;
class ITileEntityProvider;
class MappingStateSignal;
class PromiseTimerRunner;

// Tells the server what the player picks up, and the player why it did not work. It goes on when the thing
// itself has left the map.
class MapItemCollector final : private Owner {
public:
    struct Needs {
        IApiClientTile& Api;
        ITileEntityProvider& Entities;
        Lazy<IMapper> Map;
        Lazy<IEventsProvider> Events;
        ErrorNotices& Notices;
        MappingStateSignal& State;
        AntiCheatPopupViewModel& Warning;
        PromiseTimerRunner& Timers;
    };
    explicit MapItemCollector(const Needs& needs) : _needs(needs) {}

    // What it was. The server's answer has been applied by then.
    Promise<Ref<LootcrateResourceCollection>> Ask(const MapEntity& item);
    void Collect(const Ref<MapEntity>& item);
    void Explain(const std::exception_ptr& error, const MapEntity& item);
    void Remove(const MapEntity& item, uint32_t elevation = 0);

private:
    const Needs _needs;
};

} // namespace Palvo

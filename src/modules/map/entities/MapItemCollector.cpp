#include "modules/map/entities/MapItemCollector.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/map/MappingState.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "modules/map/view/AntiCheatPopupViewModel.h"
#include "protocol/messages/Map.h"
#include "stores/events/IEventsProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

constexpr float untilItIsGone = 1; // in seconds

} // namespace

Promise<Ref<LootcrateResourceCollection>> MapItemCollector::Ask(const MapEntity& item) {
    return _needs.Api.Parcel.Item.Put(uint32_t(item.Location.X), uint32_t(item.Location.Y), item.ParcelId,
                                      item.EntityId);
}

void MapItemCollector::Collect(const Ref<MapEntity>& item) {
    Ask(*item).Catch(this, [this, item](const std::exception_ptr& error) { Explain(error, *item); });
}

void MapItemCollector::Explain(const std::exception_ptr& error, const MapEntity& item) {
    // It leaves the map in any case. If the server still has it, it comes back.
    _needs.Timers.Wait(this, untilItIsGone).Then(this, [this, place = item.Location] {
        if (IMapTile* tile = _needs.Map->TryGetTile(place)) {
            tile->SetETag("");
            tile->CheckForUpdates();
        }
    });
    const ApiResponseException* refusal = RefusalIn(error);
    if (!refusal) {
        Log::Exception(error, "MapItemCollector.Collect");
        _needs.Events->NotifyEventsShouldUpdate(); // which may have counted it
    } else if (refusal->ApiErrorType == ErrorTypeEnum::CollectingTileItemsAtHighRateException) {
        const auto* answer = refusal->ResponseData<CollectResourceProtoResponse>();
        _needs.Warning.SetWarningCount(answer ? answer->WarningCount : 0);
        _needs.State.FireIfOn(MappingState::Default, MappingState::AntiCheatPopup);
    } else if (refusal->ApiErrorType == ErrorTypeEnum::TileEntityHasMovedException) {
        _needs.Notices.Show("ErrorTypeEnum.5484",
                            "This item has moved. Map items change locations twice a day!");
    }
}

void MapItemCollector::Remove(const MapEntity& item, uint32_t elevation) {
    _needs.Entities
        .RemoveTileEntityAtElevation(int(item.Location.X), int(item.Location.Y), int(item.ParcelId),
                                     elevation)
        .Catch(this, [](const std::exception&) {}); // the server's list was faster
}

} // namespace Palvo

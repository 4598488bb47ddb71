#include "modules/map/entities/MapItemCollector.h"

#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/map/MappingState.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "modules/map/view/AntiCheatPopupViewModel.h"
#include "protocol/messages/Map.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

Promise<Ref<LootcrateResourceCollection>> MapItemCollector::Ask(const MapEntity& item) {
    return _needs.Api.Parcel.Item.Put(uint32_t(item.Location.X), uint32_t(item.Location.Y), item.ParcelId,
                                      item.EntityId);
}

void MapItemCollector::Collect(const Ref<MapEntity>& item) {
    Ask(*item).Catch(this, [this, item](const std::exception_ptr& error) { Explain(error, *item); });
}

void MapItemCollector::Explain(const std::exception_ptr& error, const MapEntity& item) {
    const ApiResponseException* refusal = RefusalIn(error);
    if (!refusal) {
        // Nobody knows whether the server has heard of it: the next look at the tile tells.
        Log::Exception(error, "MapItemCollector.Collect");
        if (IMapTile* tile = _needs.Map->TryGetTile(item.Location)) {
            tile->SetETag("");
            tile->CheckForUpdates();
        }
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

#include "stores/base/MoveBaseServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/Conversions.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "foundation/PalvoTime.h"
#include "protocol/messages/Base.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo {

void MoveBaseServiceBridge::Setup(const MoveBaseData& moveBase) {
    _moveBaseData = moveBase;
    FinishSetup();
}

Promise<> MoveBaseServiceBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->MoveBaseData); });
}

Promise<Ref<MapEntitySummary>> MoveBaseServiceBridge::MoveBase(int32_t xPosition, int32_t yPosition,
                                                               uint32_t parcelId) {
    UpdateBaseLocationProtoRequest request;
    request.TileLocation = std::to_string(xPosition) + "," + std::to_string(yPosition);
    request.ParcelId = parcelId;
    const auto use = [this](const Ref<MapEntitySummary>& base, const MoveBaseData& moveBase) {
        _playerBaseInfoProvider.Setup(base);
        Setup(moveBase);
        return base;
    };
    const auto send = [this, request, use, seen = _moveBaseData.MoveBaseResourceCosts] {
        if (_moveBaseData.MoveBaseResourceCosts != seen)
            return Promise<Ref<MapEntitySummary>>::Rejected(MovedAlreadyException());
        return _api.Base.Put(request).Then(this, [use](const UpdateBaseLocationProtoResponse& answer) {
            const auto moved = To<UpdateBaseLocationResponse>(answer);
            return use(moved.NewBaseInfo, {moved.ResourceCost, moved.UpdatedMoveBaseCostResetsAt});
        });
    };
    const Vector2 tile{float(xPosition), float(yPosition)};
    const std::string wish = *request.TileLocation + "," + std::to_string(parcelId);
    return _moves.Run(
        this, "", send,
        [this, tile, parcelId, use] {
            return _api.Get().Then(this,
                                   [tile, parcelId, use](const Ref<PlayerRetrieve>& player)
                                       -> std::optional<Ref<MapEntitySummary>> {
                                       const Ref<MapEntitySummary>& base = player->PlayerBaseInfo;
                                       if (!base || base->Location != tile || base->ParcelId != parcelId)
                                           return {};
                                       return use(base, *player->MoveBaseData);
                                   });
        },
        wish);
}

// A price that has run out is asked for again: taken for none, it would make the move look free.
Promise<std::optional<Resource>> MoveBaseServiceBridge::GetCost() {
    const bool isKnown = IsSetup() && _moveBaseData.MoveBaseResetTime > PalvoTime::UtcNow();
    return (isKnown ? Promise<>::Resolved() : Setup()).Then(this, [this] {
        const std::vector<Resource>& costs = _moveBaseData.MoveBaseResourceCosts;
        return costs.empty() ? std::nullopt : std::optional(costs.front());
    });
}

} // namespace Palvo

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
    return _api.Base.Put(request).Then(this, [this](const UpdateBaseLocationProtoResponse& answer) {
        const auto moved = To<UpdateBaseLocationResponse>(answer);
        _playerBaseInfoProvider.Setup(moved.NewBaseInfo);
        Setup({moved.ResourceCost, moved.UpdatedMoveBaseCostResetsAt});
        return moved.NewBaseInfo;
    });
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

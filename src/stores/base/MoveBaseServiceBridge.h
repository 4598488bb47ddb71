#pragma once

#include "api/records/base/ParcelBase.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/base/IMoveBaseService.h"

namespace Palvo {

class IPlayerBaseInfoProvider;
struct IApiClientPlayer;

class MoveBaseServiceBridge final : public IMoveBaseService, private Store {
public:
    MoveBaseServiceBridge(IApiClientPlayer& api, IPlayerBaseInfoProvider& playerBaseInfoProvider,
                          PromiseTimerRunner& timers)
        : Store(timers), _api(api), _playerBaseInfoProvider(playerBaseInfoProvider) {}

    Promise<> Setup() override;
    void Setup(const MoveBaseData& moveBase) override;
    Promise<Ref<MapEntitySummary>> MoveBase(int32_t xPosition, int32_t yPosition, uint32_t parcelId) override;
    Promise<std::optional<Resource>> GetCost() override;

private:
    IApiClientPlayer& _api;
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    MoveBaseData _moveBaseData;
    PaidCommand<Ref<MapEntitySummary>> _moves;
};

} // namespace Palvo

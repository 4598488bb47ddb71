#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

namespace Palvo::inline Api::inline Poco {
struct CreatedMapEntity;
}

namespace Palvo {

class IGreatHallProvider;
struct IApiClientPlayer;
struct IApiClientTile;

class PlayerBaseInfoProviderBridge final : public IPlayerBaseInfoProvider, private Store {
public:
    PlayerBaseInfoProviderBridge(IApiClientPlayer& api, IApiClientTile& tileApi,
                                 IGreatHallProvider& greatHallProvider, PromiseTimerRunner& timers)
        : Store(timers), _api(api), _tileApi(tileApi), _greatHallProvider(greatHallProvider) {}

    void Setup(const Ref<MapEntitySummary>& baseSummary) override;
    Promise<> Setup() override;
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override;
    Promise<bool> HasBase() override;
    Promise<Ref<MapEntity>> CreateBase(int32_t tileIdX, int32_t tileIdY, int32_t parcelId) override;

private:
    using Created = Ref<CreatedMapEntity>;
    Promise<std::optional<Created>> FindBase();

    IApiClientPlayer& _api;
    IApiClientTile& _tileApi;
    IGreatHallProvider& _greatHallProvider;
    Ref<MapEntitySummary> _baseSummary;
    PaidCommand<Created> _creation;
};

} // namespace Palvo

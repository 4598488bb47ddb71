#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/map/IOutlawTradeService.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;
struct IApiClientTile;

class OutlawTradeServiceBridge final : public IOutlawTradeService, private Store {
public:
    OutlawTradeServiceBridge(IApiClientTile& api, IApiClientPlayer& playerApi,
                             IPlayerInventory& playerInventory, PromiseTimerRunner& timers);

    Promise<Ref<OutlawShopItem>> GetShopItem(ItemTypeEnum itemType) override;
    Promise<std::vector<Ref<OutlawShopItem>>> GetShopItems(uint32_t tileIdX, uint32_t tileIdY,
                                                           int32_t parcelId,
                                                           const std::string& buildingId) override;
    Promise<Ref<OutlawPurchase>> OutlawTrade(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                             const std::string& buildingId, const OutlawShopItem& shopItem,
                                             int32_t count) override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;
    Promise<int32_t> GetTradeableAmount(ItemTypeEnum itemType) override;

private:
    IApiClientTile& _api;
    IApiClientPlayer& _playerApi;
    IPlayerInventory& _playerInventory;
    std::vector<Ref<OutlawShopItem>> _shopItems;
    unsigned _openings = 0; // of shops, so that a late answer is known
    PaidCommand<Ref<OutlawPurchase>> _trades{Orders};
};

} // namespace Palvo

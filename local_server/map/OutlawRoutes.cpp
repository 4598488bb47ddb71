#include "map/OutlawRoutes.h"
#include "inventory/TradeBonus.h"
#include "world/Figures.h"

#include "protocol/messages/Map.h"

namespace LocalServer {
namespace {

struct Ware {
    std::string Id;
    ItemTypeEnum Type;
    i32 Count;
    std::vector<std::pair<ItemTypeEnum, i32>> Resources;
    std::vector<std::pair<ItemTypeEnum, u32>> Items;
};

std::vector<OutlawShopItemProto> Wares() {
    static const auto wares = ReadFigures<std::vector<Ware>>("Outlaw");
    std::vector<OutlawShopItemProto> items;
    for (const Ware& ware : wares) {
        OutlawShopItemProto& item = items.emplace_back();
        item.ItemId = ware.Id;
        item.ItemType = u32(ware.Type);
        item.ItemCount = ware.Count;
        for (const auto& [type, amount] : ware.Resources) item.ResourceCost.push_back({u32(type), amount, 0});
        for (const auto& [type, count] : ware.Items) item.ItemCost.push_back(ItemsOf(type, count));
    }
    return items;
}

void ShowShop(Call&, GetOutlawProtoResponse& response) { response.ShopItems = Wares(); }

void Trade(Call& call, PurchaseOutlawShopItemProtoResponse& response) {
    const auto wish = call.Body<PurchaseOutlawShopItemProtoRequest>();
    response.ShopItems = Wares();
    const auto item = std::ranges::find(response.ShopItems, wish.ItemId, &OutlawShopItemProto::ItemId);
    if (item == response.ShopItems.end() || wish.ItemCount < 1 || wish.ItemCount > 999)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    std::vector<ResourceProto> resources = item->ResourceCost;
    for (ResourceProto& part : resources) part.ResourceValue *= wish.ItemCount;
    std::vector<InventoryItemProto> items = item->ItemCost;
    for (InventoryItemProto& part : items) part.Count *= u32(wish.ItemCount);
    Spend(call.Player, items, ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, resources, ErrorTypeEnum::InvalidRequestException);
    const auto brought = u32(item->ItemCount * wish.ItemCount);
    response.TransactionId = OfferBonus(call, ItemTypeEnum(item->ItemType), brought);
    ItemOf(call.Player, ItemTypeEnum(item->ItemType)).Count += brought;
}

} // namespace

void AddOutlawRoutes(PlayerRoutes& routes) {
    const char* const shop = "api/tile/{x},{y}/parcel/{parcel}/outlaw/{id}";
    routes.On("GET", shop, ShowShop);
    routes.On("PUT", shop, Trade);
}

} // namespace LocalServer

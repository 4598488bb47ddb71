#include "shop/PhoneStore.h"
#include "shop/Shop.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace LocalServer {
namespace {

Response ShowProducts(const World& world) {
    nlohmann::json products = nlohmann::json::array();
    for (const PurchasableItemProto& item : PurchasableItems(world, {}))
        products.push_back({{"Id", item.AndroidProductId.value_or("")},
                            {"Title", item.Title.value_or("")},
                            {"Description", item.Description.value_or("")},
                            {"PriceText", "$" + PriceOf(item)},
                            {"Price", PriceOf(item)},
                            {"CurrencyCode", "USD"}});
    return Response::Json(products.dump());
}

// An order that comes twice is paid for once.
Response TakeOrder(World& world, SavedPlayer& player, const std::string& body) {
    Receipt receipt;
    try {
        const auto order = nlohmann::json::parse(body);
        receipt = {order.at("Id").get<std::string>(), order.at("ProductId").get<std::string>(),
                   order.at("SelectedItems").get<std::vector<u32>>()};
    } catch (const nlohmann::json::exception&) {
        return {400, "This is no order.", "text/plain", {}};
    }
    std::vector<std::string>& paid = ShopOf(player).PaidOrders;
    if (std::ranges::find(paid, receipt.Id) == paid.end()) {
        if (const auto reason = ReasonAgainst(world, player, receipt)) {
            world.Tell("Refused: " + player.NickName + ", " + receipt.ProductId + ". " + *reason);
            return {409, *reason, "text/plain", {}};
        }
        paid.push_back(receipt.Id);
        world.Tell("Payment: " + player.NickName + " pays for " + receipt.ProductId);
    }
    if (Redeem(world, player, receipt))
        world.Tell("Grant: " + player.NickName + " gets " + receipt.ProductId);
    world.Save();
    return Response::Text("Paid");
}

} // namespace

void AddPhoneStore(Router& router, Faults& faults, World& world) {
    router.On("GET", "store/products", [&](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        return ShowProducts(world);
    });
    router.On("POST", "store/purchases", [&](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        SavedPlayer* player = world.FindByToken(request.BearerToken());
        if (!player) return {401, "", "text/plain", {}};
        return TakeOrder(world, *player, request.Body);
    });
}

} // namespace LocalServer

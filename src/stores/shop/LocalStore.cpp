#include "stores/shop/LocalStore.h"

#include "core/Errors.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"
#include "engine/contracts/IPreferences.h"
#include "foundation/Configuration.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "stores/Lists.h"

namespace Palvo {
namespace {

constexpr const char* OrdersKey = "LocalStore.Orders";
constexpr float LongestPayment = 4; // seconds
constexpr int MostTries = 2;

std::string Address(const std::string& path) {
    return ResolveUri(Configuration::CurApiManifestUrl(), "../store/" + path);
}

} // namespace

LocalStore::LocalStore(IHttpTransport& transport, IDialogService& dialogs, IJwtProvider& jwtProvider,
                       IPreferences& preferences)
    : _transport(transport), _dialogs(dialogs), _jwtProvider(jwtProvider), _preferences(preferences) {
    try {
        ReadJson(_preferences.GetString(OrdersKey, "[]"), _orders);
    } catch (const std::exception& error) {
        Log::Exception(error, "LocalStore - The orders cannot be read");
        _orders.clear();
    }
}

void LocalStore::SaveOrders() {
    nlohmann::json orders = nlohmann::json::array();
    for (const Order& order : _orders)
        orders.push_back({{"Id", order.Id},
                          {"PlayerId", order.PlayerId},
                          {"ProductId", order.ProductId},
                          {"SelectedItems", order.SelectedItems}});
    _preferences.SetString(OrdersKey, orders.dump());
    _preferences.Save();
}

Promise<std::vector<StoreProduct>> LocalStore::GetProducts(const std::vector<std::string>& productIds) {
    return _transport.Send({.Url = Address("products"), .TimeoutSeconds = LongestPayment})
        .Then(this, [productIds](const HttpResponse& response) {
            if (!response.IsSuccess()) throw Error("There is no local server that sells anything");
            std::vector<StoreProduct> products;
            ReadJson(response.Body, products);
            std::erase_if(products, [&](const StoreProduct& product) {
                return std::ranges::find(productIds, product.Id) == productIds.end();
            });
            return products;
        });
}

Promise<StorePurchase> LocalStore::Buy(const std::string& productId,
                                       const std::vector<ItemTypeEnum>& selectedItems) {
    const std::string playerId = _jwtProvider.PlayerId().value_or("");
    // What the player has confirmed already is not paid for again.
    for (const Order& order : _orders)
        if (order.ProductId == productId && order.PlayerId == playerId) return Send(order, MostTries);
    Order order{NewGuid(), playerId, productId, {}};
    for (const ItemTypeEnum item : selectedItems) order.SelectedItems.push_back(int32_t(item));
    return GetProducts({productId})
        .Then(this,
              [this](const std::vector<StoreProduct>& products) {
                  if (products.empty()) throw Error("The local server does not sell this");
                  return Ask(products[0]);
              })
        .Then(this, [this, order](bool isConfirmed) {
            if (!isConfirmed) throw UserCanceledException("User Cancelled.");
            _orders.push_back(order);
            SaveOrders();
            return Send(order, MostTries);
        });
}

Promise<bool> LocalStore::Ask(const StoreProduct& product) {
    return _dialogs.DisplayAlert(product.Title,
                                 "Buy this for " + product.PriceText +
                                     "?\nThis is for trying the game: no real money is taken.",
                                 "Buy", "Cancel", false);
}

Promise<StorePurchase> LocalStore::Send(const Order& order, int tries) {
    const nlohmann::json body = {
        {"Id", order.Id}, {"ProductId", order.ProductId}, {"SelectedItems", order.SelectedItems}};
    return _transport
        .Send({.Method = HttpMethod::Post,
               .Url = Address("purchases"),
               .Headers = {{"Authorization", "Bearer " + _jwtProvider.PlayerJwt()}},
               .Body = body.dump(),
               .TimeoutSeconds = LongestPayment})
        .Then(this, [this, order, tries](const HttpResponse& response) {
            if (response.IsSuccess()) return Promise<StorePurchase>::Resolved(StorePurchase{order.Id});
            // Whether the server has heard of it, nobody knows.
            if (response.End != HttpEnd::Finished || response.Status >= 500 || response.Status == 401)
                return tries > 1 ? Send(order, tries - 1)
                                 : Promise<StorePurchase>::Resolved(StorePurchase{order.Id, false});
            Finish(order.Id);
            return Promise<StorePurchase>::Rejected(Error("The store refuses: " + response.Body));
        });
}

Promise<std::vector<StorePurchase>> LocalStore::GetUnfinished() {
    std::vector<Promise<StorePurchase>> answers;
    for (const Order& order : std::vector(_orders))
        if (order.PlayerId == _jwtProvider.PlayerId())
            answers.push_back(Send(order, 1).Catch(this, [this, id = order.Id](const std::exception&) {
                // The player was told that it would arrive. The shop counts it as bought until it has looked
                // again, as it does after each that is paid.
                _dialogs.DisplayAlert("Purchase Failed.", "The store has refused it. You have not paid.",
                                      false, false);
                return StorePurchase{id};
            }));
    return All(answers);
}

void LocalStore::Finish(const std::string& purchaseId) {
    std::erase_if(_orders, [&](const Order& order) { return order.Id == purchaseId; });
    SaveOrders();
}

} // namespace Palvo

#include "api/records/shop/Ads.h"
#include "api/records/shop/Lumora.h"
#include "api/records/shop/Shop.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shop.h"

namespace Palvo {

void HttpApiClient::TieShopRoutes() {
    ROUTE(Player.Shop.Get, "api/player/shop", {2, 0.2f, WhenSettled}, As<ShopRetrieveProtoResponse>)
    ROUTE(Player.Shop.Items.Put, "api/player/shop/items/{itemId}", Paid(2, 0.2f),
          As<ShopItemPurchaseProtoResponse>)
    ROUTE(Player.Shop.SpecialOffers.Get, "api/player/shop/specialOffers", {4, 0.2f},
          As<SpecialOffersRetrieveProtoResponse>)
    ROUTE(Player.Shop.SpecialOffers.Put, "api/player/shop/specialOffers/{purchaseId}", {2, 0.2f},
          As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Ad.Post, "api/player/ads/{adType}", Paid(2, 0.2f, WhenSettled),
          As<CreateAdInstanceProtoResponse>, In<CreateAdInstanceProtoRequest>)

    ROUTE(Player.Lumora.Profile.Get, "api/player/lumora/profile", {5, 0.4f},
          &LumoraUserRetrieveProtoResponse::LumoraUserId)
    ROUTE(Player.Lumora.Cards.Get, "api/player/lumora/cards/", {3, 0.4f},
          &LumoraUserCardsRetrieveProtoResponse::UserCards)
    ROUTE(Player.Lumora.Cards.Delete, "api/player/lumora/cards/{cardId}", {3, 0.4f},
          As<RemoveLumoraCardProtoResponse>)
}

} // namespace Palvo

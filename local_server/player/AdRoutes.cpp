#include "empire/Houses.h"
#include "empire/ImperialCity.h"
#include "inventory/TradeBonus.h"
#include "player/Ads.h"
#include "shop/Shop.h"

#include "core/Base64.h"

#include <cmath>
#include <memory>

namespace LocalServer {
namespace {

struct {
    AdTypeEnum Ad;
    ItemTypeEnum Resource;
    TimeSpan Length;
} const Boosts[] = {{AdTypeEnum::BoostTaxProduction, ItemTypeEnum::Gold, TaxBoostOfAnAd},
                    {AdTypeEnum::BoostWoodProduction, ItemTypeEnum::Wood, TimeSpan::FromMinutes(30)},
                    {AdTypeEnum::BoostStoneProduction, ItemTypeEnum::Stone, TimeSpan::FromMinutes(30)}};
const TimeSpan RestOfTokenAds = TimeSpan::FromHours(2);

bool IsForTrade(AdTypeEnum kind) {
    return kind == AdTypeEnum::BoostOutlawTrade || kind == AdTypeEnum::BoostCraftCollection ||
           kind == AdTypeEnum::BoostExchangeCollection;
}

// A boost counts from when the ad was asked for, and so does the wait for the next tokens.
void Reward(SavedPlayer& player, AdTypeEnum kind, DateTime now, DateTime askedForAt) {
    if (kind == AdTypeEnum::BoostTokenCollection && !player.LastExchangeId.empty()) {
        GiveAll(player, ItemTypeEnum::Token, i32(std::ceil(player.LastExchangeTokens * BonusOfAnAd)));
        player.LastExchangeId.clear(); // once
    }
    if (IsForTrade(kind)) RewardTrade(player);
    if (kind == AdTypeEnum::GenerateTokens && askedForAt >= player.TokenAdAt) {
        GiveAll(player, ItemTypeEnum::Token, TokensOfAnAd);
        player.TokenAdAt = askedForAt + RestOfTokenAds;
    }
    if (kind == AdTypeEnum::GenerateOutpostCard) ++ItemOf(player, ItemTypeEnum::OutpostCommonCaller).Count;
    if (kind == AdTypeEnum::RechargePet) ItemOf(player, ItemTypeEnum::PetAlpha).ActiveAt = now;
    for (const auto& [ad, resource, length] : Boosts)
        if (ad == kind) AddBoost(player, resource, 2, askedForAt, length, ItemTypeEnum(kind));
}

// It tells what the ad will bring once it is watched. Fuel does not wait for that.
void CreateAd(Call& call, CreateAdInstanceProtoResponse& response) {
    response.AdInstanceId = call.Game.NewId("ad");
    const auto kind = AdTypeEnum(call.From.Number("ad"));
    call.Player.Ads.push_back({*response.AdInstanceId, u32(kind), "", 0, call.Now});
    if (kind == AdTypeEnum::EnableBonfire)
        response.UpdatedBuildings = {
            DefendByAd(call, call.Body<CreateAdInstanceProtoRequest>().BuildingId.value_or(""))};
    SavedPlayer rewarded = call.Player;
    Reward(rewarded, kind, call.Now, call.Now);
    for (const auto& [ad, resource, length] : Boosts) {
        if (ad != kind) continue;
        response.TaxBoostEndAt = call.Now + length;
        response.UpdatedActiveBoosts = rewarded.Boosts;
        response.TaxBoostStartAt = response.TaxLastCollectedAt = call.Now;
        response.TaxBoostMultiplier = 2;
        response.TaxReserve = rewarded.TaxReserve;
    }
    if (kind == AdTypeEnum::BoostEmpireBattleStarShipment)
        call.Player.Ads.back().Prize = DrawForAd(call, response);
    if (kind == AdTypeEnum::BoostTokenCollection || IsForTrade(kind)) {
        const auto exchange = call.Body<CreateAdInstanceProtoRequest>().TransactionId;
        const std::string& last = IsForTrade(kind) ? call.Player.LastTradeId : call.Player.LastExchangeId;
        if (!exchange || exchange->empty() || *exchange != last)
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
    }
    if (kind == AdTypeEnum::GenerateTokens) {
        if (call.Player.TokenAdAt > call.Now)
            throw Refusal(ErrorTypeEnum::AttemptingToWatchUnRespawnedGenerateTokensAdException);
        response.RewardRespawnsAt = rewarded.TokenAdAt;
    }
    if (kind == AdTypeEnum::GenerateOutpostCard &&
        std::ranges::any_of(call.Player.Items, [](const InventoryItemProto& item) {
            return item.Count > 0 && item.ItemType >= u32(ItemTypeEnum::OutpostCommonCaller) &&
                   item.ItemType <= u32(ItemTypeEnum::OutpostLegendaryCaller);
        }))
        throw Refusal(ErrorTypeEnum::WatchingGenerateOutpostCardAdWhileHavingOutpostCards);
}

// The network's server calls: each ad is paid for once, and only to the player for whom it was registered.
Response Verify(World& world, const Request& request) {
    AdCallbackProto callback;
    try {
        callback = Serializer::Deserialize<AdCallbackProto>(Palvo::FromBase64(request.Query.at("payload")));
    } catch (const std::exception&) {
        return {400, "This is no payload", "text/plain", {}};
    }
    SavedPlayer* player = world.FindPlayer(callback.PlayerId.value_or(""));
    if (!player) return {404, "There is no such player", "text/plain", {}};
    const auto ad = std::ranges::find(player->Ads, callback.AdInstanceId.value_or(""), &SavedAd::Id);
    if (ad == player->Ads.end()) {
        world.Tell("Ad: confirmed again, " + player->NickName + " gets nothing");
        return {409, "This ad is paid for", "text/plain", {}};
    }
    Reward(*player, AdTypeEnum(ad->Type), world.Now(), ad->AskedForAt);
    if (ad->Prize) RewardSpin(world, *player, ad->Prize);
    if (AdTypeEnum(ad->Type) == AdTypeEnum::BoostImperialBuildingDonation) RewardGift(world, *player);
    if (!ad->ShopItemId.empty()) GiveDeal(*player, ad->ShopItemId, world.Now());
    world.Tell("Ad: " + player->NickName + " has watched " + ad->Id);
    player->Ads.erase(ad);
    ++player->InventoryVersion;
    world.Save();
    return Response::Text("ok");
}

} // namespace

void AddAdRoutes(PlayerRoutes& routes) { routes.On("POST", "api/player/ads/{ad}", CreateAd); }

void AddAdNetwork(Router& router, World& world) {
    const auto state = std::make_shared<std::string>("ready");
    router.On("GET", "control/ads", [state](const Request& request) {
        const std::string wanted = ValueOf(request.Query, "are");
        *state = wanted.empty() ? "ready" : wanted;
        return Response::Text(*state);
    });
    router.On("GET", "ads/next", [state](const Request&) {
        return *state == "none" ? Response::NotFound() : Response::Text(*state);
    });
    router.On("GET", "api/ad/tapdaq/instance",
              [&world](const Request& request) { return Verify(world, request); });
}

} // namespace LocalServer

#include "inventory/TradeBonus.h"
#include "map/LandRoutes.h"
#include "player/Avatars.h"
#include "shop/Shop.h"
#include "world/Calendar.h"
#include "world/PlayerRoutes.h"

#include <algorithm>

namespace LocalServer {
namespace {

void RetrieveInventory(Call& call, InventoryItemsRetrieveProtoResponse& response) {
    response.InventoryItems = call.Player.Items;
    std::erase_if(response.InventoryItems, [](const InventoryItemProto& item) { // they have no pet
        return item.ItemType == u32(ItemTypeEnum::PetAlpha) && item.Count == 0;
    });
    for (const auto& [key, stats] :
         {std::pair(ItemTypeEnum::TroopStats, true), {ItemTypeEnum::SpellStats, false}}) {
        InventoryItemStatsProto item;
        item.ItemType = u32(key);
        if (stats)
            item.TroopStats = AllTroopStats();
        else
            item.SpellStats = AllSpellStats();
        response.InventoryItemStats.push_back(item);
    }
    for (const auto& items : {ItemStats(), AvatarSkins()})
        response.InventoryItemStats.insert(response.InventoryItemStats.end(), items.begin(), items.end());
    for (const ParcelBuildingProto& building : call.Player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Barrack))
            response.PlayerBarracks.push_back(Shown(call.Player, building, call.Now));
    for (const auto& [rarity, cards] : CardsByRarity())
        for (const ItemTypeEnum card : cards) response.ItemRarityStats.Set(u32(card), u32(rarity));
    response.TroopsInBarracks = ArmyOf(call.Player).Revealed;
    response.TokenExchangeRates = TokenRates();
}

void RetrieveRates(Call& call, GetExchangeRatesProtoResponse& response) {
    response.ExchangeRates = TradeOffers(DayOf(call.Game, call.Now));
    response.SpecialOfferResetsAt = EndOfDay(call.Game, call.Now);
}

void Trade(Call& call, ApplyExchangeProtoResponse& response) {
    const auto body = call.Body<ApplyExchangeProtoRequest>();
    for (const ExchangeRateItemProto& rate : TradeOffers(DayOf(call.Game, call.Now))) {
        if (rate.InputItemType != body.InputItemType || rate.OutputItemType != body.OutputItemType) continue;
        if (body.OutputAmount <= 0 ||
            body.OutputAmount > RoomFor(call.Player, ItemTypeEnum(rate.OutputItemType)))
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
        const int64_t price =
            (int64_t(body.OutputAmount) * rate.InputAmount + rate.OutputAmount - 1) / rate.OutputAmount;
        Pay(call.Player, {{rate.InputItemType, i32(std::min<int64_t>(price, INT32_MAX)), 0}},
            ErrorTypeEnum::InsufficientResourcesToExchangeException);
        Give(call.Player, ItemTypeEnum(rate.OutputItemType), body.OutputAmount);
        response.TransactionId =
            OfferBonus(call, ItemTypeEnum(rate.OutputItemType), u32(body.OutputAmount * BonusOfAnAd));
        return;
    }
    throw Refusal(ErrorTypeEnum::UnknownExchangeRateException);
}

void ExchangeForTokens(Call& call, TokenExchangeProtoResponse& response) {
    std::vector<InventoryItemProto> items;
    int32_t tokens = 0;
    const map<u32, u32> rates = TokenRates();
    for (const auto& [type, count] : call.Body<TokenExchangeProtoRequest>().ItemsToExchange) {
        const u32* rate = rates.Find(type);
        if (!rate || count > 1000) throw Refusal(ErrorTypeEnum::UnsupportedItemExchangeTypeException);
        items.push_back(ItemsOf(ItemTypeEnum(type), count));
        tokens += i32(*rate * count);
    }
    Spend(call.Player, items, ErrorTypeEnum::InsufficientResourcesToExchangeException);
    GiveAll(call.Player, ItemTypeEnum::Token, tokens);
    response.TransactionId = call.Game.NewId("exchange");
    call.Player.LastExchangeId = response.TransactionId.value_or("");
    call.Player.LastExchangeTokens = tokens;
}

void Craft(Call& call, CraftInventoryItemProtoResponse& response) {
    const auto body = call.Body<CraftInventoryItemProtoRequest>();
    const auto spells = AllSpellStats();
    const auto* levels = spells.Find(body.ItemType);
    if (!levels || body.ItemCount < 1 || body.ItemCount > 1000)
        throw Refusal(ErrorTypeEnum::CraftingInvalidInventoryItemException);
    std::vector<InventoryItemProto> cost = levels->begin()->second->CraftItemCost;
    for (InventoryItemProto& part : cost) part.Count *= u32(body.ItemCount);
    Spend(call.Player, cost, ErrorTypeEnum::InsufficientMaterialsToCraftInventoryItemException);
    ItemOf(call.Player, ItemTypeEnum(body.ItemType)).Count += u32(body.ItemCount);
    response.TransactionId = OfferBonus(call, ItemTypeEnum(body.ItemType), u32(body.ItemCount + 1) / 2);
}

void SpeedUp(Call& call, const InventoryItemStatsProto& item, ApplyInventoryItemProtoRepsonse& response) {
    const auto body = call.Body<ApplyInventoryItemProtoRequest>();
    const bool isForTroops = body.SpeedupTargetType == u32(SpeedupTargetTypeEnum::Troop);
    ParcelBuildingProto* building =
        isForTroops ? nullptr : &call.Building(body.ParcelBuildingId.value_or(""));
    if (building ? building->LevelAvailableAt <= call.Now : call.Player.TrainingTroops.empty())
        throw Refusal(ErrorTypeEnum::RuneCompleteNonUpgradingLotBuildingException);
    if (body.IsPurchasingSingleUse)
        Pay(call.Player, item.SingleUseCost, ErrorTypeEnum::InsufficientRunesException);
    else
        Spend(call.Player, {ItemsOf(ItemTypeEnum(item.ItemType), 1)}, ErrorTypeEnum::InvalidRequestException);
    if (building) {
        building->LevelAvailableAt -= item.Duration;
        response.UpdatedParcelBuilding = Shown(call.Player, *building, call.Now);
        CatchUp(call.Player, call.Now); // a home may be ready
        response.UpdatedNextCitizenStartAt = call.Player.NextCitizenStartAt;
        response.UpdatedCitizenAvailableAt = call.Player.NextCitizenAvailableAt;
        return;
    }
    HurryTraining(call.Player, item.Duration, call.Now);
}

void ApplyItem(Call& call, ApplyInventoryItemProtoRepsonse& response) {
    const ItemTypeEnum type = call.ItemInPath();
    for (const InventoryItemStatsProto& item : ItemStats())
        if (item.ItemType == u32(type) && item.IsPurchasableForSingleUse)
            return SpeedUp(call, item, response);
    if (PlaceByCard(call, type, response) || WearAvatar(call, type)) return;
    if (type != ItemTypeEnum::PlayerRadiusBooster) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, {ItemsOf(type, 1)}, ErrorTypeEnum::InvalidRequestException);
    AddBoost(call.Player, ItemTypeEnum::None, 1.5, call.Now, TimeSpan::FromMinutes(10), type);
    response.UpdatedActiveBoosts = call.Player.Boosts;
}

} // namespace

void AddInventoryRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/inventory", RetrieveInventory);
    routes.OnTag("api/player/inventory", "x-inventory-etag",
                 [](const Call& call) { return InventoryTag(call.Player); });
    routes.On("GET", "api/player/inventory/resourceExchange", RetrieveRates);
    routes.On("PUT", "api/player/inventory/resourceExchange", Trade);
    routes.On("PUT", "api/player/inventory/tokenExchange", ExchangeForTokens);
    routes.On("PUT", "api/player/inventory/craft", Craft);
    routes.On("POST", "api/player/inventory/{item}", ApplyItem);
}

} // namespace LocalServer

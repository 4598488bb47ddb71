#include "PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/WorldMap.h"

namespace LocalServer {
namespace {

// Answers that need nothing but their header.
template <class Response> void Agree(Call&, Response&) {}

// Of the item kinds, troops and spells share their numbers.
ItemTypeEnum ItemOfPath(const Call& call) { return ItemTypeEnum(call.From.Number("item")); }

// Trade and crafts

void RetrieveRates(Call& call, GetExchangeRatesProtoResponse& response) {
    response.ExchangeRates = TradeOffers();
    response.SpecialOfferResetsAt = call.Now.Date() + TimeSpan::FromDays(1);
}

void Trade(Call& call, ApplyExchangeProtoResponse& response) {
    const auto body = call.Body<ApplyExchangeProtoRequest>();
    for (const ExchangeRateItemProto& rate : TradeOffers()) {
        if (rate.InputItemType != body.InputItemType || rate.OutputItemType != body.OutputItemType) continue;
        if (body.OutputAmount <= 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        const int64_t price =
            (int64_t(body.OutputAmount) * rate.InputAmount + rate.OutputAmount - 1) / rate.OutputAmount;
        Pay(call.Player, {{rate.InputItemType, i32(std::min<int64_t>(price, INT32_MAX)), 0}},
            ErrorTypeEnum::InsufficientResourcesToExchangeException);
        Give(call.Player, ItemTypeEnum(rate.OutputItemType), body.OutputAmount);
        response.TransactionId = call.Game.NewId("trade");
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
    Give(call.Player, ItemTypeEnum::Token, tokens);
    response.TransactionId = call.Game.NewId("exchange");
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
    response.TransactionId = call.Game.NewId("craft");
}

// Items

void UpgradeItem(Call& call, UpgradeInventoryItemProtoResponse&) {
    InventoryItemProto& item = ItemOf(call.Player, ItemOfPath(call));
    if (item.CurrentLevel >= HighestLevel) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, {ItemsOf(ItemOfPath(call), 5 * item.CurrentLevel)},
          ErrorTypeEnum::InsufficientMaterialsForBuildingException);
    ++item.CurrentLevel;
}

void ApplyItem(Call& call, ApplyInventoryItemProtoRepsonse& response) {
    const ItemTypeEnum type = ItemOfPath(call);
    if (type != ItemTypeEnum::PlayerRadiusBooster) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, {ItemsOf(type, 1)}, ErrorTypeEnum::InvalidRequestException);
    ResourceBoostItemProto boost;
    boost.BoostEndAt = call.Now + TimeSpan::FromMinutes(10);
    boost.BoostValue = 1.5;
    boost.BoostOperator = u32(BuffOperatorEnum::Multiplier);
    boost.SourceType = u32(type);
    std::erase_if(call.Player.Boosts, [&](const auto& old) { return old.SourceType == boost.SourceType; });
    call.Player.Boosts.push_back(boost);
    response.UpdatedActiveBoosts = call.Player.Boosts;
}

void EquipSpell(Call& call, SpellEquipProtoResponse&) {
    InventoryItemProto& spell = ItemOf(call.Player, ItemOfPath(call));
    if (spell.Count == 0) throw Refusal(ErrorTypeEnum::InvalidSpellTypeForArmyException);
    const auto wanted = call.From.Query.find("isEquipping");
    spell.IsEquipped = wanted != call.From.Query.end() && wanted->second == "True";
}

// The ad counts as watched when it is asked for.
void CreateAd(Call& call, CreateAdInstanceProtoResponse& response) {
    response.AdInstanceId = call.Game.NewId("ad");
    const auto kind = AdTypeEnum(call.From.Number("ad"));
    if (kind == AdTypeEnum::EnableBonfire)
        response.UpdatedBuildings = {
            DefendByAd(call, call.Body<CreateAdInstanceProtoRequest>().BuildingId.value_or(""))};
    const std::pair<AdTypeEnum, ItemTypeEnum> boosted[] = {
        {AdTypeEnum::BoostTaxProduction, ItemTypeEnum::Gold},
        {AdTypeEnum::BoostWoodProduction, ItemTypeEnum::Wood},
        {AdTypeEnum::BoostStoneProduction, ItemTypeEnum::Stone}};
    for (const auto& [ad, resource] : boosted) {
        if (ad != kind) continue;
        ResourceBoostItemProto boost;
        boost.ResourceType = u32(resource);
        boost.BoostEndAt = call.Now + TimeSpan::FromMinutes(30);
        boost.BoostValue = 2;
        boost.BoostOperator = u32(BuffOperatorEnum::Multiplier);
        boost.SourceType = u32(kind);
        std::erase_if(call.Player.Boosts,
                      [&](const auto& old) { return old.SourceType == boost.SourceType; });
        call.Player.Boosts.push_back(boost);
        response.UpdatedActiveBoosts = call.Player.Boosts;
        response.TaxBoostStartAt = response.TaxLastCollectedAt = call.Now;
        response.TaxBoostEndAt = boost.BoostEndAt;
        response.TaxBoostMultiplier = 2;
        response.TaxReserve = call.Player.TaxReserve;
    }
}

// Research

void StartResearch(Call& call, StartLabResearchProtoResponse& response) {
    for (const ResearchStatProto& research : call.Player.Researches)
        if (research.AvailableAt > call.Now)
            throw Refusal(ErrorTypeEnum::StartingResearchWhileCurrentlyResearchingException);
    for (ResearchStatProto& research : call.Player.Researches) {
        if (research.ResearchType != u32(call.From.Number("research"))) continue;
        if (research.StartedAt) throw Refusal(ErrorTypeEnum::StartingResearchAlreadyStartedException);
        Pay(call.Player, research.ResourceCost,
            ErrorTypeEnum::StartingResearchWithInsufficientFundsException);
        research.StartedAt = call.Now;
        research.AvailableAt = call.Now + research.BuildTime;
        response.UpdatedResearchStats = {research};
        return;
    }
    throw Refusal(ErrorTypeEnum::StartingInvalidResearchException);
}

// The player's own

void ApplySkin(Call& call, ApplyBaseSkinProtoResponse&) {
    call.Player.BaseSkin = u32(call.From.Number("skin"));
}

void MoveBase(Call& call, UpdateBaseLocationProtoResponse& response) {
    const auto body = call.Body<UpdateBaseLocationProtoRequest>();
    const std::string location = body.TileLocation.value_or("");
    unsigned x = 0, y = 0;
    if (std::sscanf(location.c_str(), "%u,%u", &x, &y) != 2)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    for (const SavedPlayer& other : call.Game.Players())
        if (other.TileX == x && other.TileY == y && other.ParcelId == body.ParcelId)
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), 100, 0}}, ErrorTypeEnum::InsufficientRunesException);
    call.Player.TileX = x;
    call.Player.TileY = y;
    call.Player.ParcelId = body.ParcelId;
    response.UpdatedBaseInfo = TileEntitySummaryProto{call.Player.BaseId, location, body.ParcelId,
                                                      u32(TileEntityTypeEnum::Base), "Oldbridge"};
    response.UpdatedMoveBaseResourceCost = {{u32(ItemTypeEnum::Rune), 200, 0}};
    response.UpdatedMoveBaseCostResetsAt = call.Now + TimeSpan::FromDays(7);
}

void SaveCheckpoint(Call& call, PlayerTutorialUpdateProtoResponse&) {
    call.Player.TutorialCheckpoint = u32(call.From.Number("checkpoint"));
}

void RetrieveQuests(Call& call, QuestsRetrieveProtoResponse& response) {
    QuestItemProto quest;
    quest.QuestType = u32(QuestTypeEnum::AxemanArmy);
    quest.Tier = 1;
    quest.RequiredValue = 20;
    quest.TierValue = i32(std::min<size_t>(call.Player.AvailableTroops.size(), size_t(quest.RequiredValue)));
    quest.ResourceRewards = {{u32(ItemTypeEnum::Rune), 10, 0}};
    response.Quests = {quest};
}

void RetrieveRewards(Call& call, RewardsRetrieveProtoResponse& response) {
    response.ObjectivesActiveAt = call.Now.Date();
    response.ObjectivesResetAt = call.Now.Date() + TimeSpan::FromDays(1);
    response.TotalObjectivePoints = AmountOf(call.Player, ItemTypeEnum::ObjectivePoint);
    response.ObjectivePointsRequired = 100;
}

void RetrieveShop(Call& call, ShopRetrieveProtoResponse& response) {
    response.ShopResetsAt = call.Now.Date() + TimeSpan::FromDays(1);
}

} // namespace

void AddThingsRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/inventory/resourceExchange", RetrieveRates);
    routes.On("PUT", "api/player/inventory/resourceExchange", Trade);
    routes.On("PUT", "api/player/inventory/tokenExchange", ExchangeForTokens);
    routes.On("PUT", "api/player/inventory/craft", Craft);
    routes.On("PUT", "api/player/inventory/{item}", UpgradeItem);
    routes.On("POST", "api/player/inventory/{item}", ApplyItem);
    routes.On("PUT", "api/player/army/spells/{item}", EquipSpell);
    routes.On("PUT", "api/player/inBarracks/{item}/", Agree<PlayerRetrieveProtoResponse>);
    routes.On("GET", "api/player/army/formations", Agree<ArmyFormationsRetrieveProtoResponse>);
    routes.On("POST", "api/player/ads/{ad}", CreateAd);
    routes.On("POST", "api/player/researches/{research}", StartResearch);
    routes.On("PUT", "api/player/base/skins/{skin}", ApplySkin);
    routes.On("PUT", "api/player/base/location", MoveBase);
    routes.On("PUT", "api/player/tutorial/{checkpoint}", SaveCheckpoint);
    routes.On("GET", "api/player/outposts", Agree<PlayerOutpostsRetrieveProtoResponse>);
    routes.On("GET", "api/player/quests", RetrieveQuests);
    routes.On("GET", "api/player/rewards", RetrieveRewards);
    routes.On("GET", "api/player/crowns", Agree<PlayerCrownsRetrieveProtoResponse>);
    routes.On("GET", "api/player/shop", RetrieveShop);
    routes.On("GET", "api/player/shop/specialOffers", Agree<SpecialOffersRetrieveProtoResponse>);
    routes.On("GET", "api/player/notifications", Agree<RetrievePendingPushNotificationsProtoResponse>);
    routes.On("PUT", "api/player/alerts/deactivate", Agree<DeactivateAlertIconsProtoResponse>);
}

} // namespace LocalServer

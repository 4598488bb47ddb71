#include "PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Map.h"

namespace LocalServer {
namespace {

// Answers that need nothing but their header.
template <class Response> void Agree(Call&, Response&) {}

// Of the item kinds, troops and spells share their numbers.
ItemTypeEnum ItemOfPath(const Call& call) { return ItemTypeEnum(call.From.Number("item")); }

InventoryItemProto& PetOf(Call& call) {
    InventoryItemProto& pet = ItemOf(call.Player, ItemTypeEnum::PetAlpha);
    if (pet.Count == 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    return pet;
}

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
        return;
    }
    for (BarrackUnitProto& troop : call.Player.TrainingTroops) troop.AvailableAfter -= item.Duration;
    FinishTraining(call.Player, call.Now);
}

void ApplyItem(Call& call, ApplyInventoryItemProtoRepsonse& response) {
    const ItemTypeEnum type = ItemOfPath(call);
    for (const InventoryItemStatsProto& item : SpeedUpItems())
        if (item.ItemType == u32(type)) return SpeedUp(call, item, response);
    if (type != ItemTypeEnum::PlayerRadiusBooster) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, {ItemsOf(type, 1)}, ErrorTypeEnum::InvalidRequestException);
    AddBoost(call.Player, ItemTypeEnum::None, 1.5, call.Now + TimeSpan::FromMinutes(10), type);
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
        response.TaxBoostEndAt = call.Now + TimeSpan::FromMinutes(30);
        AddBoost(call.Player, resource, 2, response.TaxBoostEndAt, ItemTypeEnum(kind));
        response.UpdatedActiveBoosts = call.Player.Boosts;
        response.TaxBoostStartAt = response.TaxLastCollectedAt = call.Now;
        response.TaxBoostMultiplier = 2;
        response.TaxReserve = call.Player.TaxReserve;
    }
    if (kind == AdTypeEnum::RechargePet) PetOf(call).ActiveAt = call.Now;
}

// The pet. It is idle until it is sent for something, and tired afterwards.

void UnlockPet(Call& call, UnlockPetProtoResponse&) {
    if (ItemOf(call.Player, ItemTypeEnum::PetAlpha).Count > 0)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, PetStatsOf(1).UnlockItemCost, ErrorTypeEnum::InvalidRequestException);
    ItemOf(call.Player, ItemTypeEnum::PetAlpha).Count = 1;
}

void SendPet(Call& call, StartFetchProtoResponse&) {
    InventoryItemProto& pet = PetOf(call);
    if (pet.ActiveAt > call.Now || pet.IsFetchRewardPending)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    pet.IsFetchRewardPending = true;
    pet.FetchCompleteAt = call.Now + PetStatsOf(pet.CurrentLevel).FetchDuration;
}

GeneratedLootCrateItemProto BroughtBy(const InventoryItemProto& pet, DateTime now) {
    if (!pet.IsFetchRewardPending || pet.FetchCompleteAt > now)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    GeneratedLootCrateItemProto brought;
    brought.Resources = {{u32(ItemTypeEnum::Gold), i32(100 * pet.CurrentLevel), 0}};
    return brought;
}

void ShowWhatPetBrought(Call& call, GetFetchRewardsProtoResponse& response) {
    response.Rewards = BroughtBy(PetOf(call), call.Now);
}

void TakeWhatPetBrought(Call& call, ClaimFetchRewardsProtoResponse&) {
    InventoryItemProto& pet = PetOf(call);
    for (const ResourceProto& resource : BroughtBy(pet, call.Now).Resources)
        Give(call.Player, ItemTypeEnum(resource.ResourceType), resource.ResourceValue);
    pet.IsFetchRewardPending = false;
    pet.ActiveAt = call.Now + PetStatsOf(pet.CurrentLevel).RechargeDuration;
}

void RechargePet(Call& call, RechargePetProtoResponse&) {
    const u32 level = PetOf(call).CurrentLevel;
    Spend(call.Player, PetStatsOf(level).RechargeItemCost, ErrorTypeEnum::InvalidRequestException);
    PetOf(call).ActiveAt = call.Now;
}

void FeedPet(Call& call, FeedPetProtoResponse&) {
    std::vector<InventoryItemProto> food;
    for (const auto& [type, count] : call.Body<FeedPetProtoRequest>().ItemsFed) {
        if (count < 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        food.push_back(ItemsOf(ItemTypeEnum(type), u32(count)));
    }
    Spend(call.Player, food, ErrorTypeEnum::InvalidRequestException);
    for (const InventoryItemProto& part : food) PetOf(call).ItemsFed[part.ItemType] += i32(part.Count);
}

void UpgradePet(Call& call, UpgradePetProtoResponse&) {
    InventoryItemProto& pet = PetOf(call);
    for (const InventoryItemProto& part : PetStatsOf(pet.CurrentLevel).UpgradeRequiredItems)
        if (pet.CurrentLevel >= HighestLevel || pet.ItemsFed[part.ItemType] < i32(part.Count))
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
    ++pet.CurrentLevel;
    pet.ItemsFed.Clear();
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
    routes.On("POST", "api/player/pets/{pet}", UnlockPet);
    routes.On("POST", "api/player/pets/{pet}/fetch", SendPet);
    routes.On("GET", "api/player/pets/{pet}/fetch", ShowWhatPetBrought);
    routes.On("PUT", "api/player/pets/{pet}/fetch", TakeWhatPetBrought);
    routes.On("PUT", "api/player/pets/{pet}/recharge", RechargePet);
    routes.On("PUT", "api/player/pets/{pet}/feed", FeedPet);
    routes.On("PUT", "api/player/pets/{pet}/upgrade", UpgradePet);
    routes.On("POST", "api/player/researches/{research}", StartResearch);
    routes.On("PUT", "api/player/base/skins/{skin}", ApplySkin);
    routes.On("PUT", "api/player/base/location", MoveBase);
    routes.On("PUT", "api/player/tutorial/{checkpoint}", SaveCheckpoint);
    routes.On("GET", "api/player/outposts", Agree<PlayerOutpostsRetrieveProtoResponse>);
    routes.On("GET", "api/player/notifications", Agree<RetrievePendingPushNotificationsProtoResponse>);
}

} // namespace LocalServer

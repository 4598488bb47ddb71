#include "GameRoutes.h"

#include "../army/Army.h"
#include "../army/TroopFigures.h"
#include "BattleRecords.h"
#include "Catalogue.h"
#include "Empires.h"
#include "Friends.h"
#include "PhoneStore.h"
#include "PlayerRoutes.h"
#include "Rewards.h"
#include "Shop.h"

#include "protocol/MessageJson.h"
#include "protocol/Responses.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <memory>

namespace LocalServer {
namespace {

// The player

BuildingProto TileBuildingOf(const SavedPlayer& owner, const SavedPlayer& asker, DateTime now) {
    BuildingProto building;
    building.BuildingType = u32(TileEntityTypeEnum::Base);
    building.Location = std::to_string(owner.TileX) + "," + std::to_string(owner.TileY);
    building.ParcelId = owner.ParcelId;
    building.PlayerBuilding = owner.Id == asker.Id;
    building.BuildingLevel = i32(GreatHallLevel(owner, now));
    building.UserNickName = owner.NickName;
    building.BuildingName = owner.NickName;
    building.Avatar = owner.Avatar;
    building.IsNpc = owner.IsNpc;
    building.ItemId = owner.BaseId;
    building.CityName = "Oldbridge";
    building.BuildingSkin = owner.BaseSkin;
    return building;
}

void RetrievePlayer(Call& call, PlayerRetrieveProtoResponse& response) {
    const SavedPlayer& player = call.Player;
    response.NickName = player.NickName;
    response.Avatar = player.Avatar;
    response.TroopStats = AllTroopStats();
    response.NextCitizenStartAt = player.NextCitizenStartAt;
    response.NextCitizenAvailableAt = player.NextCitizenAvailableAt;
    response.CitizenCount = u32(AmountOf(player, ItemTypeEnum::Citizen));
    if (const ParcelBuildingProto* hall = GreatHallOf(player)) {
        response.GreatHallLevel = hall->BuildingLevel;
        response.GhLevelEndAt = hall->LevelAvailableAt;
        response.PlayableRadius = RadiusOf(hall->BuildingLevel);
        response.PreviousPlayableRadius = RadiusOf(hall->BuildingLevel - 1);
    }
    response.TaxLastCollectedAt = player.TaxCollectedAt;
    response.CitizenTaxProductionRate = TaxRate(player);
    response.TaxBoostMultiplier = 2;
    response.TaxMaxDuration = 8;
    response.TaxReserve = player.TaxReserve;
    response.MatchMakingCost = {{u32(ItemTypeEnum::Gold), 50, 0}};
    response.TutorialId = "FirstTimeTutorial";
    response.TutorialCheckpoint = player.TutorialCheckpoint;
    response.ChangeUsernameCost = {{u32(ItemTypeEnum::Rune), 50, 0}};
    response.PlayerStats = PlayerStatsProto();
    response.LatestNewFeature = NewFeaturePopupProto();
    response.OutpostGhLevelRequired = 3;
    response.EmpireGhLevelRequired = 3;
    response.AvailableEmpireBanners = {1, 2, 3, 4, 5, 6};
    if (const SavedEmpire* empire = EmpireOf(call.Game, player)) {
        response.EmpireId = empire->Id;
        response.IsEmpireChatViewable = true;
    }
    response.Friends = player.Friends;
    response.ResearchStats = player.Researches;
    for (const ResourceBoostItemProto& boost : player.Boosts)
        if (boost.BoostEndAt > call.Now) response.ActiveResourceBoosts.push_back(boost);
    for (const ResearchStatProto& research : player.Researches)
        if (research.AvailableAt > call.Now) response.CurrentResearchStat = research;
    response.MoveBaseResourceCost = {{u32(ItemTypeEnum::Rune), 100, 0}};
    response.MoveBaseCostResetsAt = call.Now + TimeSpan::FromDays(7);
    AdBonusTypeStatsProto fuel;
    fuel.BonusDuration = FuelOfAnAd;
    response.AdBonusStats.Set(u32(AdTypeEnum::EnableBonfire), fuel);
    for (const ParcelBuildingProto& building : player.Buildings) {
        const BuildingKind& kind = call.KindOf(building);
        if (kind.Makes == ItemTypeEnum::Wood)
            response.WoodProductionRate += RateOf(kind, building.BuildingLevel);
        if (kind.Makes == ItemTypeEnum::Stone)
            response.StoneProductionRate += RateOf(kind, building.BuildingLevel);
        if (kind.Type == ParcelBuildingTypeEnum::Barrack) response.PlayerBarracks.push_back(building);
        if (kind.Type == ParcelBuildingTypeEnum::Lab) {
            response.LabLevel = building.BuildingLevel;
            response.LabLevelAvailableAt = building.LevelAvailableAt;
        }
    }
    if (!player.BaseId.empty()) {
        const BuildingProto base = TileBuildingOf(player, player, call.Now);
        response.TileBuildings = {base};
        response.PlayerBaseInfo = TileEntitySummaryProto();
        response.PlayerBaseInfo->Id = player.BaseId;
        response.PlayerBaseInfo->Location = base.Location;
        response.PlayerBaseInfo->ParcelId = player.ParcelId;
        response.PlayerBaseInfo->EntityType = base.BuildingType;
        response.PlayerBaseInfo->CityName = base.CityName;
    }
}

// Moves a date of what Saved.h keeps of the player, given by its path.
void MoveDeadline(SavedPlayer& player, std::string path, DateTime to) {
    const MessageSchema& schema = SavedPlayer::Schema;
    std::ranges::replace(path, '.', '/');
    auto json = nlohmann::ordered_json::parse(ToJson(schema, &player));
    json[nlohmann::ordered_json::json_pointer("/" + path)] = to.ToIsoString();
    SavedPlayer moved;
    FromJson(schema, &moved, json.dump());
    player = std::move(moved);
}

// For trials: changes a player as if something had happened elsewhere, or time had passed.
//     control/player?id=player-1&gold=500&boost=10
//     control/player?id=player-1&move=Researches.0.AvailableAt&in=5
// Army.h, Empires.h, Friends.h, Rewards.h and Shop.h tell what else it does.
LocalServer::Response ControlPlayer(World& world, const Request& request) {
    const auto value = [&](const char* name) {
        const auto found = request.Query.find(name);
        return found == request.Query.end() ? std::string() : found->second;
    };
    const auto number = [&](const char* name) { return std::atoi(value(name).c_str()); };
    SavedPlayer* player = world.FindPlayer(value("id"));
    if (!player) return {404, "There is no such player", "text/plain", {}};
    Give(*player, ItemTypeEnum::Gold, number("gold")); // more or less of it
    if (const int seconds = number("boost"))           // twice the taxes for so long
        AddBoost(*player, ItemTypeEnum::Gold, 2, world.Now() + TimeSpan::FromSeconds(seconds),
                 ItemTypeEnum::AdBoostTaxProduction);
    try {
        if (const std::string path = value("move"); !path.empty())
            MoveDeadline(*player, path, world.Now() + TimeSpan::FromSeconds(number("in")));
        ControlArmy(world, *player, request.Query);
        ControlEmpires(world, *player, request.Query);
        ControlFriends(world, *player, request.Query);
        ControlRewards(*player, request.Query, world.Now());
        ControlShop(*player, request.Query, world.Now());
    } catch (const std::exception& error) {
        return {400, error.what(), "text/plain", {}};
    }
    ++player->InventoryVersion;
    world.Save();
    return LocalServer::Response::Text("ok");
}

void RetrieveInventory(Call& call, InventoryItemsRetrieveProtoResponse& response) {
    response.InventoryItems = call.Player.Items;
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
    for (const InventoryItemStatsProto& item : SpeedUpItems()) response.InventoryItemStats.push_back(item);
    for (const ParcelBuildingProto& building : call.Player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Barrack))
            response.PlayerBarracks.push_back(building);
    response.TroopsInBarracks = ArmyOf(call.Player).Revealed;
    response.TokenExchangeRates = TokenRates();
}

void RenamePlayer(Call& call, PlayerUpdateProtoResponse&) {
    const std::string name = call.From.Capture("name");
    if (name.size() < 3 || name.size() > 24) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), 50, 0}}, ErrorTypeEnum::InsufficientRunesException);
    call.Player.NickName = name;
}

void ClaimCitizen(Call& call, ClaimCitizenProtoResponse& response) {
    SavedPlayer& player = call.Player;
    if (player.NextCitizenAvailableAt > call.Now)
        throw Refusal(ErrorTypeEnum::ClaimingCitizenCurrentlyGeneratingException);
    const int32_t before = AmountOf(player, ItemTypeEnum::Citizen);
    Give(player, ItemTypeEnum::Citizen, 1);
    if (AmountOf(player, ItemTypeEnum::Citizen) == before)
        throw Refusal(ErrorTypeEnum::ClaimingCitizenWhileAtCitizenCapacityException);
    player.NextCitizenStartAt = call.Now;
    player.NextCitizenAvailableAt = call.Now + TimeSpan::FromMinutes(5);
    for (const ParcelBuildingProto& building : player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower))
            response.UpdatedGreatHall = building;
    response.NextCitizenStartAt = player.NextCitizenStartAt;
    response.NextCitizenAvailableAt = player.NextCitizenAvailableAt;
    response.TaxProductionRate = TaxRate(player);
    response.MatchMakingCost = {{u32(ItemTypeEnum::Gold), 50, 0}};
}

// Battles

void FindOpponent(Call& call, MatchmakingOpponentResponse& response) {
    std::vector<const SavedPlayer*> others;
    for (const SavedPlayer& player : call.Game.Players())
        if (player.Id != call.Player.Id) others.push_back(&player);
    if (others.empty()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Gold), 50, 0}},
        ErrorTypeEnum::InsufficientResoucesForMatchMakingException);
    const SavedPlayer& opponent = *others[size_t(call.Now.ToUnixSeconds()) % others.size()];
    response.Location = std::to_string(opponent.TileX) + "," + std::to_string(opponent.TileY);
    response.ParcelID = opponent.ParcelId;
    response.BaseId = opponent.BaseId;
    response.BaseName = opponent.NickName;
    response.MatchedCityName = "Oldbridge";
    response.MatchedAvatar = u32(opponent.Avatar);
}

void CreateBattle(Call& call, BattleCreateProtoResponse& response) {
    const SavedPlayer* defender = call.Game.FindBase(call.From.Capture("base"));
    if (!defender || defender->Id == call.Player.Id) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const std::string id = call.Game.NewId("battle");
    call.Player.Battles.Set(id, defender->Id);
    response.BattleId = id;
    response.ParcelBuildings = defender->Buildings;
    response.TroopStats = AllTroopStats();
    response.SpellStats = AllSpellStats();
    response.BattleCards = call.Player.Items;
    response.ExpirationTimer = TimeSpan::FromMinutes(10);
    for (const ItemTypeEnum type : {ItemTypeEnum::Gold, ItemTypeEnum::Wood, ItemTypeEnum::Stone}) {
        const int32_t loot = AmountOf(*defender, type) / 5;
        response.AvailableResources.push_back({u32(type), loot, loot});
    }
    response.TotalAvailableLoot = response.AvailableResources;
}

void ValidateBattle(Call& call, BattleValidateProtoResponse& response) {
    const std::string id = call.From.Capture("battle");
    const std::string* defenderId = call.Player.Battles.Find(id);
    SavedPlayer* defender = defenderId ? call.Game.FindPlayer(*defenderId) : nullptr;
    if (!defender) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const auto body = call.Body<BattleValidateProtoRequest>();
    if (body.ClientBattleResult) {
        response.BattleOutcome = body.ClientBattleResult->BattleOutcome;
        response.TotalBaseDestroyed = body.ClientBattleResult->DestructionPercentage;
        for (const ResourceProto& gained : body.ClientBattleResult->ResourcesGained) {
            const auto type = ItemTypeEnum(gained.ResourceType);
            const int32_t loot = std::clamp(gained.ResourceValue, 0, AmountOf(*defender, type) / 5);
            Give(*defender, type, -loot);
            Give(call.Player, type, loot);
            response.ResourcesGained.push_back({gained.ResourceType, loot, 0});
        }
    }
    std::vector<std::string> deployed;
    for (const DeployedBattleUnit& unit : body.DeployedBattleUnits) deployed.push_back(unit.Id.value_or(""));
    BuryTroops(call.Player, deployed);
    response.AttackerUsername = call.Player.NickName;
    response.DefenderUsername = defender->NickName;
    response.BattleEndAt = call.Now;
    call.Player.Battles.Remove(id);
}

// The map

std::string TileTag(World& world) {
    size_t buildings = 0;
    for (const SavedPlayer& player : world.Players()) buildings += player.Buildings.size();
    return "\"" + std::to_string(buildings) + "\"";
}

void RetrieveTile(Call& call, TileRetrieveProtoResponse& response) {
    const u32 x = u32(call.From.Number("x")), y = u32(call.From.Number("y"));
    std::vector<u32> taken;
    for (const SavedPlayer& player : call.Game.Players()) {
        if (player.TileX != x || player.TileY != y || player.BaseId.empty()) continue;
        response.Buildings.push_back(TileBuildingOf(player, call.Player, call.Now));
        taken.push_back(player.ParcelId);
    }
    for (u32 parcel = 0; parcel < 64; parcel += 5) {
        if (std::find(taken.begin(), taken.end(), parcel) != taken.end()) continue;
        AvailableParcelProto free;
        free.Id = parcel;
        response.AvailableParcels.push_back(free);
        response.AvailableParcelIds.push_back(parcel);
    }
}

LocalServer::Response Tagged(std::string tag, const char* header) {
    LocalServer::Response response{200, "", "application/protobuf", {}};
    response.Headers[header] = std::move(tag);
    return response;
}

} // namespace

void AddGameRoutes(Router& router, Faults& faults, World& world) {
    // The router's handlers keep it.
    const auto routes = std::make_shared<PlayerRoutes>(router, faults, world);
    routes->OnSignIn<GenerateJwtFromFbProtoRequest>("api/player/login/facebook");
    routes->OnSignIn<GenerateJwtFromFbProtoRequest>("api/player/login/google");
    routes->OnSignIn<GenerateJwtFromAppleProtoRequest>("api/player/login/apple");
    router.On("POST", "api/player/login/refresh",
              [routes](const Request& request) { return routes->Refresh(request); });

    router.On("GET", "control/player",
              [&world](const Request& request) { return ControlPlayer(world, request); });
    router.On("GET", "manifest/players.json", [&world](const Request&) {
        nlohmann::json players = nlohmann::json::array();
        for (const SavedPlayer& player : world.Players())
            if (!player.IsNpc) players.push_back({{"Name", player.NickName}, {"Token", player.Id}});
        return Response::Json(players.dump());
    });

    routes->On("GET", "api/player", RetrievePlayer);
    routes->On("GET", "api/player/inventory", RetrieveInventory);
    router.On("HEAD", "api/player/inventory", [&world, &faults](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        const SavedPlayer* player = world.FindByToken(request.BearerToken());
        if (!player) return {401, "", "text/plain", {}};
        return Tagged(InventoryTag(*player), "x-inventory-etag");
    });
    AddThingsRoutes(*routes);
    AddArmyRoutes(*routes);
    routes->On("PUT", "api/player/profile/nickname/{name}", RenamePlayer);
    routes->On("PUT", "api/player/citizen", ClaimCitizen);

    AddShopRoutes(*routes);
    AddPhoneStore(router, faults, world);
    AddBaseRoutes(*routes);
    AddEmpireRoutes(*routes);
    AddFriendRoutes(*routes);
    AddRewardRoutes(*routes);

    routes->On("GET", "api/player/battle/search", FindOpponent);
    routes->On("GET", "api/player/battle/{battle}", RetrieveBattle);
    routes->On("POST", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle", CreateBattle);
    routes->On("PUT", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle/{battle}", ValidateBattle);

    routes->On("GET", "api/tile/{x},{y}", RetrieveTile);
    router.On("HEAD", "api/tile/{x},{y}", [&world, &faults](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        if (!world.FindByToken(request.BearerToken())) return {401, "", "text/plain", {}};
        return Tagged(TileTag(world), "x-tile-etag");
    });
}

} // namespace LocalServer

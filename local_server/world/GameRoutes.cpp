#include "GameRoutes.h"

#include "../army/Battles.h"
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
//     control/player?id=player-1&gold=500&boost=10&recruits=2
//     control/player?id=player-1&move=Researches.0.AvailableAt&in=5
// Empires.h, Friends.h, Rewards.h and Shop.h tell what else it does.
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
    for (int i = 1; i <= number("recruits"); ++i) // which finish five seconds apart
        player->TrainingTroops.push_back({u32(TroopTypeEnum::Axeman),
                                          world.Now() + TimeSpan::FromSeconds(5 * i), world.Now(),
                                          world.NewId("troop")});
    try {
        if (const std::string path = value("move"); !path.empty())
            MoveDeadline(*player, path, world.Now() + TimeSpan::FromSeconds(number("in")));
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
    response.TroopsInBarracks = {u32(ItemTypeEnum::Axeman), u32(ItemTypeEnum::Archer),
                                 u32(ItemTypeEnum::Raider)};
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

// The army

void Recruit(Call& call, PlayerRetrieveProtoResponse& response) {
    std::vector<ResourceProto> cost = {{u32(ItemTypeEnum::Gold), 0, 0}};
    const auto body = call.Body<AddTroopsProtoRequest>();
    for (const u32 type : body.TroopTypes) {
        const TroopUnitProto stats = TroopStatsOf(TroopTypeEnum(type), 1);
        if (stats.InventoryCost.empty()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        cost[0].ResourceValue += stats.InventoryCost[0].ResourceValue;
    }
    Pay(call.Player, cost, ErrorTypeEnum::InsufficientResoucesForTroopTrainingException);
    DateTime ready = call.Now;
    for (const BarrackUnitProto& unit : call.Player.TrainingTroops)
        ready = std::max(ready, unit.AvailableAfter);
    for (const u32 type : body.TroopTypes) {
        ready += *TroopStatsOf(TroopTypeEnum(type), 1).WaitTime.Find(1);
        call.Player.TrainingTroops.push_back({type, ready, call.Now, call.Game.NewId("troop")});
    }
    RetrievePlayer(call, response);
}

void DismissTroop(Call& call, PlayerRetrieveProtoResponse& response) {
    const std::string id = call.From.Capture("troop");
    const auto isIt = [&](const BarrackUnitProto& unit) { return unit.Id == id; };
    if (std::erase_if(call.Player.TrainingTroops, isIt) + std::erase_if(call.Player.AvailableTroops, isIt) ==
        0)
        throw Refusal(ErrorTypeEnum::AvailableTroopToRemoveNotFoundException);
    RetrievePlayer(call, response);
}

void FinishRecruits(Call& call, AppliedRunesTroopUnitProtoResponse&) {
    const int32_t runes = i32(call.Player.TrainingTroops.size());
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), runes, 0}}, ErrorTypeEnum::InsufficientRunesException);
    FinishTraining(call.Player, DateTime::MaxValue());
}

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
    routes->On("PUT", "api/player/profile/nickname/{name}", RenamePlayer);
    routes->On("PUT", "api/player/citizen", ClaimCitizen);

    AddShopRoutes(*routes);
    AddPhoneStore(router, faults, world);
    AddBaseRoutes(*routes);
    AddEmpireRoutes(*routes);
    AddFriendRoutes(*routes);
    AddRewardRoutes(*routes);

    routes->On("PUT", "api/player/army/troops/recruit", Recruit);
    routes->On("PUT", "api/player/army/troops/recruit/autoComplete", FinishRecruits);
    routes->On("DELETE", "api/player/army/troops/{troop}", DismissTroop);
    routes->On("GET", "api/player/battle/search", FindOpponent);
    AddBattleRoutes(*routes);

    routes->On("GET", "api/tile/{x},{y}", RetrieveTile);
    router.On("HEAD", "api/tile/{x},{y}", [&world, &faults](const Request& request) -> Response {
        if (const auto status = faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        if (!world.FindByToken(request.BearerToken())) return {401, "", "text/plain", {}};
        return Tagged(TileTag(world), "x-tile-etag");
    });
}

} // namespace LocalServer

#pragma once

#include "Faults.h"
#include "Router.h"
#include "army/Army.h"
#include "world/Catalogue.h"
#include "world/World.h"

#include "protocol/Responses.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Player.h"

#include <algorithm>

namespace LocalServer {

// One request of a signed-in player.
struct Call {
    World& Game;
    SavedPlayer& Player;
    const Request& From;
    DateTime Now;

    template <class Message> Message Body() const { return Serializer::Deserialize<Message>(From.Body); }

    ParcelBuildingProto& Building(const std::string& id) const {
        for (ParcelBuildingProto& building : Player.Buildings)
            if (building.BuildingId == id) return building;
        throw Refusal(ErrorTypeEnum::LotBuildingMetaEntryNotFoundException);
    }
    // Of the item kinds, troops and spells share their numbers.
    ItemTypeEnum ItemInPath() const { return ItemTypeEnum(From.Number("item")); }
    InventoryItemProto& Pet() const {
        InventoryItemProto& pet = ItemOf(Player, ItemTypeEnum::PetAlpha);
        if (pet.Count == 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        return pet;
    }
    const BuildingKind& KindOf(const ParcelBuildingProto& building) const {
        return *FindKind(ParcelBuildingTypeEnum(building.ParcelBuildingType));
    }
};

inline std::vector<ResourceProto> ResourcesOf(const SavedPlayer& player) {
    std::vector<ResourceProto> resources;
    for (const TransactionProto& resource : player.Resources)
        resources.push_back({resource.ResourceType, resource.ResourceValue, resource.MaxCapacityValue});
    return resources;
}

inline std::string InventoryTag(const SavedPlayer& player) {
    return "\"" + std::to_string(player.InventoryVersion) + "\"";
}

// What every answer carries beside its own result.
template <class Response> void FillHeader(Response& response, const Call& call) {
    response.Success = true;
    response.CorrelationId = "local";
    if constexpr (requires { response.UpdatedPlayerInventory; })
        response.UpdatedPlayerInventory = ResourcesOf(call.Player);
    if constexpr (requires { response.UpdatedInventoryItems; })
        response.UpdatedInventoryItems = call.Player.Items;
    if constexpr (requires { response.AlertIcons; }) response.AlertIcons = call.Player.Badges;
    if constexpr (requires { response.InventoryEtag; }) response.InventoryEtag = InventoryTag(call.Player);
    if constexpr (requires { response.AvailableTroopUnits; })
        response.AvailableTroopUnits = call.Player.AvailableTroops;
    if constexpr (requires { response.TrainingTroopUnits; })
        response.TrainingTroopUnits = call.Player.TrainingTroops;
}

template <class Response> LocalServer::Response Refuse(ErrorTypeEnum type, const std::string& details) {
    Response response;
    response.ErrorType = decltype(response.ErrorType)(type);
    response.ErrorDetails = details;
    response.CorrelationId = "local";
    return {200, Serializer::Serialize(response), "application/protobuf", {}};
}

// For answers that need nothing but their header.
template <class Response> void Agree(Call&, Response&) {}

class PlayerRoutes {
public:
    PlayerRoutes(Router& router, Faults& faults, World& world)
        : _router(router), _faults(faults), _world(world) {}

    // Answers a signed-in player with the message that the function fills. A change of the player's things is
    // saved.
    template <class Response>
    void On(const char* method, const char* pattern, void (*answer)(Call&, Response&)) {
        _router.On(method, pattern, [this, answer](const Request& request) -> LocalServer::Response {
            if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
            SavedPlayer* player = _world.FindByToken(request.BearerToken());
            if (!player) return {401, "", "text/plain", {}};
            if (_faults.Unreadable) return {200, "<html>Welcome to the hotel</html>", "text/html", {}};
            Call call{_world, *player, request, _world.Now()};
            CatchUp(*player, call.Now);
            const SavedPlayer before = *player;
            try {
                Response response;
                answer(call, response);
                SettleArmy(*player, call.Now);
                if (request.Method != "GET" && request.Method != "HEAD") {
                    ++player->InventoryVersion;
                    _world.Save();
                }
                FillHeader(response, call);
                const int32_t had = AmountOf(before, ItemTypeEnum::Rune);
                const int32_t has = AmountOf(*player, ItemTypeEnum::Rune);
                if (had != has)
                    _world.Tell(player->NickName + " had " + std::to_string(had) + " runes and has " +
                                std::to_string(has));
                return {200, Serializer::Serialize(response), "application/protobuf", {}};
            } catch (const Refusal& refusal) {
                *player = before; // a refused request changes nothing
                return Refuse<Response>(refusal.Type, refusal.what());
            } catch (const ProtocolError& error) {
                return {400, error.what(), "text/plain", {}};
            }
        });
    }

    // Answers HEAD requests with the tag of what GET would bring.
    void OnTag(const char* pattern, const char* header, std::string (*tag)(const Call&)) {
        _router.On("HEAD", pattern, [this, header, tag](const Request& request) -> LocalServer::Response {
            if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
            SavedPlayer* player = _world.FindByToken(request.BearerToken());
            if (!player) return {401, "", "text/plain", {}};
            return {200,
                    "",
                    "application/protobuf",
                    {{header, tag(Call{_world, *player, request, _world.Now()})}}};
        });
    }

    template <class Message> void OnSignIn(const char* pattern) {
        _router.On("POST", pattern, [this](const Request& request) -> LocalServer::Response {
            if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
            const auto body = Serializer::Deserialize<Message>(request.Body);
            std::string token;
            if constexpr (requires { body.FbToken; })
                token = body.FbToken.value_or("");
            else
                token = body.AppleIdentityToken.value_or("");
            SavedPlayer* player = _world.FindPlayer(token);
            if (!player || player->IsNpc)
                return Refuse<GenerateJwtFromFbProtoResponse>(ErrorTypeEnum::PlayerIdNotFoundException,
                                                              "Nobody signs in with this token");
            const SavedSession& session = _world.SignIn(*player);
            GenerateJwtFromFbProtoResponse response;
            response.Success = true;
            response.Jwt = session.Jwt;
            response.RefreshToken = session.RefreshToken;
            return {200, Serializer::Serialize(response), "application/protobuf", {}};
        });
    }

    LocalServer::Response Refresh(const Request& request) {
        if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        const auto body = Serializer::Deserialize<GenerateJwtFromRefreshTokenProtoRequest>(request.Body);
        for (SavedPlayer& player : _world.Players()) {
            const auto session =
                std::find_if(player.Sessions.begin(), player.Sessions.end(), [&](const auto& s) {
                    return s.Jwt == body.Jwt && s.RefreshToken == body.RefreshToken;
                });
            if (session == player.Sessions.end()) continue;
            player.Sessions.erase(session); // a refresh token works once
            const SavedSession& next = _world.SignIn(player);
            GenerateJwtFromRefreshTokenProtoResponse response;
            response.Success = true;
            response.Jwt = next.Jwt;
            response.RefreshToken = next.RefreshToken;
            return {200, Serializer::Serialize(response), "application/protobuf", {}};
        }
        return {401, "", "text/plain", {}};
    }

private:
    Router& _router;
    Faults& _faults;
    World& _world;
};

void AddInventoryRoutes(PlayerRoutes& routes);
void AddPetRoutes(PlayerRoutes& routes);
void AddAdRoutes(PlayerRoutes& routes);
void AddShopRoutes(PlayerRoutes& routes);
void AddArmyRoutes(PlayerRoutes& routes);
void AddBattleRoutes(PlayerRoutes& routes);
void AddBaseRoutes(PlayerRoutes& routes);

// A building as the client is to see it now.
ParcelBuildingProto Shown(const SavedPlayer& owner, ParcelBuildingProto building, DateTime now);
// A building of the player defends itself for a while, because they have watched an ad.
ParcelBuildingProto DefendByAd(Call& call, const std::string& buildingId);

} // namespace LocalServer

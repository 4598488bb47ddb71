#pragma once

#include "Faults.h"
#include "Router.h"
#include "army/Army.h"
#include "world/Catalogue.h"
#include "world/World.h"

#include "protocol/Schema.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Player.h"

#include <algorithm>
#include <functional>
#include <map>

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

std::vector<ResourceProto> ResourcesOf(const SavedPlayer& player);
std::string InventoryTag(const SavedPlayer& player);

class PlayerRoutes {
public:
    PlayerRoutes(Router& router, Faults& faults, World& world)
        : _router(router), _faults(faults), _world(world) {}

    // Answers a signed-in player with the message that the function fills. A change of the player's things is
    // saved, and a refused request changes nothing.
    template <class Answer> void On(const char* method, const char* pattern, void (*answer)(Call&, Answer&)) {
        Add(method, pattern, Answer::Schema,
            [answer](Call& call, void* message) { answer(call, *static_cast<Answer*>(message)); });
    }
    // Answers HEAD requests with the tag of what GET would bring; that brings it, too.
    void OnTag(const char* pattern, const char* header, std::string (*tag)(const Call&));
    // Signs in whoever has the token that the function finds in the request.
    void OnSignIn(const char* pattern, std::string (*token)(const Request&));
    Response Refresh(const Request& request);

private:
    using MessageSchema = Palvo::Communication::MessageSchema;

    void Add(const char* method, const char* pattern, const MessageSchema& schema,
             std::function<void(Call&, void*)> answer);
    // Answers those who are signed in, unless a fault has its way.
    void OnSignedIn(const char* method, const char* pattern, std::function<Response(Call&)> answer);

    Router& _router;
    Faults& _faults;
    World& _world;
    std::map<std::string, std::function<void(const Call&, Response&)>> _tags; // by their patterns
};

void AddInventoryRoutes(PlayerRoutes& routes);
void AddPetRoutes(PlayerRoutes& routes);
void AddAdRoutes(PlayerRoutes& routes);
void AddShopRoutes(PlayerRoutes& routes);
void AddArmyRoutes(PlayerRoutes& routes);
void AddBattleRoutes(PlayerRoutes& routes);
void AddBaseRoutes(PlayerRoutes& routes);
void AddResearchRoutes(PlayerRoutes& routes);
// What has been learned opens what follows.
void OpenResearches(SavedPlayer& player, DateTime now);
// Puts a badge on the charmory when there is something to learn.
void SettleResearches(SavedPlayer& player, DateTime now);
// How many charms the player has learned for each kind of building.
map<u32, i32> CharmsOn(const SavedPlayer& player, DateTime now);
// What they multiply: what a kind of building makes, and what treasure chests hold of a resource.
double CharmFactor(const SavedPlayer& player, ParcelBuildingTypeEnum building, DateTime now);
double ChestFactor(const SavedPlayer& player, ItemTypeEnum resource, DateTime now);

// What the great hall's new level brings is there when it is ready, however early that is: badges say so.
void SettleReach(SavedPlayer& player, DateTime now);
// A building as the client is to see it now.
ParcelBuildingProto Shown(const SavedPlayer& owner, ParcelBuildingProto building, DateTime now);
// A building of the player defends itself for a while, because they have watched an ad.
ParcelBuildingProto DefendByAd(Call& call, const std::string& buildingId);

} // namespace LocalServer

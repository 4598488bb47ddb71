#pragma once

#include "town/MapGround.h"
#include "world/Saved.h"

#include "protocol/enumerations/ErrorCodes.h"

#include <functional>
#include <stdexcept>
#include <string>

namespace LocalServer {

struct BuildingKind;

// Why the server does not do what it was asked for.
struct Refusal : std::runtime_error {
    explicit Refusal(ErrorTypeEnum type) : std::runtime_error(Palvo::ToString(type)), Type(type) {}
    ErrorTypeEnum Type;
};

constexpr uint32_t LastCheckpoint = 94; // of a tutorial that is finished

constexpr MapPlace InventedTown{19294, 24640, 40 * 80 + 40};

// The players of this server and their bases. It is kept in a folder, and written after each change.
class World {
public:
    // An empty folder starts with a playable world: one player, and neighbours around their base. A kept
    // world stays where it is.
    World(std::string folder, std::function<DateTime()> clock, const MapPlace& home = InventedTown);
    static bool IsIn(const std::string& folder);

    std::function<void(const std::string&)> Tell = [](const std::string&) {}; // of what others cannot see
    // Sends a text to all who listen to a channel.
    std::function<void(const std::string& channel, const std::string& text)> Signal =
        [](const std::string&, const std::string&) {};
    std::function<void()> OnSaved = [] {};

    DateTime Now() const { return _clock(); }
    DateTime FirstDay() const { return _saved.FirstDay; } // whose beginning the calendar counts from
    DateTime& SeasonEndsAt() { return _saved.SeasonEndsAt; }
    std::string NewId(const std::string& kind);
    // Throws if the disk is full. The world is then as it was saved last.
    void Save();

    std::vector<SavedPlayer>& Players() { return _saved.Players; }
    std::vector<SavedEmpire>& Empires() { return _saved.Empires; }
    std::vector<SavedBattle>& Battles() { return _saved.Battles; }
    std::vector<SavedTile>& Tiles() { return _saved.Tiles; }
    SavedPlayer* FindPlayer(const std::string& id);
    SavedPlayer* FindBase(const std::string& baseId);
    // Adds a neighbour whom nobody plays. References to other players stay valid; none if the world is full.
    SavedPlayer* Settle(const std::string& id, const std::string& name, uint32_t tileX, uint32_t tileY,
                        uint32_t parcel, uint32_t greatHallLevel);
    // Gives a player without a base their first buildings.
    void Found(SavedPlayer& player);
    // The player whose token this is; none if it has expired or was never given.
    SavedPlayer* FindByToken(const std::string& jwt);

    // Starts a session and forgets those that have ended.
    SavedSession& SignIn(SavedPlayer& player);

private:
    bool Load();    // false if it has never been saved
    bool Restore(); // the same, without its file, whose disk may be gone
    void MakeStartingWorld(const MapPlace& home);
    void Complete();

    std::string _folder;
    std::function<DateTime()> _clock;
    SavedWorld _saved, _unsaved;
    std::string _savedLast;
};

bool IsResource(ItemTypeEnum type); // and no item of the bag

// What a player owns. Amounts never shrink below 0.
int32_t AmountOf(const SavedPlayer& player, ItemTypeEnum type);
int32_t RoomFor(const SavedPlayer& player, ItemTypeEnum type);
void Give(SavedPlayer& player, ItemTypeEnum type, int32_t amount); // as much as there is room for
// ... on top of the room: what was bought, won or promised.
void GiveAll(SavedPlayer& player, ItemTypeEnum type, int32_t amount);
InventoryItemProto& ItemOf(SavedPlayer& player, ItemTypeEnum type);
// Takes the whole cost or, with a Refusal of that type, nothing.
void Spend(SavedPlayer& player, const std::vector<InventoryItemProto>& items, ErrorTypeEnum refusal);
// Multiplies what is made of a resource from now on. Boosts of one source replace each other.
void AddBoost(SavedPlayer& player, ItemTypeEnum resource, double factor, DateTime now, TimeSpan length,
              ItemTypeEnum source);
void Pay(SavedPlayer& player, const std::vector<ResourceProto>& cost, ErrorTypeEnum refusal);

const ParcelBuildingProto* GreatHallOf(const SavedPlayer& player);   // or none
uint32_t LevelAt(const ParcelBuildingProto& building, DateTime now); // without the one under construction
uint32_t GreatHallLevel(const SavedPlayer& player, DateTime now);
// What a building of the player makes in an hour and holds at most, with its charms. The great hall collects
// the taxes.
ResourceProto ProductionOf(const SavedPlayer& player, const BuildingKind& kind, uint32_t level, DateTime now);
uint32_t TaxRate(const SavedPlayer& player, DateTime now);
// What a producing building holds by now.
ResourceProto ReserveOf(const SavedPlayer& player, const ParcelBuildingProto& building, DateTime now);
void SetReserve(SavedPlayer& player, ParcelBuildingProto& building, int32_t amount, DateTime now);

bool IsFree(const SavedPlayer& player, uint32_t lot, uint32_t size, const std::string& exceptBuilding);
size_t BuildersOf(const SavedPlayer& player, DateTime now);
size_t FreeBuilders(const SavedPlayer& player, DateTime now);

// How much more there will be room for when the buildings that are at work are finished.
std::vector<TransactionProto> RoomToCome(const SavedPlayer& player, DateTime now);
void ExpectCitizen(SavedPlayer& player, DateTime now);
// Brings a player to the present: recruits have been trained, and storehouses finished.
void CatchUp(SavedPlayer& player, DateTime now);

} // namespace LocalServer

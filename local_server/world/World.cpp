#include "world/World.h"
#include "army/Army.h"
#include "army/Opponents.h"
#include "empire/Empires.h"
#include "map/Inhabitants.h"
#include "shop/Shop.h"
#include "social/Friends.h"
#include "world/Figures.h"
#include "world/PlayerRoutes.h"

#include "core/WholeFile.h"
#include "protocol/Serializer.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <random>

namespace LocalServer {
namespace {

constexpr uint32_t GridWidth = 32;
constexpr size_t mostPlayers = 4000;

std::string RandomText(size_t length) {
    static std::random_device source;
    std::string text;
    while (text.size() < length) text += "0123456789abcdef"[source() % 16];
    return text;
}

// Base64 for addresses, without padding.
std::string Base64Url(const std::string& bytes) {
    static const char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string text;
    uint32_t bits = 0;
    int count = 0;
    for (const char c : bytes) {
        bits = bits << 8 | uint8_t(c);
        for (count += 8; count >= 6; count -= 6) text += digits[bits >> (count - 6) & 63];
    }
    if (count > 0) text += digits[bits << (6 - count) & 63];
    return text;
}

struct Placed {
    ParcelBuildingTypeEnum Type;
    uint32_t X, Y, Level;
};
struct Resource {
    ItemTypeEnum Type;
    int32_t Amount, Most;
};
// What players own from the beginning. The first one's neighbour has more.
struct StartingWorld {
    std::vector<Resource> Resources;
    std::vector<std::pair<ItemTypeEnum, uint32_t>> Items, ItemsOfNewcomer, ItemsOfNeighbour;
    std::vector<Placed> Base, BaseOfNeighbour;
};

const StartingWorld& Start() {
    static const auto start = ReadFigures<StartingWorld>("StartingWorld");
    return start;
}

std::vector<Placed> StartingBase() {
    std::vector<Placed> base = Start().Base;
    for (uint32_t i = 7; i <= 25; ++i) {
        base.push_back({ParcelBuildingTypeEnum::Wall, i, 6, 2});
        if (i > 7) base.push_back({ParcelBuildingTypeEnum::Wall, 7, i - 1, 2});
    }
    return base;
}

// A base as large as they come: some 150 buildings, of every kind.
std::vector<Placed> LargeBase() {
    std::vector<Placed> base = StartingBase();
    base.front().Level = 5; // the great hall that allows them
    base.insert(base.end(), Start().BaseOfNeighbour.begin(), Start().BaseOfNeighbour.end());
    for (uint32_t i = 3; i < 28; ++i)
        for (const auto& [x, y] : {std::pair{i, 3u}, {28u, i}, {31 - i, 28u}, {3u, 31 - i}})
            base.push_back({ParcelBuildingTypeEnum::Wall, x, y, 3});
    return base;
}

SavedPlayer MakePlayer(const std::string& id, const std::string& name, DateTime now) {
    SavedPlayer player;
    player.Id = id;
    player.NickName = name;
    player.Avatar = 1;
    for (const auto& [type, amount, most] : Start().Resources)
        player.Resources.push_back({u32(type), amount, most, {}});
    player.TaxCollectedAt = now - TimeSpan::FromHours(1);
    player.NextCitizenStartAt = now;
    player.NextCitizenAvailableAt = now + TimeSpan::FromMinutes(5);
    player.TutorialCheckpoint = LastCheckpoint;
    player.HasOwnName = true;
    player.Researches = AllResearches();
    return player;
}

// Those that are boosted count more than once.
double HoursOfWork(const SavedPlayer& player, ItemTypeEnum resource, DateTime since, DateTime now) {
    const auto until = [since](DateTime end) { return std::max(0.0, (end - since).TotalHours()); };
    double hours = until(now);
    for (const ResourceBoostItemProto& boost : player.Boosts)
        if (boost.ResourceType == u32(resource))
            hours += (boost.BoostValue - 1) * until(std::min(now, boost.BoostEndAt));
    return hours;
}

// Since its reserve was counted last. Nobody works in a mill or quarry that is being built.
DateTime WorksSince(const SavedPlayer& player, const ParcelBuildingProto& building) {
    if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower)) return player.TaxCollectedAt;
    return std::max(building.ReservesLastCalculatedAt.value_or(DateTime::MaxValue()),
                    building.LevelAvailableAt);
}

} // namespace

World::World(std::string folder, std::function<DateTime()> clock, const MapPlace& home)
    : _folder(std::move(folder)), _clock(std::move(clock)) {
    if (!Load()) MakeStartingWorld(home);
}

bool World::IsIn(const std::string& folder) { return std::filesystem::exists(folder + "/world.bin"); }

bool World::Load() {
    std::ifstream file(_folder + "/world.bin", std::ios::binary);
    // A new one would take its place.
    if (!file && IsIn(_folder))
        throw std::runtime_error("The kept world cannot be read: " + _folder + "/world.bin");
    _savedLast.assign(std::istreambuf_iterator<char>(file), {});
    return Restore();
}

bool World::Restore() {
    _saved = _savedLast.empty() ? SavedWorld() : Serializer::Deserialize<SavedWorld>(_savedLast);
    if (_saved.FirstDay == DateTime()) // noon, for those who come back at this time of the day
        _saved.FirstDay = Now() - TimeSpan::FromHours(12);
    _saved.Players.reserve(mostPlayers); // they never move: whoever is being served holds on to some
    if (_savedLast.empty()) return false;
    Complete();
    return true;
}

// The catalogue may have changed since the world was saved.
void World::Complete() {
    for (SavedPlayer& player : _saved.Players) {
        const auto known = std::exchange(player.Researches, AllResearches());
        for (ResearchStatProto& research : player.Researches)
            for (const ResearchStatProto& saved : known)
                if (saved.ResearchType == research.ResearchType) {
                    research.StartedAt = saved.StartedAt;
                    research.AvailableAt = saved.AvailableAt;
                }
        for (InboxItemProto& mail : player.Inbox) // a battle that is gone cannot be watched
            if (mail.BattleData &&
                !std::ranges::count(_saved.Battles, mail.BattleData->BattleId.value_or(""), &SavedBattle::Id))
                mail.BattleData->BattleId.reset();
        for (ParcelBuildingProto& building : player.Buildings) {
            const BuildingKind& kind = *FindKind(ParcelBuildingTypeEnum(building.ParcelBuildingType));
            building.BuildingSize = kind.Size;
            if (!building.ActiveAt && ActivationCostOf(kind).empty())
                building.ActiveAt = building.LevelStartAt;
        }
    }
    SettleOpponents(*this);
}

std::string World::NewId(const std::string& kind) { return kind + "-" + std::to_string(++_saved.NextId); }

void World::Save() {
    if (!_folder.empty()) try {
            std::string saved = Serializer::Serialize(_saved);
            Palvo::WriteWholeFile(_folder + "/world.bin", saved);
            _savedLast = std::move(saved);
        } catch (const std::exception&) {
            // What cannot be kept has not happened. Whoever is being served still holds on to it.
            _unsaved = std::exchange(_saved, {});
            Restore();
            throw;
        }
    OnSaved();
}

void World::MakeStartingWorld(const MapPlace& home) {
    const char* const names[] = {"Hollow Hill", "Mossgate", "Old Ferry", "Kettle Rock", "Larkrise"};
    for (size_t i = 0; i < std::size(names); ++i) {
        SavedPlayer player = MakePlayer("player-" + std::to_string(i + 1), names[i], Now());
        player.IsNpc = i >= 3;
        player.BaseId = "base-" + std::to_string(i + 1);
        // On this tile and those south of it, where there is land. The first two are neighbours.
        std::vector<uint32_t> spots;
        player.TileX = home.TileX;
        player.TileY = home.TileY + uint32_t(i / 2) + 1;
        while (spots.empty() && player.TileY-- > home.TileY) {
            const std::vector<uint32_t> taken = BasesOn(*this, player.TileX, player.TileY);
            spots = SideBySide(SpotsNear(player.TileX, player.TileY, home.Parcel, taken), taken);
        }
        if (spots.empty()) throw std::runtime_error("No world can begin there: it is all water");
        player.ParcelId = spots[0];
        for (const Placed& placed : i == 1 ? LargeBase() : StartingBase()) {
            if (i == 2 && placed.Type == ParcelBuildingTypeEnum::BuilderHut)
                continue; // they have just settled
            const BuildingKind& kind = *FindKind(placed.Type);
            player.Buildings.push_back(MakeBuilding(kind, NewId("building"), GridWidth * placed.X + placed.Y,
                                                    placed.Level, Now() - TimeSpan::FromHours(1)));
            player.Buildings.back().ActiveAt = player.Buildings.back().LevelStartAt;
        }
        for (int troop = 0; troop < 12; ++troop)
            player.AvailableTroops.push_back({u32(troop % 3 ? TroopTypeEnum::Axeman : TroopTypeEnum::Archer),
                                              Now(), Now(), NewId("troop")});
        for (const auto& [type, count] : Start().Items) player.Items.push_back(ItemsOf(type, count));
        if (i == 1)
            for (const auto& [type, count] : Start().ItemsOfNeighbour) ItemOf(player, type).Count = count;
        _saved.Players.push_back(std::move(player));
    }
    SavedPlayer& newcomer = _saved.Players.emplace_back(MakePlayer("newcomer", "Newcomer", Now()));
    newcomer.TutorialCheckpoint = 0;
    newcomer.HasOwnName = false;
    Give(newcomer, ItemTypeEnum::Citizen, -INT32_MAX); // nobody lives in their lands yet, but the first waits
    newcomer.NextCitizenAvailableAt = Now();
    for (const auto& [type, count] : Start().ItemsOfNewcomer) newcomer.Items.push_back(ItemsOf(type, count));
    for (const AlertTypeEnum hint :
         {AlertTypeEnum::FirstSpellMiniTutorial, AlertTypeEnum::FirstTokenExchangeMiniTutorial,
          AlertTypeEnum::MaterialRequirementsMiniTutorial})
        AddBadge(newcomer, hint, Now());
    _saved.Empires.push_back(MakeStartingEmpire(*this));
    MakeOtherEmpires(*this);
    Complete();
    Save();
}

SavedPlayer* World::Settle(const std::string& id, const std::string& name, uint32_t tileX, uint32_t tileY,
                           uint32_t parcel, uint32_t greatHallLevel) {
    if (_saved.Players.size() == mostPlayers) return nullptr;
    SavedPlayer& player = _saved.Players.emplace_back(MakePlayer("player-" + id, name, Now()));
    player.BaseId = "base-" + id;
    player.IsNpc = true;
    player.Avatar = i32(1 + parcel % 12);
    player.TileX = tileX;
    player.TileY = tileY;
    player.ParcelId = parcel;
    SavedFights& fights = player.Fights.emplace();
    fights.Crowns = i32(40 * greatHallLevel * greatHallLevel + parcel % 300);
    fights.Battles = u32(fights.Crowns) / 15;
    fights.Won = fights.Battles * (55 + parcel % 30) / 100;
    for (const Placed& placed : StartingBase()) {
        const bool isHall = placed.Type == ParcelBuildingTypeEnum::CenterTower;
        const uint32_t level = isHall ? greatHallLevel : std::min(placed.Level, greatHallLevel);
        player.Buildings.push_back(MakeBuilding(*FindKind(placed.Type), NewId("building"),
                                                GridWidth * placed.X + placed.Y, level,
                                                Now() - TimeSpan::FromHours(1)));
    }
    return &player;
}

void World::Found(SavedPlayer& player) {
    using Type = ParcelBuildingTypeEnum;
    player.BaseId = NewId("base");
    std::vector<Type> types{Type::CenterTower, Type::LumberYard, Type::BuilderHut};
    if (player.TutorialId.empty())
        types.push_back(Type::House); // the longer tutorial has them build the first
    for (const Placed& placed : StartingBase())
        if (std::erase(types, placed.Type)) // one of each
            player.Buildings.push_back(MakeBuilding(*FindKind(placed.Type), NewId("building"),
                                                    GridWidth * placed.X + placed.Y, 1, Now()));
    // The first who follow them into battle. In the tutorial the card dealer hands over the first card only.
    ItemOf(player, ItemTypeEnum::Axeman).Count = 1;
    if (player.TutorialCheckpoint == LastCheckpoint) ItemOf(player, ItemTypeEnum::Archer).Count = 1;
}

SavedPlayer* World::FindPlayer(const std::string& id) {
    for (SavedPlayer& player : _saved.Players)
        if (player.Id == id) return &player;
    return nullptr;
}

SavedPlayer* World::FindBase(const std::string& baseId) {
    for (SavedPlayer& player : _saved.Players)
        if (player.BaseId == baseId) return &player;
    return nullptr;
}

SavedPlayer* World::FindByToken(const std::string& jwt) {
    for (SavedPlayer& player : _saved.Players)
        for (SavedSession& session : player.Sessions) {
            if (session.Jwt != jwt || session.ExpiresAt <= Now()) continue;
            // The client has the new tokens: the old ones have done their work.
            if (const std::string old = std::exchange(session.Replaces, {}); !old.empty())
                std::erase_if(player.Sessions, [&](const SavedSession& each) {
                    return each.Jwt == old || each.Replaces == old;
                });
            return &player;
        }
    return nullptr;
}

SavedSession& World::SignIn(SavedPlayer& player) {
    std::erase_if(player.Sessions, [&](const SavedSession& session) {
        return session.ExpiresAt + TimeSpan::FromDays(30) < Now();
    });
    const DateTime end = Now() + TimeSpan::FromHours(12);
    const std::string claims =
        "{\"nameid\":\"" + player.Id + "\",\"exp\":" + std::to_string(end.ToUnixSeconds()) + "}";
    // The last part is what makes the token hard to guess; the server knows its tokens by heart.
    const std::string jwt =
        Base64Url("{\"alg\":\"HS256\",\"typ\":\"JWT\"}") + "." + Base64Url(claims) + "." + RandomText(43);
    player.Sessions.push_back({jwt, RandomText(64), end});
    Save();
    return player.Sessions.back();
}

bool IsResource(ItemTypeEnum type) {
    return std::ranges::count(Start().Resources, type, &Resource::Type) > 0;
}

int32_t AmountOf(const SavedPlayer& player, ItemTypeEnum type) {
    for (const TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(type)) return resource.ResourceValue;
    return 0;
}

int32_t RoomFor(const SavedPlayer& player, ItemTypeEnum type) {
    for (const TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(type))
            return std::max(0, resource.MaxCapacityValue - resource.ResourceValue);
    return 0;
}

// Who already owns more than there is room for keeps it.
void Give(SavedPlayer& player, ItemTypeEnum type, int32_t amount) {
    GiveAll(player, type, std::min(amount, RoomFor(player, type)));
}

void GiveAll(SavedPlayer& player, ItemTypeEnum type, int32_t amount) {
    for (TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(type))
            resource.ResourceValue =
                i32(std::clamp<int64_t>(int64_t(resource.ResourceValue) + amount, 0, INT32_MAX));
}

InventoryItemProto& ItemOf(SavedPlayer& player, ItemTypeEnum type) {
    for (InventoryItemProto& item : player.Items)
        if (item.ItemType == u32(type)) return item;
    return player.Items.emplace_back(ItemsOf(type, 0));
}

void Spend(SavedPlayer& player, const std::vector<InventoryItemProto>& items, ErrorTypeEnum refusal) {
    for (const InventoryItemProto& part : items)
        if (ItemOf(player, ItemTypeEnum(part.ItemType)).Count < part.Count) throw Refusal(refusal);
    for (const InventoryItemProto& part : items)
        ItemOf(player, ItemTypeEnum(part.ItemType)).Count -= part.Count;
}

void AddBoost(SavedPlayer& player, ItemTypeEnum resource, double factor, DateTime now, TimeSpan length,
              ItemTypeEnum source) {
    for (ParcelBuildingProto& building : player.Buildings) // what was made before is not boosted
        if (building.ResourceReserve && building.ResourceReserve->ResourceType == u32(resource) &&
            WorksSince(player, building) < now)
            SetReserve(player, building, ReserveOf(player, building, now).ResourceValue, now);
    std::erase_if(player.Boosts, [&](const auto& old) { return old.SourceType == u32(source); });
    ResourceBoostItemProto boost;
    boost.ResourceType = u32(resource);
    boost.BoostEndAt = now + length;
    boost.BoostValue = factor;
    boost.BoostOperator = u32(BuffOperatorEnum::Multiplier);
    boost.SourceType = u32(source);
    player.Boosts.push_back(boost);
}

void Pay(SavedPlayer& player, const std::vector<ResourceProto>& cost, ErrorTypeEnum refusal) {
    for (const ResourceProto& part : cost)
        if (AmountOf(player, ItemTypeEnum(part.ResourceType)) < part.ResourceValue) throw Refusal(refusal);
    for (const ResourceProto& part : cost) Give(player, ItemTypeEnum(part.ResourceType), -part.ResourceValue);
}

const ParcelBuildingProto* GreatHallOf(const SavedPlayer& player) {
    for (const ParcelBuildingProto& building : player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower)) return &building;
    return nullptr;
}

uint32_t LevelAt(const ParcelBuildingProto& building, DateTime now) {
    return building.BuildingLevel - (building.LevelAvailableAt > now ? 1 : 0);
}

uint32_t GreatHallLevel(const SavedPlayer& player, DateTime now) {
    const ParcelBuildingProto* hall = GreatHallOf(player);
    return hall ? LevelAt(*hall, now) : 0;
}

ResourceProto ProductionOf(const SavedPlayer& player, const BuildingKind& kind, uint32_t level,
                           DateTime now) {
    const bool isHall = kind.Type == ParcelBuildingTypeEnum::CenterTower;
    const int32_t rate = isHall ? 30 * AmountOf(player, ItemTypeEnum::Citizen) : RateOf(kind, level);
    const int32_t most = isHall ? 8 * rate : StoreOf(kind, level);
    const double factor = CharmFactor(player, kind.Type, now);
    return {u32(kind.Makes), i32(rate * factor), i32(most * factor)};
}

uint32_t TaxRate(const SavedPlayer& player, DateTime now) {
    return u32(ProductionOf(player, *FindKind(ParcelBuildingTypeEnum::CenterTower), 1, now).ResourceValue);
}

ResourceProto ReserveOf(const SavedPlayer& player, const ParcelBuildingProto& building, DateTime now) {
    const BuildingKind* kind = FindKind(ParcelBuildingTypeEnum(building.ParcelBuildingType));
    if (!kind || !building.ResourceReserve) return {};
    // The citizens' taxes wait in the great hall.
    const bool isHall = kind->Type == ParcelBuildingTypeEnum::CenterTower;
    const ResourceProto production = ProductionOf(player, *kind, building.BuildingLevel, now);
    const int32_t before = isHall ? player.TaxReserve : building.ResourceReserve->ResourceValue;
    const double hours = HoursOfWork(player, kind->Makes, WorksSince(player, building), now);
    const double made = before + production.ResourceValue * hours;
    const int32_t most = production.MaxCapacityValue;
    return {production.ResourceType, i32(std::min<double>(std::max(most, before), made)), most};
}

void SetReserve(SavedPlayer& player, ParcelBuildingProto& building, int32_t amount, DateTime now) {
    building.ResourceReserve->ResourceValue = amount;
    building.ReservesLastCalculatedAt = now;
    if (building.ParcelBuildingType != u32(ParcelBuildingTypeEnum::CenterTower)) return;
    player.TaxReserve = amount;
    player.TaxCollectedAt = now;
}

bool IsFree(const SavedPlayer& player, uint32_t lot, uint32_t size, const std::string& exceptBuilding) {
    const uint32_t x = lot / GridWidth, y = lot % GridWidth;
    if (x + size > GridWidth || y + size > GridWidth) return false;
    return std::none_of(player.Buildings.begin(), player.Buildings.end(),
                        [&](const ParcelBuildingProto& other) {
                            if (other.BuildingId == exceptBuilding) return false;
                            const uint32_t otherX = other.LotId / GridWidth, otherY = other.LotId % GridWidth;
                            return x < otherX + other.BuildingSize && otherX < x + size &&
                                   y < otherY + other.BuildingSize && otherY < y + size;
                        });
}

size_t BuildersOf(const SavedPlayer& player, DateTime now) { return HasBuilderPass(player, now) ? 2 : 1; }

size_t FreeBuilders(const SavedPlayer& player, DateTime now) {
    const size_t builders = BuildersOf(player, now);
    const size_t busy = size_t(std::ranges::count_if(
        player.Buildings, [now](const auto& building) { return building.LevelAvailableAt > now; }));
    return builders - std::min(busy, builders);
}

std::vector<TransactionProto> RoomToCome(const SavedPlayer& player, DateTime now) {
    std::vector<TransactionProto> changes;
    for (const ParcelBuildingProto& building : player.Buildings) {
        if (building.LevelAvailableAt <= now) continue;
        const BuildingKind& kind = *FindKind(ParcelBuildingTypeEnum(building.ParcelBuildingType));
        const std::vector<ResourceProto> before = RoomIn(kind, building.BuildingLevel - 1);
        for (const ResourceProto& part : RoomIn(kind, building.BuildingLevel)) {
            const auto had = std::ranges::find(before, part.ResourceType, &ResourceProto::ResourceType);
            const i32 more = part.ResourceValue - (had == before.end() ? 0 : had->ResourceValue);
            if (more != 0) changes.push_back({part.ResourceType, 0, more, building.LevelAvailableAt});
        }
    }
    return changes;
}

// Nobody is on the way to a base without a free home, but for the one that is being built.
void ExpectCitizen(SavedPlayer& player, DateTime now) {
    const auto citizens =
        std::ranges::find(player.Resources, u32(ItemTypeEnum::Citizen), &TransactionProto::ResourceType);
    const bool isFull =
        citizens == player.Resources.end() || citizens->ResourceValue >= citizens->MaxCapacityValue;
    if (!isFull && player.NextCitizenAvailableAt != DateTime::MaxValue()) return;
    DateTime next = isFull ? DateTime::MaxValue() : now + TimeSpan::FromMinutes(5);
    for (const TransactionProto& change : RoomToCome(player, now))
        if (isFull && change.ResourceType == u32(ItemTypeEnum::Citizen))
            next = std::min(next, change.AvailableAt);
    if (player.NextCitizenAvailableAt == next) return;
    player.NextCitizenStartAt = now;
    player.NextCitizenAvailableAt = next;
}

void CatchUp(SavedPlayer& player, DateTime now) {
    FinishTraining(player, now);
    map<u32, i32> room;
    for (const ParcelBuildingProto& building : player.Buildings) {
        const BuildingKind& kind = *FindKind(ParcelBuildingTypeEnum(building.ParcelBuildingType));
        for (const ResourceProto& part : RoomIn(kind, LevelAt(building, now)))
            room[part.ResourceType] += part.ResourceValue;
    }
    for (TransactionProto& resource : player.Resources)
        if (const i32* most = room.Find(resource.ResourceType)) resource.MaxCapacityValue = *most;
    SettleArmy(player, now);
    ExpectCitizen(player, now);
}

} // namespace LocalServer

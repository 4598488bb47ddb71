#include "army/Opponents.h"
#include "army/Battles.h"
#include "empire/EmpireRules.h"
#include "empire/Empires.h"
#include "map/Inhabitants.h"
#include "world/Figures.h"

#include "api/records/Conversions.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"

#include <random>
#include <ranges>

namespace LocalServer {
namespace {

using Type = ParcelBuildingTypeEnum;

constexpr int32_t SearchCost = 50; // gold
constexpr size_t Choice = 3;       // of how many the search draws one
constexpr uint32_t Side = 32;      // of a base, in cells

struct Opponent {
    std::string City, Country, Name, Empire;
    double Latitude, Longitude;
    uint32_t Level; // of the great hall
    i32 Avatar;
};

// From a hamlet to a fortress.
const std::vector<Opponent>& Opponents() {
    static const auto opponents = ReadFigures<std::vector<Opponent>>("Opponents");
    return opponents;
}

std::string IdOf(const Opponent& opponent) {
    std::string id = opponent.City;
    std::ranges::transform(id, id.begin(), [](char c) { return c == ' ' ? '_' : char(std::tolower(c)); });
    return id;
}

} // namespace

std::vector<ParcelBuildingProto> BuildTown(World& world, uint32_t hallLevel) {
    SavedPlayer town;
    const DateTime since = world.Now() - TimeSpan::FromDays(1);
    const auto build = [&](Type type, uint32_t lot, uint32_t level) {
        town.Buildings.push_back(MakeBuilding(*FindKind(type), world.NewId("building"), lot, level, since));
        town.Buildings.back().ActiveAt = since;
    };
    constexpr uint32_t middle = 14;
    build(Type::CenterTower, Side * middle + middle, hallLevel);
    std::vector<uint32_t> lots; // the nearest first; the outermost are for walls
    for (uint32_t x = 3; x < Side - 4; ++x)
        for (uint32_t y = 3; y < Side - 4; ++y) lots.push_back(Side * x + y);
    std::ranges::stable_sort(lots, {}, [](uint32_t lot) {
        const int x = int(lot / Side) - int(middle), y = int(lot % Side) - int(middle);
        return x * x + y * y;
    });
    uint32_t low = middle, high = middle;
    for (uint32_t round = 1; round <= 9; ++round)
        for (const BuildingKind& kind : BuildingKinds()) {
            if (kind.Type == Type::Wall || kind.Type == Type::CenterTower ||
                MostAllowed(kind, hallLevel) < round)
                continue;
            const auto lot = std::ranges::find_if(lots, [&](uint32_t one) {
                return IsFree(town, one - Side - 1, kind.Size + 2, ""); // with a way around it
            });
            if (lot == lots.end()) continue;
            build(kind.Type, *lot, std::max(1u, hallLevel - round % 2));
            low = std::min({low, *lot / Side, *lot % Side});
            high = std::max({high, *lot / Side + kind.Size, *lot % Side + kind.Size});
        }
    low -= 2;
    high = std::min(high + 1, Side - 1);
    uint32_t walls = MostAllowed(*FindKind(Type::Wall), hallLevel) / 3; // which leaves ways in
    for (uint32_t step = 0; step <= (high - low) / 2; ++step)
        for (const auto& [x, y] : {std::pair(low + step, low),
                                   {low, low + step},
                                   {high - step, low},
                                   {high, low + step},
                                   {low + step, high},
                                   {low, high - step},
                                   {high - step, high},
                                   {high, high - step}})
            if (walls > 0 && IsFree(town, Side * x + y, 1, "")) {
                build(Type::Wall, Side * x + y, hallLevel);
                --walls;
            }
    return town.Buildings;
}

namespace {

void JoinEmpire(World& world, const SavedPlayer& player, const std::string& name) {
    const auto empire = std::ranges::find(world.Empires(), name, &SavedEmpire::Name);
    if (empire == world.Empires().end() || empire->Members.size() >= CapacityOf(*empire)) return;
    const auto rank = empire->Members.empty() ? EmpireRankTypeEnum::Emperor : EmpireRankTypeEnum::Lord;
    empire->Members.push_back({player.Id, u32(rank), world.Now()});
}

SavedPlayer* PlayerOf(World& world, const Opponent& opponent) {
    return world.FindPlayer("player-" + IdOf(opponent)); // none if the world was full
}

void Settle(World& world, const Opponent& opponent) {
    const auto [x, y, parcel] = PlaceAt(opponent.Latitude, opponent.Longitude);
    SavedPlayer* player = world.Settle(IdOf(opponent), opponent.Name, x, y, 40 * 80 + 40, opponent.Level);
    if (!player) return;
    player->Avatar = opponent.Avatar;
    player->Buildings = BuildTown(world, opponent.Level);
    CatchUp(*player, world.Now());
    for (const ItemTypeEnum resource : {ItemTypeEnum::Gold, ItemTypeEnum::Wood, ItemTypeEnum::Stone})
        Give(*player, resource, i32(3000 * opponent.Level));
    if (!opponent.Empire.empty()) JoinEmpire(world, *player, opponent.Empire);
}

const Opponent* Draw(Call& call) {
    SavedFights& fights = FightsOf(call.Player);
    const std::string wanted = std::exchange(fights.NextCity, {});
    if (const auto one = std::ranges::find(Opponents(), wanted, IdOf); one != Opponents().end()) return &*one;
    std::vector<const Opponent*> free;
    for (const Opponent& opponent : Opponents()) {
        SavedPlayer* player = PlayerOf(call.Game, opponent);
        if (player && player->Id != fights.LastOpponent && FightsOf(*player).RestsUntil <= call.Now)
            free.push_back(&opponent);
    }
    if (free.empty() || fights.FindsNobody) return nullptr;
    const int level = int(GreatHallLevel(call.Player, call.Now));
    std::ranges::stable_sort(free, {},
                             [level](const Opponent* one) { return std::abs(int(one->Level) - level); });
    static std::mt19937 random{std::random_device()()};
    return free[random() % std::min(Choice, free.size())];
}

// Troops of the raider's come in three waves, from the side on which there is most room.
BattleInputProto PlanRaid(const SavedBattle& battle, const SavedPlayer& raider) {
    BattleInputProto input = *battle.Input;
    input.BattleVersion = Palvo::Battle::BattleEngine::Version().ToString();
    i32 count = 0;
    for (const BarrackUnitProto& troop : battle.Troops) {
        BattleUnitEntryProto& unit = input.UnitsAddedDuringBattle.emplace_back();
        unit.TroopType = troop.UnitType;
        unit.BattleUnitLevel = std::max(LevelOf(raider, troop.UnitType), 1u);
        unit.DeployAtTime = 1 + 4 * float(count % 3) + 0.1f * float(count);
        unit.PlacedAt = "-4," + std::to_string(12 + count * 7 % 100);
        unit.Id = troop.Id;
        ++count;
    }
    return input;
}

} // namespace

void SettleOpponents(World& world) {
    for (const Opponent& opponent : Opponents() | std::views::reverse) // the strongest rule their empires
        if (!PlayerOf(world, opponent)) Settle(world, opponent);
}

void Raid(World& world, SavedPlayer& raider, SavedPlayer& defender, int strength,
          const std::function<void(Palvo::Battle::IBattle&)>& isOver) {
    raider.AvailableTroops.clear();
    for (const TroopTypeEnum type : {TroopTypeEnum::Golem, TroopTypeEnum::Axeman, TroopTypeEnum::Archer})
        for (int i = 0; i < strength; ++i)
            raider.AvailableTroops.push_back({u32(type), world.Now(), world.Now(), world.NewId("troop")});
    const Fighters who{world, raider, defender, world.Now()};
    BeginBattle(who);
    SavedBattle& battle = world.Battles().back();
    const BattleInputProto plan = PlanRaid(battle, raider);
    const auto fought = Palvo::Battle::BattleFactory::CreateBattle(
        Palvo::To<Palvo::Battle::BattleInput>(Palvo::To<Palvo::BattleInputData>(plan)), world.Now());
    while (fought->BattleState() != Palvo::Battle::BattleState::Finished) fought->Tick(1);
    const BattleValidateProtoResponse verdict = EndBattle(who, battle, plan, *fought);
    world.Tell(raider.NickName + " has attacked " + defender.NickName + ": " +
               Palvo::ToString(Palvo::BattleOutcome(verdict.BattleOutcome)));
    isOver(*fought);
}

void FindOpponent(Call& call, MatchmakingOpponentResponse& response) {
    const Opponent* found = Draw(call);
    if (!found) throw Refusal(ErrorTypeEnum::PlayerMatchmakingDocumentNotFoundException);
    SavedFights& fights = FightsOf(call.Player);
    if (!fights.IsPaid)
        Pay(call.Player, {{u32(ItemTypeEnum::Gold), SearchCost, 0}},
            ErrorTypeEnum::InsufficientResoucesForMatchMakingException);
    const SavedPlayer& opponent = *PlayerOf(call.Game, *found);
    fights.IsPaid = true;
    fights.LastOpponent = opponent.Id;
    response.Location = std::to_string(opponent.TileX) + "," + std::to_string(opponent.TileY);
    response.ParcelID = opponent.ParcelId;
    response.BaseId = opponent.BaseId;
    response.BaseName = opponent.NickName;
    response.MatchedAvatar = u32(opponent.Avatar);
    response.MatchedCityName = found->City;
    response.MatchedCountry = found->Country;
    response.MatchedBaseLat = float(found->Latitude);
    response.MatchedBaseLong = float(found->Longitude);
    if (const SavedEmpire* empire = EmpireOf(call.Game, opponent)) {
        response.MatchedEmpireName = empire->Name;
        response.MatchedEmpireFlagId = empire->FlagId;
    }
}

void SeeBase(SavedPlayer& player, const SavedPlayer& owner) {
    SavedFights& fights = FightsOf(player);
    if (fights.LastOpponent == owner.Id) fights.IsPaid = false;
}

void ControlOpponents(World& world, SavedPlayer& player, const Arguments& wishes) {
    if (const std::string alone = ValueOf(wishes, "alone"); !alone.empty())
        FightsOf(player).FindsNobody = alone != "0";
    if (const std::string city = ValueOf(wishes, "meet"); !city.empty()) FightsOf(player).NextCity = city;
    if (const std::string city = ValueOf(wishes, "raid"); !city.empty()) {
        const auto raider = std::ranges::find(Opponents(), city, IdOf);
        if (raider == Opponents().end()) throw std::runtime_error("Nobody lives in " + city);
        const int strength = std::atoi(ValueOf(wishes, "strength").c_str());
        if (SavedPlayer* from = PlayerOf(world, *raider)) Raid(world, *from, player, strength ? strength : 8);
    }
}

} // namespace LocalServer

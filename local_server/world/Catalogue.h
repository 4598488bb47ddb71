#pragma once

#include "world/Saved.h"

#include <vector>

// What things cost, last and can do in this server's world.
namespace LocalServer {

struct BuildingKind {
    ParcelBuildingTypeEnum Type;
    ParcelBuildingListEntryEnum Tab;
    uint32_t Size;                      // cells a side
    ItemTypeEnum Pays;                  // the resource that it costs
    int32_t Cost;                       // of the first level
    int32_t Seconds;                    // that the first level takes
    uint32_t Health;                    // at the first level
    uint32_t FirstGreatHall;            // level of the great hall that allows the first
    uint32_t MostAtTop;                 // how many the highest great hall allows
    ItemTypeEnum Makes;                 // what it produces
    ItemTypeEnum Keeps;                 // what it has room for
    std::pair<ItemTypeEnum, i32> Wakes; // it is of no use until the player has paid this
    // Of what shoots, in cells of the battle, four of which span one of the base.
    double Range, SplashRadius, InnerRadius;
    uint32_t Damage;    // of a shot, at the first level
    double DamageDelay; // seconds that a shot flies
};

constexpr uint32_t HighestLevel = 10;

InventoryItemProto ItemsOf(ItemTypeEnum type, uint32_t count);
std::vector<ResourceProto> ResourcesFrom(const std::vector<std::pair<ItemTypeEnum, int32_t>>& amounts);

const std::vector<BuildingKind>& BuildingKinds();
const BuildingKind* FindKind(ParcelBuildingTypeEnum type);
uint32_t MostAllowed(const BuildingKind& kind, uint32_t greatHallLevel);
std::vector<ResourceProto> CostOf(const BuildingKind& kind, uint32_t level);
TimeSpan TimeOf(const BuildingKind& kind, uint32_t level);
// Produced in an hour, and held at most.
int32_t RateOf(const BuildingKind& kind, uint32_t level);
int32_t StoreOf(const BuildingKind& kind, uint32_t level);

std::vector<ResourceProto> RoomIn(const BuildingKind& kind, uint32_t level);
std::vector<InventoryItemProto> MaterialsFor(const BuildingKind& kind, uint32_t level);
std::vector<ResourceProto> ActivationCostOf(const BuildingKind& kind);
// How far from the base the player may act, in metres.
double RadiusOf(uint32_t greatHallLevel);
map<u32, optional<GreatHallLevelFanfareProto>> Fanfares();

const TimeSpan FuelOfAnAd = TimeSpan::FromHours(2);
const TimeSpan TaxBoostOfAnAd = TimeSpan::FromHours(4);
constexpr double BonusOfAnAd = 0.5; // on the tokens of an exchange
constexpr int32_t TokensOfAnAd = 5;

constexpr uint32_t TroopLevelCap(uint32_t trainingGround) { return trainingGround + 1; }

// Gives a building the statistics of all levels of its kind. The world keeps buildings without them.
void AddFigures(const BuildingKind& kind, ParcelBuildingProto& building);
ParcelBuildingProto MakeBuilding(const BuildingKind& kind, const std::string& id, uint32_t lot,
                                 uint32_t level, DateTime since);

std::vector<ResearchStatProto> AllResearches();
// Of all items but troops and spells. Those that speed up take their duration off a timer.
std::vector<InventoryItemStatsProto> ItemStats();
map<u32, u32> TokenRates();                              // tokens for one item
std::vector<ExchangeRateItemProto> TradeOffers(i32 day); // one of them is another one each day

} // namespace LocalServer

#pragma once

#include "Saved.h"

#include <vector>

// What things cost, last and can do in this server's world.
namespace LocalServer {

struct BuildingKind {
    ParcelBuildingTypeEnum Type;
    ParcelBuildingListEntryEnum Tab;
    uint32_t Size;                           // cells a side
    ItemTypeEnum Pays;                       // the resource that it costs
    int32_t Cost;                            // of the first level
    int32_t Seconds;                         // that the first level takes
    uint32_t Health;                         // at the first level
    uint32_t FirstGreatHall;                 // level of the great hall that allows the first
    uint32_t MostAtTop;                      // how many the highest great hall allows
    ItemTypeEnum Makes = ItemTypeEnum::None; // what it produces
};

constexpr uint32_t HighestLevel = 10;

InventoryItemProto ItemsOf(ItemTypeEnum type, uint32_t count);

const std::vector<BuildingKind>& BuildingKinds();
const BuildingKind* FindKind(ParcelBuildingTypeEnum type);
uint32_t MostAllowed(const BuildingKind& kind, uint32_t greatHallLevel);
std::vector<ResourceProto> CostOf(const BuildingKind& kind, uint32_t level);
TimeSpan TimeOf(const BuildingKind& kind, uint32_t level);
// Produced in an hour, and held at most.
int32_t RateOf(const BuildingKind& kind, uint32_t level);
int32_t StoreOf(const BuildingKind& kind, uint32_t level);

// A building with the statistics of all its levels.
ParcelBuildingProto MakeBuilding(const BuildingKind& kind, const std::string& id, uint32_t lot,
                                 uint32_t level, DateTime since);

TroopUnitProto TroopStatsOf(TroopTypeEnum type, uint32_t level);
map<u32, map<u32, optional<TroopUnitProto>>> AllTroopStats();
map<u32, map<u32, optional<SpellLevelStatProto>>> AllSpellStats();
std::vector<ResearchStatProto> AllResearches();
map<u32, u32> TokenRates(); // tokens for one item
std::vector<ExchangeRateItemProto> TradeOffers();

} // namespace LocalServer

#include "world/Catalogue.h"
#include "army/TroopFigures.h"

#include <algorithm>
#include <cmath>

namespace LocalServer {
namespace {

using Type = ParcelBuildingTypeEnum;
using Tab = ParcelBuildingListEntryEnum;
using Item = ItemTypeEnum;

} // namespace

InventoryItemProto ItemsOf(ItemTypeEnum type, uint32_t count) {
    InventoryItemProto items;
    items.ItemType = u32(type);
    items.Count = count;
    items.CurrentLevel = 1;
    return items;
}

const std::vector<BuildingKind>& BuildingKinds() {
    static const std::vector<BuildingKind> kinds = {
        {Type::CenterTower, Tab::Base, 3, Item::Gold, 1000, 120, 1500, 1, 1, Item::Gold},
        {Type::House, Tab::Base, 2, Item::Wood, 120, 15, 300, 1, 9, Item::None, Item::Citizen},
        {Type::Barrack, Tab::Base, 3, Item::Wood, 250, 45, 450, 1, 2, Item::None, Item::Troop},
        {Type::TrainingGround, Tab::Base, 3, Item::Wood, 300, 60, 450, 1, 2},
        {Type::BuilderHut, Tab::Base, 2, Item::Wood, 400, 60, 300, 1, 2},
        {Type::University, Tab::Base, 2, Item::Stone, 500, 120, 400, 3, 1},
        {Type::Lab, Tab::Base, 2, Item::Stone, 600, 120, 400, 3, 1},
        {Type::EagleTemple, Tab::Base, 3, Item::Stone, 1500, 300, 700, 5, 1},
        {Type::Lair, Tab::Base, 2, Item::Stone, 900, 180, 500, 4, 1},
        {Type::LumberYard, Tab::Resource, 2, Item::Gold, 150, 20, 350, 1, 4, Item::None, Item::Wood},
        {Type::StoneStorage, Tab::Resource, 2, Item::Gold, 220, 30, 400, 2, 4, Item::None, Item::Stone},
        {Type::Treasury, Tab::Resource, 2, Item::Wood, 300, 40, 600, 1, 3, Item::None, Item::Gold},
        {Type::LumberMill, Tab::Resource, 2, Item::Gold, 500, 90, 400, 4, 2, Item::Wood},
        {Type::StoneQuarry, Tab::Resource, 2, Item::Gold, 600, 90, 450, 4, 2, Item::Stone},
        {Type::Wall, Tab::Defense, 1, Item::Stone, 20, 0, 500, 1, 350},
        {Type::Turret, Tab::Defense, 2, Item::Stone, 200, 45, 450, 1, 6},
        {Type::SentryPost, Tab::Defense, 2, Item::Stone, 300, 60, 500, 2, 3},
        {Type::Mortar, Tab::Defense, 2, Item::Stone, 450, 90, 420, 3, 4},
        {Type::BarrelRocket, Tab::Defense, 2, Item::Stone, 600, 120, 420, 4, 3},
        {Type::SniperCannon, Tab::Defense, 2, Item::Stone, 800, 150, 480, 5, 2},
        {Type::Bonfire, Tab::Defense, 2, Item::Stone, 700, 120, 450, 4, 1},
    };
    return kinds;
}

const BuildingKind* FindKind(ParcelBuildingTypeEnum type) {
    for (const BuildingKind& kind : BuildingKinds())
        if (kind.Type == type) return &kind;
    return nullptr;
}

uint32_t MostAllowed(const BuildingKind& kind, uint32_t greatHallLevel) {
    if (greatHallLevel < kind.FirstGreatHall) return 0;
    const uint32_t steps = HighestLevel - kind.FirstGreatHall;
    const uint32_t done = std::min(greatHallLevel, HighestLevel) - kind.FirstGreatHall;
    return steps ? 1 + (kind.MostAtTop - 1) * (done + 1) / (steps + 1) : kind.MostAtTop;
}

std::vector<ResourceProto> CostOf(const BuildingKind& kind, uint32_t level) {
    const double cost = kind.Cost * std::pow(1.8, double(level) - 1);
    return {{u32(kind.Pays), i32(cost / 5) * 5, 0}};
}

TimeSpan TimeOf(const BuildingKind& kind, uint32_t level) {
    return TimeSpan::FromSeconds(std::round(kind.Seconds * std::pow(2.0, double(level) - 1)));
}

int32_t RateOf(const BuildingKind& kind, uint32_t level) {
    return kind.Makes == ItemTypeEnum::None ? 0 : i32(240 + 120 * level);
}

int32_t StoreOf(const BuildingKind& kind, uint32_t level) { return RateOf(kind, level) * 4; }

std::vector<ResourceProto> RoomIn(const BuildingKind& kind, uint32_t level) {
    const auto room = [&](Item item, uint32_t each) {
        return ResourceProto{u32(item), i32(each * level), i32(each * level)};
    };
    switch (kind.Keeps) {
    case Item::None:
        if (kind.Type != Type::CenterTower) return {};
        return {room(Item::Gold, 2500), room(Item::Wood, 2500), room(Item::Stone, 2500),
                room(Item::Citizen, 1)};
    case Item::Citizen:
        return {room(Item::Citizen, 4)};
    case Item::Troop:
        return {room(Item::Troop, 10)};
    default:
        return {room(kind.Keeps, 5000)};
    }
}

std::vector<InventoryItemProto> MaterialsFor(const BuildingKind& kind, uint32_t level) {
    if (kind.Type != Type::CenterTower || level < 6) return {};
    return {ItemsOf(Item::CrystalHammer, level - 5)};
}

std::vector<ResourceProto> ActivationCostOf(const BuildingKind& kind) {
    if (kind.Type != Type::EagleTemple) return {};
    return {{u32(Item::Gold), 5000, 0}};
}

// In cells of the battle, four of which span one of the base.
double RangeOf(Type building) {
    switch (building) {
    case Type::Mortar:
        return 40;
    case Type::SniperCannon:
        return 38;
    case Type::BarrelRocket:
        return 34;
    case Type::Turret:
        return 26;
    default:
        return 24;
    }
}

double RadiusOf(uint32_t greatHallLevel) { return 57.57 + 6 * (double(greatHallLevel) - 1); }

map<u32, optional<GreatHallLevelFanfareProto>> Fanfares() {
    map<u32, optional<GreatHallLevelFanfareProto>> all;
    for (u32 level = 1; level <= HighestLevel; ++level) {
        GreatHallLevelFanfareProto fanfare;
        for (const BuildingKind& kind : BuildingKinds()) {
            const u32 before = MostAllowed(kind, level - 1), after = MostAllowed(kind, level);
            if (kind.FirstGreatHall == level) fanfare.BuildingsUnlocked.push_back(u32(kind.Type));
            if (kind.FirstGreatHall < level) fanfare.BuildingsUpgradable.push_back(u32(kind.Type));
            if (after > before && before > 0) fanfare.BuildingCountsAdded.Set(u32(kind.Type), after - before);
            if (kind.Type == Type::Wall) fanfare.WallsUnlocked = after - before;
        }
        if (level <= PlayersTroops().size()) fanfare.CardsUnlocked = {u32(PlayersTroops()[level - 1])};
        all.Set(level, fanfare);
    }
    return all;
}

void SetFigures(const BuildingKind& kind, ParcelBuildingProto& building) {
    building.BuildingSize = kind.Size;
    building.ResourceProduction.Clear();
    const bool isBonfire = kind.Type == Type::Bonfire;
    const bool shoots = kind.Tab == Tab::Defense && kind.Type != Type::Wall && !isBonfire;
    for (u32 i = 1; i <= HighestLevel; ++i) {
        building.BuildingHp.Set(i, u32(kind.Health * (1 + 0.25 * (i - 1))));
        building.BuildCost.Set(i, CostOf(kind, i));
        building.BuildWaitTime.Set(i, TimeOf(kind, i));
        building.UpgradeGhLevelRequired.Set(
            i, std::max(kind.FirstGreatHall, kind.Type == Type::CenterTower ? 0 : i));
        building.RuneCostConstants.Set(i, 1);
        building.StorageItems.Set(i, RoomIn(kind, i));
        building.RequiredItems.Set(i, MaterialsFor(kind, i));
        building.ActivationCost.Set(i, ActivationCostOf(kind));
        if (shoots) {
            building.DefenseDamageValue.Set(i, 10 + 6 * i);
            building.DefenseDamageFrequency.Set(i, TimeSpan::FromSeconds(1.2));
            building.DefenseTargetRange.Set(i, RangeOf(kind.Type));
            if (kind.Type == Type::Mortar || kind.Type == Type::BarrelRocket)
                building.DefenseSplashRadius.Set(i, 5);
            if (kind.Type == Type::Mortar) building.DefenseInnerRadius.Set(i, 12);
        }
        if (isBonfire) {
            building.DefenseTargetRange.Set(i, 18 + 2 * i);
            building.SpecialDefenseItemCost.Set(i, {ItemsOf(Item::FireWood, 2 + i)});
            building.SpecialDefenseDuration.Set(i, TimeSpan::FromHours(4 + i));
            building.SpellsBlocked.Set(i, {u32(SpellTypeEnum::FreezeSpell)});
        }
        if (kind.Makes != Item::None)
            building.ResourceProduction.Set(
                i, ResourceProto{u32(kind.Makes), RateOf(kind, i), StoreOf(kind, i)});
        if (kind.Type == Type::SentryPost) building.SentryUnitCounts.Set(i, 2 + i / 2);
        if (kind.Type == Type::TrainingGround) building.TroopsLevelCap.Set(i, i + 1);
    }
    if (kind.Makes == Item::None) {
        building.ResourceReserve.reset();
        building.MaxResourceProduction.reset();
    } else {
        building.MaxResourceProduction =
            ResourceProto{u32(kind.Makes), RateOf(kind, HighestLevel), StoreOf(kind, HighestLevel)};
    }
}

ParcelBuildingProto MakeBuilding(const BuildingKind& kind, const std::string& id, uint32_t lot,
                                 uint32_t level, DateTime since) {
    ParcelBuildingProto building;
    building.ParcelBuildingType = u32(kind.Type);
    building.BuildingId = id;
    building.LotId = lot;
    building.Rotation = 0;
    building.BuildingLevel = level;
    building.LevelStartAt = since;
    building.LevelAvailableAt = since;
    if (ActivationCostOf(kind).empty()) building.ActiveAt = since;
    SetFigures(kind, building);
    if (kind.Makes != Item::None) {
        building.ResourceReserve = ResourceProto{u32(kind.Makes), 0, StoreOf(kind, level)};
        building.ReservesLastCalculatedAt = since;
    }
    return building;
}

map<u32, u32> TokenRates() {
    return {{u32(Item::Axeman), 5},
            {u32(Item::Archer), 8},
            {u32(Item::Raider), 10},
            {u32(Item::Ram), 12},
            {u32(Item::CrystalHammer), 5},
            {u32(Item::FireWood), 2},
            {u32(Item::Kibble), 1},
            {u32(Item::MysticShroom), 3},
            {u32(Item::FrostPowder), 3},
            {u32(Item::HealSpell), 4},
            {u32(Item::FreezeSpell), 4},
            {u32(Item::CardDealerCaller), 10},
            {u32(Item::OutpostCommonCaller), 10},
            {u32(Item::OutpostRareCaller), 25}};
}

std::vector<ExchangeRateItemProto> TradeOffers() {
    const u32 gold = u32(ItemTypeEnum::Gold), wood = u32(ItemTypeEnum::Wood),
              stone = u32(ItemTypeEnum::Stone);
    return {{gold, 4, wood, 3, false}, {wood, 4, stone, 3, false}, {stone, 2, gold, 5, true}};
}

std::vector<InventoryItemStatsProto> Treasures() {
    const struct {
        InventoryCategoryTypeEnum Category;
        std::vector<Item> Types;
    } kinds[] = {{InventoryCategoryTypeEnum::CallingCards,
                  {Item::CardDealerCaller, Item::OutpostCommonCaller, Item::OutpostRareCaller}},
                 {InventoryCategoryTypeEnum::Materials,
                  {Item::CrystalHammer, Item::FireWood, Item::Kibble, Item::TrainingScroll,
                   Item::MysticShroom, Item::FrostPowder}}};
    std::vector<InventoryItemStatsProto> items;
    for (const auto& [category, types] : kinds)
        for (const Item type : types) {
            items.emplace_back().ItemType = u32(type);
            items.back().InventoryCategory = u32(category);
        }
    return items;
}

std::vector<InventoryItemStatsProto> SpeedUpItems() {
    const struct {
        Item Type;
        double Minutes;
        i32 Runes;
    } kinds[] = {{Item::SpeedupTimerCommon, 1, 2},        {Item::SpeedupTimerUncommon, 5, 6},
                 {Item::SpeedupTimerRare, 15, 15},        {Item::SpeedupTimerEpic, 60, 45},
                 {Item::SpeedupTimerLegendary, 480, 250}, {Item::SpeedupTimerUltra, 1440, 600}};
    std::vector<InventoryItemStatsProto> items;
    for (const auto& kind : kinds) {
        InventoryItemStatsProto& item = items.emplace_back();
        item.ItemType = u32(kind.Type);
        item.Duration = TimeSpan::FromMinutes(kind.Minutes);
        item.InventoryCategory = u32(InventoryCategoryTypeEnum::SpeedupTimers);
        item.IsPurchasableForSingleUse = true;
        item.SingleUseCost = {{u32(Item::Rune), kind.Runes, 0}};
    }
    return items;
}

} // namespace LocalServer

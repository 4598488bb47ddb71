#include "world/Catalogue.h"
#include "army/TroopFigures.h"
#include "world/Figures.h"

#include <algorithm>
#include <cmath>

namespace LocalServer {
namespace {

using Type = ParcelBuildingTypeEnum;
using Item = ItemTypeEnum;

struct ItemKind {
    Item Type;
    InventoryCategoryTypeEnum Category;
    u32 Tokens; // that the eagle temple gives for one
    // Of those that speed up: what they take off, and what one costs that is used at once.
    double Minutes;
    i32 Runes;
};
struct Trade {
    std::pair<Item, i32> Gives, Gets;
    bool IsSpecialOffer;
};
struct ItemFigures {
    std::vector<ItemKind> Items;
    std::vector<Trade> Trades;
};

const ItemFigures& Figures() {
    static const auto figures = ReadFigures<ItemFigures>("Items");
    return figures;
}

} // namespace

InventoryItemProto ItemsOf(ItemTypeEnum type, uint32_t count) {
    InventoryItemProto items;
    items.ItemType = u32(type);
    items.Count = count;
    items.CurrentLevel = 1;
    return items;
}

std::vector<ResourceProto> ResourcesFrom(const std::vector<std::pair<ItemTypeEnum, int32_t>>& amounts) {
    std::vector<ResourceProto> resources;
    for (const auto& [type, amount] : amounts) resources.push_back({u32(type), amount, 0});
    return resources;
}

const std::vector<BuildingKind>& BuildingKinds() {
    static const auto kinds = ReadFigures<std::vector<BuildingKind>>("Buildings");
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

// No level costs more than the storehouses of the level before have room for.
std::vector<ResourceProto> CostOf(const BuildingKind& kind, uint32_t level) {
    const double cost = kind.Cost * std::pow(1.5, double(level) - 1);
    return {{u32(kind.Pays), i32(cost / 5) * 5, 0}};
}

TimeSpan TimeOf(const BuildingKind& kind, uint32_t level) {
    return TimeSpan::FromSeconds(std::round(kind.Seconds * std::pow(2.0, double(level) - 1)));
}

int32_t RateOf(const BuildingKind& kind, uint32_t level) {
    return kind.Makes == ItemTypeEnum::None || level == 0 ? 0 : i32(240 + 120 * level);
}

int32_t StoreOf(const BuildingKind& kind, uint32_t level) { return RateOf(kind, level) * 4; }

std::vector<ResourceProto> RoomIn(const BuildingKind& kind, uint32_t level) {
    const auto room = [&](Item item, uint32_t each) {
        return ResourceProto{u32(item), i32(each * level), i32(each * level)};
    };
    const auto hall = [&](Item item) {
        const i32 most = level ? i32(12500 + 2500 * level) : 0;
        return ResourceProto{u32(item), most, most};
    };
    switch (kind.Keeps) {
    case Item::None:
        if (kind.Type != Type::CenterTower) return {};
        // A newcomer has room for more than the tutorial gives them.
        return {hall(Item::Gold), hall(Item::Wood), hall(Item::Stone), room(Item::Citizen, 1)};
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
    if (!kind.Wakes.second) return {};
    return {{u32(kind.Wakes.first), kind.Wakes.second, 0}};
}

double RadiusOf(uint32_t greatHallLevel) { return 57.57 + 6 * (double(greatHallLevel) - 1); }

map<u32, optional<GreatHallLevelFanfareProto>> Fanfares() {
    map<u32, optional<GreatHallLevelFanfareProto>> all;
    for (u32 level = 1; level <= HighestLevel; ++level) {
        GreatHallLevelFanfareProto fanfare;
        for (const BuildingKind& kind : BuildingKinds()) {
            const u32 before = MostAllowed(kind, level - 1), after = MostAllowed(kind, level);
            if (kind.FirstGreatHall == level) fanfare.BuildingsUnlocked.push_back(u32(kind.Type));
            if (kind.FirstGreatHall < level && kind.Type != Type::CenterTower)
                fanfare.BuildingsUpgradable.push_back(u32(kind.Type));
            if (after > before && before > 0) fanfare.BuildingCountsAdded.Set(u32(kind.Type), after - before);
            if (kind.Type == Type::Wall) fanfare.WallsUnlocked = after - before;
        }
        all.Set(level, fanfare);
    }
    return all;
}

void AddFigures(const BuildingKind& kind, ParcelBuildingProto& building) {
    const bool isBonfire = kind.Type == Type::Bonfire;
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
        if (kind.Range) {
            building.DefenseDamageValue.Set(i, u32(kind.Damage * (1 + 0.375 * (i - 1))));
            building.DefenseDamageFrequency.Set(i, TimeSpan::FromSeconds(1.2));
            building.DefenseDamageDelay.Set(i, kind.DamageDelay);
            building.DefenseTargetRange.Set(i, kind.Range);
            if (kind.SplashRadius) building.DefenseSplashRadius.Set(i, kind.SplashRadius);
            if (kind.InnerRadius) building.DefenseInnerRadius.Set(i, kind.InnerRadius);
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
        if (kind.Type == Type::TrainingGround) building.TroopsLevelCap.Set(i, TroopLevelCap(i));
    }
    if (kind.Makes != Item::None)
        building.MaxResourceProduction =
            ResourceProto{u32(kind.Makes), RateOf(kind, HighestLevel), StoreOf(kind, HighestLevel)};
}

ParcelBuildingProto MakeBuilding(const BuildingKind& kind, const std::string& id, uint32_t lot,
                                 uint32_t level, DateTime since) {
    ParcelBuildingProto building;
    building.ParcelBuildingType = u32(kind.Type);
    building.BuildingId = id;
    building.LotId = lot;
    building.BuildingSize = kind.Size;
    building.Rotation = 0;
    building.BuildingLevel = level;
    building.LevelStartAt = since;
    building.LevelAvailableAt = since;
    if (ActivationCostOf(kind).empty()) building.ActiveAt = since;
    if (kind.Makes != Item::None) {
        building.ResourceReserve = ResourceProto{u32(kind.Makes), 0, StoreOf(kind, level)};
        building.ReservesLastCalculatedAt = since;
    }
    return building;
}

map<u32, u32> TokenRates() {
    map<u32, u32> rates;
    for (const ItemKind& kind : Figures().Items)
        if (kind.Tokens) rates.Set(u32(kind.Type), kind.Tokens);
    return rates;
}

std::vector<ExchangeRateItemProto> TradeOffers(i32 day) {
    std::vector<ExchangeRateItemProto> offers, specials;
    for (const auto& [gives, gets, isSpecial] : Figures().Trades)
        (isSpecial ? specials : offers)
            .push_back({u32(gives.first), gives.second, u32(gets.first), gets.second, isSpecial});
    if (!specials.empty()) offers.push_back(specials[size_t(day) % specials.size()]);
    return offers;
}

std::vector<InventoryItemStatsProto> ItemStats() {
    std::vector<InventoryItemStatsProto> items;
    for (const ItemKind& kind : Figures().Items) {
        if (kind.Category == InventoryCategoryTypeEnum::None) continue; // troops and spells have their own
        InventoryItemStatsProto& item = items.emplace_back();
        item.ItemType = u32(kind.Type);
        item.InventoryCategory = u32(kind.Category);
        if (!kind.Runes) continue;
        item.Duration = TimeSpan::FromMinutes(kind.Minutes);
        item.IsPurchasableForSingleUse = true;
        item.SingleUseCost = {{u32(Item::Rune), kind.Runes, 0}};
    }
    return items;
}

} // namespace LocalServer

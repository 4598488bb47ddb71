/*
 * Translates values of one enumeration into another, and building types into text for display.
 * Most of the functions hand a small table and a fallback to one shared search, the two for
 * outposts read a common table in opposite directions, and the remaining two are switches. Nothing
 * here changes any state, so the calls may come in any order. An input without a row is no error:
 * it gives the fallback, which in several functions is also a valid result, so a caller cannot
 * always tell a match from a miss.
 */
#include "api/EnumExtensions.h"

#include <initializer_list>
#include <utility>

namespace Palvo {
namespace {

// Searches the rows from first to last, so the first of two rows with the same key would win. The
// nested braces of a table take no part in deducing the types: From comes from the value and To
// from the fallback, so both must already have the exact enumeration type.
template <class From, class To>
To Mapped(From value, To fallback, std::initializer_list<std::pair<From, To>> table) {
    for (const auto& [from, to] : table)
        if (from == value) return to;
    return fallback;
}

// One row serves both directions, so a new tier needs only one entry. No caller and no tier occurs
// twice, which makes the way there and back end where it began: OutpostRareCaller gives Rare, and
// Rare gives OutpostRareCaller.
constexpr std::pair<InventoryItemTypeEnum, OutpostTierLevelEnum> OutpostCallers[] = {
    {InventoryItemTypeEnum::OutpostCommonCaller, OutpostTierLevelEnum::Common},
    {InventoryItemTypeEnum::OutpostUncommonCaller, OutpostTierLevelEnum::Uncommon},
    {InventoryItemTypeEnum::OutpostRareCaller, OutpostTierLevelEnum::Rare},
    {InventoryItemTypeEnum::OutpostEpicCaller, OutpostTierLevelEnum::Epic},
    {InventoryItemTypeEnum::OutpostLegendaryCaller, OutpostTierLevelEnum::Legendary}};

} // namespace

// Only two intents keep their own origin; each other one counts as Map.
BattleOrginTypeEnum BaseInfoEntryIntentEnumExtensions::ToBattleOriginType(EntryIntentEnum entryIntent) {
    return Mapped(entryIntent, BattleOrginTypeEnum::Map,
                  {{EntryIntentEnum::Retaliation, BattleOrginTypeEnum::Retaliation},
                   {EntryIntentEnum::Matchmaking, BattleOrginTypeEnum::Matchmaking}});
}

// Capacity and production rate of a resource fall together, so the way back is ambiguous:
// WoodCapacity and ProductionRate_Wood both give Wood. Stats such as HitPoints or TroopCapacity
// give None.
ResourceItemTypeEnum StatTypeEnumExtensions::MapToResourceItemTypeEnum(StatTypeEnum statType) {
    return Mapped(statType, ResourceItemTypeEnum::None,
                  {{StatTypeEnum::GoldCapacity, ResourceItemTypeEnum::Gold},
                   {StatTypeEnum::WoodCapacity, ResourceItemTypeEnum::Wood},
                   {StatTypeEnum::StoneCapacity, ResourceItemTypeEnum::Stone},
                   {StatTypeEnum::ProductionRate_Gold, ResourceItemTypeEnum::Gold},
                   {StatTypeEnum::ProductionRate_Wood, ResourceItemTypeEnum::Wood},
                   {StatTypeEnum::ProductionRate_Stone, ResourceItemTypeEnum::Stone}});
}

// An item that calls no outpost gives None, so this also tells whether an item is a caller.
OutpostTierLevelEnum
InventoryItemTypeEnumExtensions::ToOutpostTierLevel(InventoryItemTypeEnum inventoryItemType) {
    for (const auto& [caller, tier] : OutpostCallers)
        if (caller == inventoryItemType) return tier;
    return OutpostTierLevelEnum::None;
}

// The same table searched by its second column. The tier None has no row and gives the item None.
InventoryItemTypeEnum
OutpostTierLevelEnumExtensions::ToInventoryItemType(OutpostTierLevelEnum outpostTierLevel) {
    for (const auto& [caller, tier] : OutpostCallers)
        if (tier == outpostTierLevel) return caller;
    return InventoryItemTypeEnum::None;
}

// HitPoints stands for no match, though it is a real stat with the value 0. FireWood leads to what
// a charge takes, not to a capacity as the other rows do.
StatTypeEnum ItemTypeEnumExtensions::ToStatType(ItemTypeEnum itemType) {
    return Mapped(itemType, StatTypeEnum::HitPoints,
                  {{ItemTypeEnum::Gold, StatTypeEnum::GoldCapacity},
                   {ItemTypeEnum::Wood, StatTypeEnum::WoodCapacity},
                   {ItemTypeEnum::Stone, StatTypeEnum::StoneCapacity},
                   {ItemTypeEnum::Scholar, StatTypeEnum::ScholarCapacity},
                   {ItemTypeEnum::Citizen, StatTypeEnum::CitizenCapacity},
                   {ItemTypeEnum::Troop, StatTypeEnum::TroopCapacity},
                   {ItemTypeEnum::FireWood, StatTypeEnum::ResourcePerCharge_Firewood}});
}

// Gold has no row because the fallback already answers for it. The same answer goes to items that
// are not produced: Scholar gives ProductionRate_Gold too, so check the item before relying on the
// result.
StatTypeEnum ItemTypeEnumExtensions::ConvertToProductionStatType(ItemTypeEnum itemType) {
    return Mapped(itemType, StatTypeEnum::ProductionRate_Gold,
                  {{ItemTypeEnum::Wood, StatTypeEnum::ProductionRate_Wood},
                   {ItemTypeEnum::Stone, StatTypeEnum::ProductionRate_Stone}});
}

// The caller chooses the answer for a source without a row. Two different sources lead to Token.
ResourceItemTypeEnum
ItemTypeEnumExtensions::MapToBoostedResourceItemTypeEnum(ItemTypeEnum boostSourceType,
                                                         ResourceItemTypeEnum defaultResourceItemType) {
    return Mapped(boostSourceType, defaultResourceItemType,
                  {{ItemTypeEnum::AdBoostTaxProduction, ResourceItemTypeEnum::Gold},
                   {ItemTypeEnum::AdBoostWoodProduction, ResourceItemTypeEnum::Wood},
                   {ItemTypeEnum::AdBoostStoneProduction, ResourceItemTypeEnum::Stone},
                   {ItemTypeEnum::AdBoostTokenCollection, ResourceItemTypeEnum::Token},
                   {ItemTypeEnum::AdRewardGenerateTokens, ResourceItemTypeEnum::Token}});
}

// A list, because Token has two ads, with BoostTokenCollection first. Resources without an ad give
// an empty list, so check before taking the first element.
std::vector<AdTypeEnum> ResourceItemTypeEnumExtensions::MapToAdTypeEnums(ResourceItemTypeEnum resourceType) {
    switch (resourceType) {
    case ResourceItemTypeEnum::Gold:
        return {AdTypeEnum::BoostTaxProduction};
    case ResourceItemTypeEnum::Wood:
        return {AdTypeEnum::BoostWoodProduction};
    case ResourceItemTypeEnum::Stone:
        return {AdTypeEnum::BoostStoneProduction};
    case ResourceItemTypeEnum::Token:
        return {AdTypeEnum::BoostTokenCollection, AdTypeEnum::GenerateTokens};
    default:
        return {};
    }
}

// Token and None have no row and give ScholarCapacity, which is no production rate. Turned back by
// MapToResourceItemTypeEnum, that becomes None.
StatTypeEnum ResourceItemTypeEnumExtensions::MapToProductionStatTypeEnum(ResourceItemTypeEnum resourceType) {
    return Mapped(resourceType, StatTypeEnum::ScholarCapacity,
                  {{ResourceItemTypeEnum::Gold, StatTypeEnum::ProductionRate_Gold},
                   {ResourceItemTypeEnum::Wood, StatTypeEnum::ProductionRate_Wood},
                   {ResourceItemTypeEnum::Stone, StatTypeEnum::ProductionRate_Stone}});
}

// Here the fallback is itself a capacity, so a miss looks like a proper answer: Token gives
// ScholarCapacity.
StatTypeEnum ResourceItemTypeEnumExtensions::MapToCapacityStatTypeEnum(ResourceItemTypeEnum resourceType) {
    return Mapped(resourceType, StatTypeEnum::ScholarCapacity,
                  {{ResourceItemTypeEnum::Gold, StatTypeEnum::GoldCapacity},
                   {ResourceItemTypeEnum::Wood, StatTypeEnum::WoodCapacity},
                   {ResourceItemTypeEnum::Stone, StatTypeEnum::StoneCapacity}});
}

// Only types whose shown name is set by hand have a case; CenterTower, for one, appears as Great
// Hall. The rest take their text from ToString.
std::string ParcelBuildingTypeEnumExtensions::ToFriendlyString(ParcelBuildingTypeEnum parcelBuildingType) {
    switch (parcelBuildingType) {
    case ParcelBuildingTypeEnum::CenterTower:
        return "Great Hall";
    case ParcelBuildingTypeEnum::LumberYard:
        return "Lumber Yard";
    case ParcelBuildingTypeEnum::TrainingGround:
        return "Training Ground";
    case ParcelBuildingTypeEnum::SentryPost:
        return "Sentry Post";
    case ParcelBuildingTypeEnum::StoneStorage:
        return "Stone Storage";
    case ParcelBuildingTypeEnum::BarrelRocket:
        return "Barrel Rocket";
    default:
        return ToString(parcelBuildingType);
    }
}

} // namespace Palvo

/*
 * Converts the figures that other records are built from: resources, items, spells, troops and
 * loot. Spells and troops are cut to their limits on the way in and copied without a further check
 * on the way out. Two kinds of reward response end up in the same GeneratedLootCrateItem, where a
 * field is set by hand if it is fixed or sits elsewhere in the message.
 */
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/army/BattleBuff.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "api/records/conversions/FigureBounds.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/inventory/Resource.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {

COPY(Resource, ResourceProto, "ResourceMaxCapacity = MaxCapacityValue")
COPY(ResourceTransaction, TransactionProto)
COPY(InventoryItem, InventoryItemProto)
COPY(ResourceBoostItem, ResourceBoostItemProto)
COPY(BattleBuff, BattleBuffProto)

COPY_BACK(Resource, ResourceProto, "ResourceMaxCapacity = MaxCapacityValue")
COPY_BACK(InventoryItem, InventoryItemProto)
COPY_BACK(SpellLevelStat, SpellLevelStatProto)
COPY_BACK(BattleBuff, BattleBuffProto)

namespace {
// Reading and writing share this list, with the record's name on the left in both directions, so a
// renamed field is changed in one place.
constexpr FixedText troopNames = "BarracksCost = InventoryCost, CardsRequiredForUpgrade = CardsRequired, "
                                 "BarracksWaitTime = WaitTime";
}

void Convert(const SpellLevelStatProto& message, SpellLevelStat& record) {
    Copy(message, record);
    // A BaseRange of 500 becomes 204, and one of -3 becomes 0.
    BoundSpell(record);
}

void Convert(const TroopUnitProto& message, TroopUnit& record) {
    Copy<troopNames>(message, record);
    // Works on the copied values: a Speed of 90 becomes 60 and a HitSpeed of 0.0002 becomes 0.001,
    // while a zero stays zero.
    BoundTroop(record);
    // Leaves a troop with at least one damage class, whatever the message held.
    if (record.DamageClassTypes.empty()) record.DamageClassTypes = {DamageClassTypeEnum::Hit};
}

void Convert(const TroopUnit& record, TroopUnitProto& message) {
    Copy<troopNames>(record, message);
    // An empty list goes out as a single 0.
    if (message.DamageClassTypes.empty()) message.DamageClassTypes = {0};
}

// OriginalPlayerInventory is left to conversions whose message holds it outside the item, like the
// last one here.
COPY(GeneratedLootCrateItem, GeneratedLootCrateItemProto, "-OriginalPlayerInventory")
COPY(LootCrateSettings, LootCrateSettingsProto)
COPY(LootCrateLevelSettings, LootCrateLevelSettingsProto)
COPY(LootCrateTypeSettings, LootCrateTypeSettingsProto)
COPY(LootRateItem, LootRateItemProto, "MinValue = MinLootValue, MaxValue = MaxLootValue")
COPY(LootRateCardType, LootRateItemProto,
     "RarityType = ItemType, MinValue = MinLootValue, MaxValue = MaxLootValue")
COPY(LootcrateResourceCollection, CollectResourceProtoResponse)
COPY(PrizeCrateItem, PrizeCrateItemProto)
COPY(RarityItemCard, RarityCardItemProto)
COPY(ContestPrizeItem, ContestPrizeItemProto)

void Convert(const CollectRewardProtoRepsonse& message, GeneratedLootCrateItem& record) {
    Copy<"-LootCrateType, Resources = ObjectiveResourceRewards, Items = ObjectiveItemRewards">(message,
                                                                                               record);
    // The type is the same for every reward read this way, so the copy leaves it out.
    record.LootCrateType = ItemTypeEnum::RareLootCrate;
}

void Convert(const CollectMerchantEventRewardProtoResponse& message, GeneratedLootCrateItem& record) {
    // CollectedLoot has to be present. Its conversion leaves the inventory alone, so the next line
    // takes it from the surrounding response.
    Assign(Required(message.CollectedLoot, "CollectedLoot"), record);
    Assign(message.OriginalPlayerInventory, record.OriginalPlayerInventory);
}

} // namespace Palvo::inline Api::inline Poco

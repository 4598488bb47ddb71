#include "protocol/messages/Inventory.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGES(InventoryMessages,
    (68, AppliedRunesTileBuildingProtoResponse)
    (69, AppliedRunesParcelBulidingProtoResponse)
    (70, AppliedRunesTroopUnitProtoResponse)
    (71, ApplyRunesTroopUnitProtoRequest)
    (72, ApplyRunesParcelBuildingProtoRequest)
    (73, AppliedRunesCardDealerProtoResponse)
    (74, AppliedRunesResearchProtoResponse)
    (93, LootRateItemProto)
    (94, LootCrateTypeSettingsProto)
    (95, LootCrateLevelSettingsProto)
    (96, LootCrateSettingsProto)
    (182, InventoryItemStatsProto)
    (183, InventoryItemsRetrieveProtoResponse)
    (184, ApplyInventoryItemProtoRequest)
    (185, ApplyInventoryItemProtoRepsonse)
    (186, UpgradeInventoryItemProtoResponse)
    (187, SpellEquipProtoResponse)
    (188, CraftInventoryItemProtoRequest)
    (189, CraftInventoryItemProtoResponse)
    (190, ExchangeRateItemProto)
    (191, GetExchangeRatesProtoResponse)
    (192, ApplyExchangeProtoRequest)
    (193, ApplyExchangeProtoResponse)
    (354, PurchaseConsumableProtoRequest)
    (355, PurchaseConsumableProtoResponse)
    (356, ApplyConsumableProtoRequest)
    (357, ApplyConsumableProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf

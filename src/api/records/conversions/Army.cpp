/*
 * Turns server messages about troops, summoning and battles into records, and several battle
 * records back into messages. A COPY line pairs fields by name, with a text for the exceptions: a
 * minus leaves a field out, and an equals sign has the message's name on its right. The
 * conversions written by hand do such a copy and then add what names cannot express: a search, a
 * limit or a default.
 */
#include "api/records/army/Army.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/army/Battle.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/conversions/FigureBounds.h"
#include "api/records/empire/SummoningTree.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

#include <algorithm>

namespace Palvo::inline Api::inline Poco {

COPY(ResearchStat, ResearchStatProto)
COPY(StartLabResearch, StartLabResearchProtoResponse)
COPY(BarrackUnit, BarrackUnitProto)
COPY(PlayerBarrack, ParcelBuildingProto)
COPY(ArmyFormationItem, ArmyFormationItemProto)
COPY(ArmyFormationsRetrieve, ArmyFormationsRetrieveProtoResponse)

COPY(Army, PlayerRetrieveProtoResponse, "-TroopsInBarracks")
COPY(Army, AppliedRunesTroopUnitProtoResponse, "-TroopStats, -PlayerBarracks, -TroopsInBarracks")

void Convert(const InventoryItemsRetrieveProtoResponse& message, Army& record) {
    Copy<"-TroopStats">(message, record);
    // The troop figures sit in the catalogue of item figures, under the entry of type TroopStats.
    // The first such entry counts, and without one record.TroopStats stays as it was.
    const auto& catalogue = message.InventoryItemStats;
    const auto stats =
        std::find_if(catalogue.begin(), catalogue.end(), [](const InventoryItemStatsProto& item) {
            return InventoryItemTypeEnum(item.ItemType) == InventoryItemTypeEnum::TroopStats;
        });
    if (stats != catalogue.end()) Assign(stats->TroopStats, record.TroopStats);
}

COPY(TroopSummonRequest, TroopSummonRequestProto)
COPY(SummonedTroopItem, SummonedTroopItemProto)
COPY(SummoningTreeRetrieve, SummoningTreeRetrieveProtoResponse)
COPY(SummoningTreeDonation, SummoningTreeDonationProtoResponse,
     "UpdatedSummonRequest!, TrainingTroopsUnits = TrainingTroopUnits")

void Convert(const BattleBuildingStatsProto& message, BattleBuildingStatsData& record) {
    Copy(message, record);
    // Has to follow the copy, which would write raw figures over the limits: a BuildingSize of 50
    // becomes 32, a negative range 0.
    BoundBuilding(record);
}

COPY(BattleInputData, BattleInputProto)
COPY(BattleBuildingEntryData, BattleBuildingEntryProto)
COPY(BattleUnitEntryData, BattleUnitEntryProto)
COPY(BattleSpellEntryData, BattleSpellEntryProto)
COPY(BattleSummoningTreeEntryData, BattleSummoningTreeEntryProto)
COPY(SummonedTroopDetailsData, SummonedTroopDetailsProto)

COPY_BACK(BattleBuildingStatsData, BattleBuildingStatsProto)
COPY_BACK(BattleUnitEntryData, BattleUnitEntryProto)
COPY_BACK(BattleSpellEntryData, BattleSpellEntryProto)
COPY_BACK(BattleSummoningTreeEntryData, BattleSummoningTreeEntryProto)
COPY_BACK(SummonedTroopDetailsData, SummonedTroopDetailsProto)

void Convert(const BattleCreateProtoResponse& message, BattleCreation& record) {
    Copy<"-BattleId, BarrackUnits = AvailableTroopUnits, ExpirationTime = ExpirationTimer">(message, record);
    // An empty id is treated like a missing one: the record's BattleId stays untouched.
    if (message.BattleId && !message.BattleId->empty()) record.BattleId = *message.BattleId;
}

COPY(BattleValidation, BattleValidateProtoResponse,
     "AvailableBarrackUnits = AvailableTroopUnits, TrainingBarrackUnits = TrainingTroopUnits")

void Convert(const BattleRetrieveProtoResponse& message, BattleRetrieve& record) {
    // Input takes the whole of the message whose fields also fill the record itself. Without an
    // input just BattleDuration is set, and the other fields keep their values.
    if (const auto& input = message.BattleInputProto)
        Copy<"Input = *, BattleEngineVersion = BattleVersion, FullPlayerSpells = FullSpellCounts">(*input,
                                                                                                   record);
    else
        record.BattleDuration = 120;
}

} // namespace Palvo::inline Api::inline Poco

/*
 * Turns server messages about bases and their buildings into records. A base arrives with a list
 * of buildings: each is converted by itself, has its figures limited and its request number noted,
 * and is then filed under the cell worked out from its LotId. The same response also fills the
 * ScoutRetrieve inside the base. The COPY lines serve messages whose fields pair up by name or by
 * a simple renaming.
 */
#include "protocol/messages/Base.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/RequestNumbers.h"
#include "api/records/army/Battle.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/conversions/FigureBounds.h"
#include "api/records/map/MapEntity.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {

void Convert(const ParcelBuildingProto& message, ParcelBuilding& record) {
    // BaseBuildingId keeps the number the record got when it was made; the other fields left out
    // here are set below.
    Copy<"-BaseBuildingId, -RequestNumber, ParcelBuildingSkin = BuildingSkin, "
         "BuildingAvailableAt = LevelAvailableAt, BuildingStartAt = LevelStartAt, "
         "UpgradeGHLevelRequired = UpgradeGhLevelRequired, "
         "TroopLevelsCap = TroopsLevelCap, PetLevelCap = PetLevelCaps, -ResourceMaxProductionRate, "
         "-ResourceMaxPocketCapacity">(message, record);
    // Cuts the copied figures in place, level by level: a DefenseTargetRange of 300 becomes 204,
    // and a negative one becomes 0.
    BoundBuilding(record);
    record.RequestNumber = RequestNumbers::Answered;
    // Without a MaxResourceProduction a fresh ResourceProto stands in, so both maxima are written
    // either way.
    const ResourceProto most = message.MaxResourceProduction.value_or(ResourceProto());
    record.ResourceMaxProductionRate = most.ResourceValue;
    record.ResourceMaxPocketCapacity = most.MaxCapacityValue;
}

COPY(ParcelBuildingTypeEntry, ParcelBuildingListItemProto,
     "RequiredResearch = RequiredResearches, -BuildingModelsByLevel, SampleBuilding?")
COPY(ParcelBuildingList, ParcelBuildingListProtoResponse)
COPY(ParcelBuildingUpdateInfo, ParcelBuildingCreateProtoResponse,
     "UpdatedParcelBuilding = UpdatedParcelBuildingProto, -UpdatedShopResetAt, -PreviousPlayableRadius, "
     "-CurrentPlayableRadius")
COPY(ParcelBuildingUpdateInfo, ParcelBuildingUpdateProtoResponse, "CurrentPlayableRadius = PlayableRadius")
COPY(ParcelBuildingUpdateInfo, AppliedRunesParcelBulidingProtoResponse,
     "UpdatedNextCitizenAvailableAt = UpdatedCitizenAvailableAt, "
     "-PreviousPlayableRadius, -CurrentPlayableRadius")

void Convert(const ParcelRetrieveProtoResponse& message, ParcelBase& record) {
    // The whole response is read a second time for ScoutRetrieve, through the conversion below.
    Copy<"-IsPlayers, -ParcelBuildings, ParcelBuildingTypeEntries = ParcelBuildingMenuItems, "
         "ScoutRetrieve = *, GreatHallLevelUpFanfares = GreatHallFanfares">(message, record);
    for (const ParcelBuildingProto& building : message.ParcelBuildings) {
        const auto converted = To<Ref<ParcelBuilding>>(building);
        // GridPos needs the LotId, so the building is converted first: LotId 101 is filed under
        // (3, 5).
        record.ParcelBuildings.Add(converted->GridPos(), converted);
    }
    // The conversion of a fanfare leaves Level out, so it would stay -1; the key of the map
    // supplies it.
    for (auto& [level, fanfare] : record.GreatHallLevelUpFanfares) fanfare.Level = level;
}

void Convert(const ParcelRetrieveProtoResponse& message, ScoutRetrieve& record) {
    Copy<"AvailableCrowns = TotalAvailableCrowns">(message, record);
    // Comes after the copy, which may bring an empty name.
    if (record.DefendersNickName.empty()) record.DefendersNickName = "Anonymous";
}

// Further down, GreatHallInfo and MoveBaseData are both read from PlayerRetrieveProtoResponse,
// with different fields picked by the two lines.
COPY(GreatHallLevelFanfare, GreatHallLevelFanfareProto,
     "-Level, TroopsUnlocked = CardsUnlocked, BuildingUpgradesUnlocked = BuildingsUpgradable")
COPY(GreatHallInfo, PlayerRetrieveProtoResponse,
     "GreatHallLevelAvailable = GhLevelEndAt, NextTaxBoostAvailableAt = TaxBoostEndAt, "
     "TaxBoostStartedAt = TaxBoostStartAt, CitizenTaxRate = CitizenTaxProductionRate, "
     "ScoutCost = MatchMakingCost")
COPY(MoveBaseData, PlayerRetrieveProtoResponse,
     "MoveBaseResourceCosts = MoveBaseResourceCost, MoveBaseResetTime = MoveBaseCostResetsAt")
COPY(BaseSkinSettings, BaseSkinSettingsProto, "Skin = Id, SaleStartsAt = SaleStartAt, SaleEndsAt = SaleEndAt")
COPY(ClaimCitizenInfo, ClaimCitizenProtoResponse, "UpdatedGreatHall!, ScoutCost = MatchMakingCost")
COPY(BulkWallUpdate, BulkWallUpdateProtoResponse)
COPY(UpdateBaseLocationResponse, UpdateBaseLocationProtoResponse,
     "ResourceCost = UpdatedMoveBaseResourceCost, NewBaseInfo = UpdatedBaseInfo!")
COPY(BuildingCreation, BuildingCreateProtoResponse)

} // namespace Palvo::inline Api::inline Poco

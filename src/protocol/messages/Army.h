/*
 * Declares the messages for battles, barracks, formations, research, pets and troop summoning.
 * Shared parts such as resources and inventory items come from Shared.h, and a message used inside
 * another is declared above it. In protobuf the number, not the name, identifies a field on the
 * wire, and the same name may have different numbers: UpdatedPlayerInventory is 5 in
 * BattleValidateProtoResponse, 6 in BattleCreateProtoResponse and 11 in the pet responses.
 * Responses with RESPONSE_HEADER number their own fields from 7; others spell out their status
 * fields and put CorrelationId at 51 and PendingPushNotifications at 52.
 */
#pragma once

#include "protocol/Message.h"
#include "protocol/messages/Shared.h"

// Troops, battles, research, pets and summoning.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// Troops

MESSAGE(TroopBuffProto,
    FIELD(1, AttackBuff, f64)
    FIELD(2, DefenseBuff, f64)
    FIELD(3, HealthBuff, f64)
    FIELD(4, SpeedBuff, f64)
    FIELD(5, HitSpeedBuff, f64))

// Battle validation, results and replays

MESSAGE(DeployedBattleUnit,
    FIELD(1, UnitType, u32)
    FIELD(2, DeployAt, f32)
    FIELD(3, LotPlacement, u32)
    FIELD(4, IsNegativeLotId, bool)
    FIELD(5, Id, text)
    FIELD(6, PlacedAt, text))

MESSAGE(BattleValidateProtoRequest,
    FIELD(1, DeployedBattleUnits, list<DeployedBattleUnit>)
    FIELD(2, SurrenderAt, optional<f32>)
    FIELD(3, ClientBattleInput, optional<BattleInputProto>)
    FIELD(4, ClientBattleResult, optional<BattleResultProto>))

MESSAGE(BattleValidateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(8, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(9, ResourcesGained, list<ResourceProto>)
    FIELD(10, InventoryQueue, list<TransactionProto>)
    FIELD(11, BattleOutcome, u32)
    FIELD(12, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(13, AlertIcons, list<AlertIconProto>)
    FIELD(14, AttackerUsername, text)
    FIELD(15, DefenderUsername, text)
    FIELD(16, BattleStartAt, date)
    FIELD(17, BattleEndAt, date)
    FIELD(18, AttackerTileLocation, text)
    FIELD(19, DefenderTileLocation, text)
    FIELD(20, PublishEvent, bool)
    FIELD(21, AttackerAvatar, u32)
    FIELD(22, DefenderAvatar, u32)
    FIELD(23, TotalBaseDestroyed, f32)
    FIELD(24, IsNpc, bool)
    FIELD(25, IsAnonymousBattle, bool)
    FIELD(26, Banners, list<BannerItemProto>)
    FIELD(27, BattleCooldownElapsedAt, date)
    FIELD(28, CrownsEarned, i32)
    FIELD(29, UpdatedTotalCrowns, i32)
    FIELD(30, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(31, TroopsLost, map<u32, i32>)
    FIELD(32, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(33, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(34, UpdatedQuests, list<QuestItemProto>)
    FIELD(35, InventoryEtag, text)
    FIELD(36, IsTroopSummonUpdated, bool)
    FIELD(37, UpdatedSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(38, UpdatedSummonedTroopStatus, u32)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BattleRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, BattleInputProto, optional<Protobuf::BattleInputProto>))

// Battle creation, scouting and matchmaking

MESSAGE(BattleScoutProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, AvailableResources, list<ResourceProto>)
    FIELD(6, DefendersNickName, text)
    FIELD(7, BattleCost, list<ResourceProto>)
    FIELD(8, CooldownElapsedAt, date)
    FIELD(9, AlertIcons, list<AlertIconProto>)
    FIELD(10, TotalAvailableCrowns, i32)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(BattleCreateProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, BattleId, text)
    FIELD(6, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(7, UpdatedCardInventory, list<CardProto>)
    FIELD(8, InventoryQueue, list<TransactionProto>)
    FIELD(9, TroopBuffs, map<u32, optional<BattleBuffProto>>)
    FIELD(10, BuildingBuffs, map<u32, optional<BattleBuffProto>>)
    FIELD(11, AvailableResources, list<ResourceProto>)
    FIELD(12, AlertIcons, list<AlertIconProto>)
    FIELD(13, TotalAvailableCrowns, i32)
    FIELD(14, CrownPayouts, map<u32, i32>)
    FIELD(15, ParcelBuildings, list<ParcelBuildingProto>)
    FIELD(16, TroopStats, map<u32, map<u32, optional<TroopUnitProto>>>)
    FIELD(17, SpellStats, map<u32, map<u32, optional<SpellLevelStatProto>>>)
    FIELD(18, TotalAvailableLoot, list<ResourceProto>)
    FIELD(19, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(20, Banners, list<BannerItemProto>)
    FIELD(21, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(22, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(23, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(24, TrainingTroopUnits, list<BarrackUnitProto>)
    FIELD(25, ExpirationTimer, span)
    FIELD(26, BattleCards, list<InventoryItemProto>)
    FIELD(27, InventoryEtag, text)
    FIELD(28, DefenderPets, list<InventoryItemProto>)
    FIELD(29, DefenderSummonedTroops, list<SummonedTroopItemProto>)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(MatchmakingOpponentResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(4, RequestUnitCharge, f64)
    FIELD(5, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(6, UpdatedCardInventory, list<CardProto>)
    FIELD(7, InventoryQueue, list<TransactionProto>)
    FIELD(8, Location, text)
    FIELD(9, ParcelID, u32)
    FIELD(10, BaseName, text)
    FIELD(11, BaseId, text)
    FIELD(12, AlertIcons, list<AlertIconProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, InventoryEtag, text)
    FIELD(16, MatchedEmpireName, text)
    FIELD(17, MatchedEmpireFlagId, u32)
    FIELD(18, MatchedBaseLong, f32)
    FIELD(19, MatchedBaseLat, f32)
    FIELD(20, MatchedCityName, text)
    FIELD(21, MatchedCountry, text)
    FIELD(22, MatchedAvatar, u32)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

// Barracks troops and army formations

MESSAGE(AddTroopsProtoRequest,
    FIELD(1, TroopTypes, list<u32>)
    FIELD(2, FormationTypeUsed, u32))

MESSAGE(TrainingTroopRemoveProtoRequest,
    FIELD(1, AvailableAt, date)
    FIELD(2, Id, text))

MESSAGE(UpdateTroopInBarracksProtoResponse,
    FIELD(1, Success, bool)
    FIELD(2, ErrorDetails, text)
    FIELD(3, ErrorType, u32)
    FIELD(50, RequestUnitCharge, f64)
    FIELD(51, CorrelationId, text)
    FIELD(52, PendingPushNotifications, bool))

MESSAGE(ArmyFormationItemProto,
    FIELD(1, FormationType, u32)
    FIELD(2, Troops, map<u32, i32>)
    FIELD(3, ResourceCost, list<ResourceProto>)
    FIELD(4, IsRecruitable, bool))

MESSAGE(ArmyFormationsRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, ArmyFormations, list<ArmyFormationItemProto>))

// Research

MESSAGE(StartLabResearchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, UpdatedResearchStats, list<ResearchStatProto>)
    FIELD(17, InventoryEtag, text))

// Pets

MESSAGE(UnlockPetProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(StartFetchProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(GetFetchRewardsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, Rewards, optional<GeneratedLootCrateItemProto>))

MESSAGE(ClaimFetchRewardsProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(RechargePetProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(FeedPetProtoRequest,
    FIELD(1, ItemsFed, map<u32, i32>))

MESSAGE(FeedPetProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

MESSAGE(UpgradePetProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedAchievements, list<UpdatedAchievementProto>)
    FIELD(10, Banners, list<BannerItemProto>)
    FIELD(11, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(12, InventoryQueue, list<TransactionProto>)
    FIELD(13, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(14, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(15, UpdatedQuests, list<QuestItemProto>)
    FIELD(16, InventoryEtag, text))

// Troop summoning

MESSAGE(TroopSummonRequestProto,
    FIELD(1, Id, text)
    FIELD(2, Username, text)
    FIELD(3, Avatar, u32)
    FIELD(4, IsPlayer, bool)
    FIELD(5, TotalArmySpace, i32)
    FIELD(6, SentAt, date)
    FIELD(7, ExpiresAt, date)
    FIELD(8, SummonedTroops, list<SummonedTroopItemProto>)
    FIELD(9, CurrentArmySpace, i32))

MESSAGE(InitiateTroopSummonRequestProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, SummonedTroopsActiveAt, date)
    FIELD(9, SummonedTroopsStatus, u32)
    FIELD(10, SummoningCooldownElapsedAt, date))

MESSAGE(SummoningTreeRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, TroopSummonRequests, list<TroopSummonRequestProto>)
    FIELD(9, NextBattleEventStartAt, optional<date>))

MESSAGE(SummoningTreeDonationProtoRequest,
    FIELD(1, TroopsDonated, map<u32, i32>))

MESSAGE(SummoningTreeDonationProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, UpdatedInventoryItems, list<InventoryItemProto>)
    FIELD(9, UpdatedSummonRequest, optional<TroopSummonRequestProto>)
    FIELD(10, UpdatedPlayerInventory, list<ResourceProto>)
    FIELD(11, InventoryQueue, list<TransactionProto>)
    FIELD(12, OriginalPlayerInventory, list<ResourceProto>)
    FIELD(13, OriginalInventoryQueue, list<TransactionProto>)
    FIELD(14, InventoryEtag, text)
    FIELD(15, AvailableTroopUnits, list<BarrackUnitProto>)
    FIELD(16, TrainingTroopUnits, list<BarrackUnitProto>))

MESSAGE(SetTroopSummoningStatusProtoRequest,
    FIELD(1, SummoningStatus, u32))

MESSAGE(SetTroopSummoningStatusProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>))

MESSAGE(EmpireSummoningLedgerRetrieveProtoResponse,
    RESPONSE_HEADER
    FIELD(7, AlertIcons, list<AlertIconProto>)
    FIELD(8, SummoningMessages, list<ChatMessageItemProto>)
    FIELD(9, IsLedgerFullyLoaded, bool))

// What the matchmaking score of a base is made of. These are never sent, so they are no messages.

struct ScoreMultiplierProtoItem {
    // Held as a plain number, so the compiler accepts a value from some other enum here without
    // complaint. The messages above store their kinds the same way, for example UnitType and
    // FormationType, and a reader has to know which enum each belongs to.
    u32 Type = 0; // ParcelBuildingTypeEnum
    // Starts at 0 rather than 1, so an entry whose multiplier was never filled in isn't neutral:
    // in a product it wipes out the score instead of leaving it unchanged.
    u32 Multiplier = 0;
    // Unsigned like the multiplier, so a product of the two taken in 32 bits wraps instead of
    // failing: 70000 * 70000 is 4900000000, which comes out as 605032704. Code that expects large
    // scores should widen one side before it multiplies. A penalty can't be stored as a negative
    // number either.
    u32 RootScore = 0;
};

// Groups the citizen factor with the factors for buildings. As a plain struct outside MESSAGE, it
// has no field numbers and no entry in the list in Army.cpp, so renaming a member has no effect on
// the wire format. Member order still counts for code that fills it with a positional initializer,
// where the citizen value comes first. It must stay below ScoreMultiplierProtoItem, whose type it
// uses.
struct ScoreMultipliers {
    // Stands alone without a root score next to it, unlike the building entries, so whoever uses
    // it has to bring the amount it applies to. It is 0 until set.
    u32 CitizenMultiplier = 0;
    // Each entry names its own building type, and nothing in these structs keeps two entries from
    // having the same one. Code that looks up a type therefore has to decide what a duplicate
    // means, and also what to do when the type has no entry at all, as is the case for every type
    // while the list is empty.
    list<ScoreMultiplierProtoItem> BuildingMultipliers;
};

} // namespace Palvo::inline Communication::inline Protobuf

#pragma once

#include "api/records/army/BattleBuff.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "api/records/events/Events.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/LootCrates.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The events of an empire: donations, and wars in which two empires attack each other's bases tier by tier.
namespace Palvo::inline Api::inline Poco {

struct BarrackUnit;
struct ParcelBuilding;

struct EventBattleAttempt {
    std::string BattleId;
    float ContributedDestructionPercentage = 0;
};

struct EventParticipant {
    std::string Username;
    int32_t Avatar = 0;
    int32_t TotalDonationAmount = 0;
    bool IsPlayer = false;
    OrderedMap<int32_t, EventBattleAttempt> BattleAttempts; // from 1 on
};

struct EventBattleReplay {
    std::string Username;
    uint32_t Avatar = 0;
    DateTime BattleStartAt;
    DateTime BattleEndAt;
    float ContributedDestructionPercentage = 0;
    std::string BattleId;
    uint32_t BaseTier = 0;
};

struct EmpireEventBaseStats {
    std::string BaseId;
    uint32_t GhLevel = 0;
    float TotalDestructionPercentage = 0; // 1 is a destroyed base
};

struct EventDetails {
    std::string EventId;
    EventTypeEnum EventType{};
    EventCategoryTypeEnum EventCategory{};
    DateTime StartAt;
    DateTime EndAt;
    ItemTypeEnum DonationItemTypeRequired{};
    OrderedMap<uint32_t, uint32_t> DonationChestTiers; // the empire's total that reaches each tier
    int32_t PlayerMaxDonation = 0;
    std::vector<EventParticipant> Participants;
    int32_t TotalDonationAmount = 0; // of the empire
    std::string EmpireId;
    EventPrizeTable EventPrizes;
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string OpponentEmpireId;
    std::string OpponentEmpireName;
    uint32_t OpponentEmpireFlagId = 0;
    OrderedMap<uint32_t, EmpireEventBaseStats> EmpireBaseProgress; // by tier, as for the opponent
    OrderedMap<uint32_t, EmpireEventBaseStats> OpponentBaseProgress;
    std::vector<EventParticipant> OpponentEventParticipants;
    int32_t MaxBattleAttempts = 0; // of one member
    float EmpireTotalDestructionPercentage = 0;
    float OpponentTotalDestructionPercentage = 0;
    DateTime EmpireLastBattleEndAt; // the earliest date if there was none
    std::string LastBattleAttackingMemberName;
    DateTime OpponentLastBattleEndAt;
    std::string LastBattleAttackingOpponentName;
    std::string LeadingEmpireId; // the winner once the event is over
    bool IsPrizeClaimable = false;
    std::vector<EventBattleReplay> BattleReplays;
    std::vector<EventBattleReplay> OpponentBattleReplays;

    bool IsUpcoming() const;
    bool IsHappeningNow() const;
    bool IsEventOver() const;
    DateTime NextChange() const { return IsUpcoming() ? StartAt : EndAt; }

    // The chest tier that the empire's donations have reached, by the order in which the tiers arrived.
    int32_t GetTier() const;
    uint32_t MaxDonationAmount() const; // that the highest tier takes
    uint32_t TotalAmountDonatedByPlayer() const;
    bool HasNonzeroTotalDonationAmount() const; // of the player, once the event is over

    // The tier whose base is under attack: the lowest that still stands, or the highest.
    static uint32_t GetStrongholdWarTier(const OrderedMap<uint32_t, EmpireEventBaseStats>& progress);
    uint32_t GetStrongholdWarCurrentTier() const { return GetStrongholdWarTier(EmpireBaseProgress); }
    uint32_t GetOpponentStrongholdWarCurrentTier() const {
        return GetStrongholdWarTier(OpponentBaseProgress);
    }
    bool IsStrongholdWarWinner() const { return LeadingEmpireId == EmpireId; }
    bool IsOpponentStrongholdWarWinner() const { return LeadingEmpireId == OpponentEmpireId; }
    // The tier of the prizes of a war: 1 for the leading empire, else 0.
    uint32_t StrongholdWarTierReached(bool isPlayersEmpire) const {
        return isPlayersEmpire ? IsStrongholdWarWinner() : IsOpponentStrongholdWarWinner();
    }
    uint32_t StrongholdWarPlayerTierReached() const { return StrongholdWarTierReached(true); }
    uint32_t StrongholdWarOpponentTierReached() const { return StrongholdWarTierReached(false); }
    int32_t BattleAttemptsLeft() const; // to the player
    // The prizes of the war that the player may claim now, if any.
    const OrderedMap<uint32_t, PrizeCrateItem>* StrongholdWarPrizesObtained() const;

    bool EmpireHasNonzeroDestructionPercentage() const { return EmpireTotalDestructionPercentage > 0; }
    bool EmpireHasAttemptedBattle() const { return EmpireLastBattleEndAt != DateTime::MinValue(); }
    bool OpponentHasAttemptedBattle() const { return OpponentLastBattleEndAt != DateTime::MinValue(); }
};

struct ClaimEventPrize {
    Ref<GeneratedLootCrateItem> PrizeRewardsCollected;
    Ref<EventDetails> NextActiveEvent;
};

struct EmpireEventDonationRetrieve {
    bool IsPrizeClaimable = false; // after the donation
};

// The base of one tier.
struct ScoutEmpireEventBaseRetrieve {
    std::vector<Ref<ParcelBuilding>> Buildings;
};

struct CreateEmpireEventBattleRetrieve {
    std::vector<Ref<ParcelBuilding>> Buildings; // the defending ones
    std::vector<Ref<BarrackUnit>> TrainingTroopUnits;
    std::vector<Ref<BarrackUnit>> AvailableTroopUnits;
    std::vector<InventoryItem> BattleCards;
    TroopStatsTable TroopStats;
    SpellStatsTable SpellStats;
    OrderedMap<ParcelBuildingTypeEnum, BattleBuff> BuildingBuffs;
    OrderedMap<TroopTypeEnum, BattleBuff> TroopBuffs;
    TimeSpan ExpirationTimer; // how long the server keeps the battle open
    std::string BattleId;
};

struct ValidateEmpireEventBattleRetrieve {
    Ref<EventDetails> UpdatedEvent;
    Palvo::BattleOutcome BattleOutcome{};
    float TotalDestructionPercentage = 0;       // of the empire, after the battle
    float ContributedDestructionPercentage = 0; // by the player, in this battle
    std::vector<Ref<BarrackUnit>> TrainingTroopUnits;
    std::vector<Ref<BarrackUnit>> AvailableTroopUnits;
    OrderedMap<TroopTypeEnum, int32_t> TroopsLost;
    DateTime BattleStartAt;
    DateTime BattleEndAt;
};

} // namespace Palvo::inline Api::inline Poco

/*
 * Holds the data of empires as plain records with next to no logic: the empire with its members
 * and ranks, what the player sees of it, search results and settings, and the arguments for
 * founding or changing one. EmpireRetrieve wraps an Empire together with the player's rank, event
 * and revolt. Ref fields start out null, so test them before use.
 */
#pragma once

#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Empires, their members and their revolts.
namespace Palvo::inline Api::inline Poco {

// Declaring it is enough, as EmpireRetrieve holds it only through a Ref. Code that looks into
// ActiveEvent must include EmpireEvents.h.
struct EventDetails;

// Others have asked to join, or are invited.
inline bool IsMember(EmpireRankTypeEnum rank) {
    // Relies on the order of the enumerators: a rank added at or after PendingInvite would not
    // count as a member. Unknown is ruled out by name, whatever its place in that order.
    return rank != EmpireRankTypeEnum::Unknown && rank < EmpireRankTypeEnum::PendingInvite;
}

struct RevoltVoteItem {
    std::string Username;
    uint32_t Avatar = 0;
    bool IsUpvote = false;
};

struct RevoltDetails {
    TimeSpan InactivityTimer;
    int32_t TotalVotesRequired = 0; // for it
    std::vector<RevoltVoteItem> VoteResults;
    std::string NextEmperorUsername; // if it succeeds
    DateTime StartAt;
    DateTime EndAt;
    std::optional<DateTime> CompletedAt; // when it was decided
    bool IsPlayerEligible = false;
    bool IsPlayerVoteCasted = false;
};

struct EmpireMember {
    std::string UserName;
    uint32_t Avatar = 0;
    // The braces start the enum at the value 0 instead of leaving it indeterminate.
    EmpireRankTypeEnum EmpireRank{};
    int32_t TotalCrowns = 0;
    bool IsPlayer = false;
    DateTime JoinedAt;
    DateTime LastActiveAt;

    bool IsEmperor() const { return EmpireRank == EmpireRankTypeEnum::Emperor; }
};

struct Empire {
    std::string EmpireId;
    std::string Name;
    uint32_t EmpireFlagId = 0;
    // A number of its own: nothing in this struct keeps it equal to the size of ActiveMembers.
    int32_t TotalMemberCount = 0;
    std::vector<Ref<EmpireMember>> ActiveMembers;
    int32_t TotalCrowns = 0;
    int32_t MemberCapacity = 0;
    // Ranks are the keys here and in the capacities and weights below. Nothing here ensures that
    // each table has an entry for every rank, so a lookup must allow for a missing one.
    OrderedMap<EmpireRankTypeEnum, std::vector<EmpireRoleTypeEnum>> RankRolesGranted;
    OrderedMap<EmpireRankTypeEnum, uint32_t> EmpireRankCapacities;
    EmpireInviteTypeEnum InviteType{};
    std::string RegionState;
    std::string RegionCountry;
    uint32_t GhLevelRequired = 0; // to join, as the crowns
    int32_t CrownCountRequired = 0;
    // Uses the same type as ActiveMembers, so code that merges the two lists has only the rank to
    // tell them apart; see IsMember.
    std::vector<Ref<EmpireMember>> PendingMembers;
    OrderedMap<EmpireRankTypeEnum, int32_t> EmpireRankWeights;
    std::vector<Resource> EmpireEditResourceCost;
    Ref<RevoltDetails> RevoltToUpdate; // set only after the removal of a member
};

// An empire as the player sees it.
struct EmpireRetrieve {
    // The field has the name of its type, which is why the type is qualified with Poco.
    Ref<Poco::Empire> Empire;
    EmpireRankTypeEnum PlayerRank{};
    bool IsEventEligible = false;
    bool IsPrizeClaimable = false;
    Ref<EventDetails> ActiveEvent;
    std::vector<ImperialBuildingTypeEnum> ImperialBuildingsUnlocked;
    Ref<RevoltDetails> ActiveRevolt;
};

// What an empire may be founded with.
struct EmpireSettings {
    // Signed, while Empire::GhLevelRequired is unsigned: in a direct comparison a -1 here would
    // turn into 4294967295.
    int32_t MinGhLevelRequired = 0;
    int32_t MaxGhLevelRequired = 0;
    int32_t MinCrownCountRequired = 0;
    int32_t MaxCrownCountRequired = 0;
    int32_t CrownCountIncrementer = 0;
    std::vector<Resource> CreationCost;
    std::vector<uint32_t> AvailableFlags;
    std::vector<EmpireInviteTypeEnum> ValidInviteTypes;
    EmpireRegionTypeEnum RegionType{};
    std::string RegionState;
    std::string RegionCountry;
};

struct EmpireSearchItem {
    std::string EmpireId;
    std::string EmpireName;
    uint32_t FlagId = 0;
    EmpireInviteTypeEnum InviteType{};
    int32_t TotalCrowns = 0;
    int32_t MemberCount = 0;
    int32_t MemberCapacity = 0;
};

struct EmpireRecommendationsRetrieve {
    std::vector<Ref<EmpireSearchItem>> RecommendedEmpires;
    Ref<Poco::EmpireSettings> EmpireSettings;
};

struct PlayerEmpireInfo {
    std::string EmpireId; // empty without an empire
    uint32_t EmpireGhLevelRequired = 0;
    std::vector<uint32_t> AvailableEmpireBanners;
    bool IsEmpireChatViewable = false;
};

// None of these fields is optional, so one that the caller forgets is indistinguishable from a
// chosen 0 or empty name.
struct CreateEmpireArgs {
    std::string EmpireName;
    uint32_t FlagId = 0;
    EmpireInviteTypeEnum InviteType{};
    int32_t GhLevelRequired = 0;
    int32_t CrownCountRequired = 0;
};

// What is absent stays as it is.
struct UpdateEmpireArgs {
    std::optional<std::string> EmpireName;
    std::optional<uint32_t> FlagId;
    std::optional<EmpireInviteTypeEnum> InviteType;
    std::optional<int32_t> GhLevelRequired;
    // Zero is a value and not an absence: 0 asks for a requirement of no crowns, while an empty
    // optional leaves the present requirement alone.
    std::optional<int32_t> CrownCountRequired;
};

struct UpdateEmpireMemberArgs {
    std::optional<EmpireRankTypeEnum> Rank;
};

// What a vote led to.
struct EmpireRevoltResponse {
    Ref<RevoltDetails> UpdatedRevolt;
    std::vector<Ref<EmpireMember>> UpdatedActiveMemebers;
    int32_t TotalCrowns = 0; // of the empire
};

} // namespace Palvo::inline Api::inline Poco

#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class EmpireInviteTypeEnum : int32_t;
enum class EmpireRankTypeEnum : int32_t;
enum class EmpireRoleTypeEnum : int32_t;
enum class ImperialBuildingTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ClaimEventPrize;
struct EmpireMember;
struct EventDetails;
struct Resource;
struct RevoltDetails;
struct UpdateEmpireArgs;
struct UpdateEmpireMemberArgs;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// One empire: its details, which the commands bring up to date.
class IEmpireServiceEntry {
public:
    virtual ~IEmpireServiceEntry() = default;
    virtual std::string EmpireId() = 0;
    virtual std::string Name() = 0;
    virtual uint32_t FlagId() = 0;
    virtual int32_t TotalMemberCount() = 0;
    virtual int32_t TotalCrowns() = 0;
    virtual int32_t MemberCapacity() = 0;
    virtual EmpireInviteTypeEnum InviteType() = 0;
    virtual std::string RegionState() = 0;
    virtual std::string RegionCountry() = 0;
    virtual uint32_t GhLevelRequired() = 0;
    virtual int32_t CrownCountRequired() = 0;
    virtual std::vector<Resource> EmpireEditResourceCost() = 0;
    virtual std::vector<ImperialBuildingTypeEnum> ImperialBuildingsUnlocked() = 0;
    virtual OrderedMap<EmpireRankTypeEnum, std::vector<EmpireRoleTypeEnum>> RankRolesGranted() = 0;
    virtual OrderedMap<EmpireRankTypeEnum, uint32_t> EmpireRankCapacities() = 0;
    virtual OrderedMap<EmpireRankTypeEnum, int32_t> EmpireRankWeights() = 0;
    virtual const std::vector<Ref<EmpireMember>>& ActiveMembers() = 0;  // shows later changes, as the next
    virtual const std::vector<Ref<EmpireMember>>& PendingMembers() = 0; // invited, or asking to join
    virtual bool IsPlayerInEmpire() = 0;
    virtual EmpireRankTypeEnum PlayerRank() = 0;
    bool MayPlayer(EmpireRoleTypeEnum role) { // as their rank there allows
        const auto granted = RankRolesGranted();
        const std::vector<EmpireRoleTypeEnum>* roles = granted.Find(PlayerRank());
        return roles && std::ranges::count(*roles, role) > 0;
    }
    virtual bool IsEventEligible() = 0;
    virtual bool IsPrizeClaimable() = 0;
    virtual Ref<EventDetails> ActiveEvent() = 0;   // may be empty
    virtual Ref<RevoltDetails> ActiveRevolt() = 0; // may be empty

    virtual Promise<> RequestToJoin() = 0;
    virtual Promise<> AcceptInvite() = 0;
    virtual Promise<> SendInvite(const std::string& usernameToInvite) = 0;
    virtual Promise<> AcceptPendingRequest(const std::string& usernameToAccept) = 0;
    virtual Promise<> RejectPendingRequest(const std::string& usernameToReject) = 0;
    virtual Promise<> UpdateMember(const std::string& usernameToUpdate,
                                   const UpdateEmpireMemberArgs& args) = 0;
    virtual Promise<> RemoveMember(const std::string& usernameToRemove) = 0;
    virtual Promise<> UpdateEmpire(const UpdateEmpireArgs& args) = 0; // costs nothing if it changes nothing
    virtual bool IsAs(const UpdateEmpireArgs& args) = 0;              // already
    virtual Promise<> Donate(int32_t donationAmount) = 0;
    virtual Promise<Ref<ClaimEventPrize>> CollectEventTierReward(const std::string& eventId,
                                                                 const std::string& tier,
                                                                 const std::string& prizeId) = 0;
    virtual Promise<> RevoltVote(bool isUpvote) = 0;
};

} // namespace Palvo

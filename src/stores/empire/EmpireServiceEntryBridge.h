#pragma once

#include "api/records/empire/Empire.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"

#include <memory>

namespace Palvo::inline Api::inline Poco {
struct ClaimEventPrize;
struct EmpireEventDonationRetrieve;
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IPlayerProfile;
class Owner;
struct IApiClientEmpires;

// An answer may leave the empire out: then its record is blank.
inline bool IsNamed(const Ref<Empire>& empire) { return empire && !empire->EmpireId.empty(); }

// The player sends them by whichever entry is at hand: each visit to a page gets a new one.
struct EmpireCommands {
    explicit EmpireCommands(IEmpireService& shown)
        : Joining(shown.Changes), Changing(shown.Changes), Editing(shown.Changes), Voting(shown.Votes),
          Donations(shown.TokenGifts), Claims(shown.Prizes) {}

    PaidCommand<Ref<EmpireRetrieve>> Joining;
    PaidCommand<Ref<Empire>> Changing;
    PaidCommand<> Editing;
    PaidCommand<Ref<EmpireRevoltResponse>> Voting;
    PaidCommand<Ref<EmpireEventDonationRetrieve>> Donations;
    PaidCommand<Ref<ClaimEventPrize>> Claims;
};

// An empire with what its last answers told. A command that is under way keeps it alive.
class EmpireServiceEntryBridge final : public IEmpireServiceEntry,
                                       public std::enable_shared_from_this<EmpireServiceEntryBridge> {
public:
    // Commands end with the owner.
    EmpireServiceEntryBridge(Owner& owner, IEmpireService& empireService, IApiClientEmpires& api,
                             IPlayerProfile& playerProfile, EmpireCommands& commands, const Empire& empire);
    void UseStanding(const EmpireRetrieve& standing);

    std::string EmpireId() override { return _empire.EmpireId; }
    std::string Name() override { return _empire.Name; }
    uint32_t FlagId() override { return _empire.EmpireFlagId; }
    int32_t TotalMemberCount() override { return _empire.TotalMemberCount; }
    int32_t TotalCrowns() override { return _empire.TotalCrowns; }
    int32_t MemberCapacity() override { return _empire.MemberCapacity; }
    EmpireInviteTypeEnum InviteType() override { return _empire.InviteType; }
    std::string RegionState() override { return _empire.RegionState; }
    std::string RegionCountry() override { return _empire.RegionCountry; }
    uint32_t GhLevelRequired() override { return _empire.GhLevelRequired; }
    int32_t CrownCountRequired() override { return _empire.CrownCountRequired; }
    std::vector<Resource> EmpireEditResourceCost() override { return _empire.EmpireEditResourceCost; }
    std::vector<ImperialBuildingTypeEnum> ImperialBuildingsUnlocked() override {
        return _imperialBuildingsUnlocked;
    }
    OrderedMap<EmpireRankTypeEnum, std::vector<EmpireRoleTypeEnum>> RankRolesGranted() override {
        return _empire.RankRolesGranted;
    }
    OrderedMap<EmpireRankTypeEnum, uint32_t> EmpireRankCapacities() override {
        return _empire.EmpireRankCapacities;
    }
    OrderedMap<EmpireRankTypeEnum, int32_t> EmpireRankWeights() override { return _empire.EmpireRankWeights; }
    const std::vector<Ref<EmpireMember>>& ActiveMembers() override { return _empire.ActiveMembers; }
    const std::vector<Ref<EmpireMember>>& PendingMembers() override { return _empire.PendingMembers; }
    bool IsPlayerInEmpire() override { return _playerRank != EmpireRankTypeEnum::Unknown; }
    EmpireRankTypeEnum PlayerRank() override { return _playerRank; }
    bool IsEventEligible() override { return _isEventEligible; }
    bool IsPrizeClaimable() override { return _isPrizeClaimable; }
    Ref<EventDetails> ActiveEvent() override { return _activeEvent; }
    Ref<RevoltDetails> ActiveRevolt() override { return _activeRevolt; }

    Promise<> RequestToJoin() override;
    Promise<> AcceptInvite() override;
    Promise<> SendInvite(const std::string& usernameToInvite) override;
    Promise<> AcceptPendingRequest(const std::string& usernameToAccept) override;
    Promise<> RejectPendingRequest(const std::string& usernameToReject) override;
    Promise<> UpdateMember(const std::string& usernameToUpdate, const UpdateEmpireMemberArgs& args) override;
    Promise<> RemoveMember(const std::string& usernameToRemove) override;
    Promise<> UpdateEmpire(const UpdateEmpireArgs& args) override;
    bool IsAs(const UpdateEmpireArgs& args) override;
    Promise<> Donate(int32_t donationAmount) override;
    Promise<Ref<ClaimEventPrize>> CollectEventTierReward(const std::string& eventId, const std::string& tier,
                                                         const std::string& prizeId) override;
    Promise<> RevoltVote(bool isUpvote) override;

private:
    // Sends a request unless the empire is gone, and uses its answer.
    template <class Send, class Use> auto Command(Send send, Use use);
    // Some empires take the player at once, others keep them waiting.
    Promise<> Join(std::function<Promise<Ref<EmpireRetrieve>>()> send, bool mayWait);
    // Wants something of somebody there. The server has done it when the empire is so; there may be none any
    // more.
    Promise<> Change(const std::string& userName, const std::string& wish,
                     std::function<Promise<Ref<Empire>>()> send,
                     std::function<bool(const Ref<Empire>&)> isDone);
    // Asks the server whether the empire is so.
    std::function<Promise<bool>()> WhetherNow(std::function<bool(const Empire&)> isDone);
    void UseEmpire(const Ref<Empire>& empire); // an empty one is gone
    void SetActiveEvent(const Ref<EventDetails>& activeEvent);
    Ref<GeneratedLootCrateItem> PromisedPrize(const std::string& tier, const std::string& prizeId) const;
    void SetActiveRevolt(const Ref<RevoltDetails>& activeRevolt);

    Owner& _owner;
    IEmpireService& _empireService;
    IApiClientEmpires& _api;
    IPlayerProfile& _playerProfile;
    Empire _empire;
    bool _isDeleted = false;
    EmpireRankTypeEnum _playerRank{};
    bool _isEventEligible = false;
    bool _isPrizeClaimable = false;
    std::vector<ImperialBuildingTypeEnum> _imperialBuildingsUnlocked;
    Ref<EventDetails> _activeEvent;
    Ref<RevoltDetails> _activeRevolt;
    EmpireCommands& _commands;
};

} // namespace Palvo

#include "stores/empire/EmpireServiceEntryBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/EmpireEvents.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/empire/EmpireExceptions.h"
#include "stores/player/IPlayerProfile.h"

#include <algorithm>

namespace Palvo {
namespace {

using Members = std::vector<Ref<EmpireMember>>;

Ref<EmpireMember>* FindMember(Members& members, const std::string& userName) {
    const auto found = std::ranges::find_if(members, [&](const Ref<EmpireMember>& member) {
        return StringExtensions::IsSameName(member->UserName, userName);
    });
    return found == members.end() ? nullptr : &*found;
}

bool IsAmong(Members members, const std::string& userName) { return FindMember(members, userName); }

// Who stays keeps place and object, which screens may hold; newcomers follow.
void MergeMembers(Members& known, Members answered) {
    std::erase_if(known, [&](const Ref<EmpireMember>& old) { return !FindMember(answered, old->UserName); });
    for (const Ref<EmpireMember>& member : answered) {
        if (Ref<EmpireMember>* old = FindMember(known, member->UserName)) {
            (*old)->Avatar = member->Avatar;
            (*old)->EmpireRank = member->EmpireRank;
            (*old)->TotalCrowns = member->TotalCrowns;
            (*old)->IsPlayer = member->IsPlayer;
            (*old)->JoinedAt = member->JoinedAt;
        } else {
            known.push_back(member);
        }
    }
}

template <class Map> void MergeMap(Map& known, const Map& answered) {
    for (const auto& [key, value] : answered) known.Set(key, value);
}

template <class T> void SetIfGiven(T& value, const auto& given) {
    if (given) value = T(*given);
}

bool IsEmpireAs(const Empire& empire, const UpdateEmpireArgs& args) {
    const auto is = [](const auto& wanted, const auto& value) { return !wanted || *wanted == value; };
    return is(args.EmpireName, empire.Name) && is(args.FlagId, empire.EmpireFlagId) &&
           is(args.InviteType, empire.InviteType) &&
           is(args.GhLevelRequired, int32_t(empire.GhLevelRequired)) &&
           is(args.CrownCountRequired, empire.CrownCountRequired);
}

// The server refuses to tell of an empire that is no more.
Promise<Ref<EmpireRetrieve>> Ask(Owner* owner, const IApiClientEmpires& api, const std::string& empireId) {
    return api.Get(empireId).Catch(owner, [](const ApiResponseException& refusal) {
        if (refusal.ApiErrorType != ErrorTypeEnum::RetrievingDeletedEmpireDetailsException) throw;
        return std::make_shared<EmpireRetrieve>();
    });
}

} // namespace

EmpireServiceEntryBridge::EmpireServiceEntryBridge(Owner& owner, IEmpireService& empireService,
                                                   IApiClientEmpires& api, IPlayerProfile& playerProfile,
                                                   EmpireCommands& commands, const Empire& empire)
    : _owner(owner), _empireService(empireService), _api(api), _playerProfile(playerProfile), _empire(empire),
      _commands(commands) {}

void EmpireServiceEntryBridge::UseStanding(const EmpireRetrieve& standing) {
    _playerRank = standing.PlayerRank;
    _imperialBuildingsUnlocked = standing.ImperialBuildingsUnlocked;
    _isPrizeClaimable = standing.IsPrizeClaimable;
    _isEventEligible = standing.IsEventEligible;
    SetActiveEvent(standing.ActiveEvent);
    SetActiveRevolt(standing.ActiveRevolt);
}

void EmpireServiceEntryBridge::UseEmpire(const Ref<Empire>& empire) {
    _isDeleted = !empire;
    const Empire known = std::exchange(_empire, empire ? *empire : Empire());
    _empire.EmpireId = known.EmpireId;
    _empire.EmpireEditResourceCost = known.EmpireEditResourceCost;
    if (!empire) return;
    _empire.RankRolesGranted = known.RankRolesGranted;
    MergeMap(_empire.RankRolesGranted, empire->RankRolesGranted);
    _empire.EmpireRankCapacities = known.EmpireRankCapacities;
    MergeMap(_empire.EmpireRankCapacities, empire->EmpireRankCapacities);
    _empire.EmpireRankWeights = known.EmpireRankWeights;
    MergeMap(_empire.EmpireRankWeights, empire->EmpireRankWeights);
    _empire.ActiveMembers = known.ActiveMembers;
    MergeMembers(_empire.ActiveMembers, empire->ActiveMembers);
    _empire.PendingMembers = known.PendingMembers;
    MergeMembers(_empire.PendingMembers, empire->PendingMembers);
}

void EmpireServiceEntryBridge::SetActiveEvent(const Ref<EventDetails>& activeEvent) {
    if (activeEvent == _activeEvent) return;
    _activeEvent = activeEvent;
    _empireService.NotifyActiveEventUpdated(activeEvent, EmpireId());
}

void EmpireServiceEntryBridge::SetActiveRevolt(const Ref<RevoltDetails>& activeRevolt) {
    // That there is none is told each time.
    if (activeRevolt && activeRevolt == _activeRevolt) return;
    _activeRevolt = activeRevolt;
    _empireService.NotifyActiveRevoltUpdated(activeRevolt, EmpireId());
}

template <class Send, class Use> auto EmpireServiceEntryBridge::Command(Send send, Use use) {
    const auto answer =
        _isDeleted ? decltype(send())::Rejected(EmpireDoesNotExistException(EmpireId())) : send();
    return answer.Then(&_owner, [keep = shared_from_this(), use = std::move(use)](const auto&... value) {
        return use(value...);
    });
}

Promise<> EmpireServiceEntryBridge::Change(const std::string& userName, const std::string& wish,
                                           std::function<Promise<Ref<Empire>>()> send,
                                           std::function<bool(const Ref<Empire>&)> isDone) {
    const auto findOut = [&owner = _owner, &api = _api, id = EmpireId(), isDone] {
        return Ask(&owner, api, id).Then(&owner, [isDone](const Ref<EmpireRetrieve>& standing) {
            const Ref<Empire> now = IsNamed(standing->Empire) ? standing->Empire : nullptr;
            return isDone(now) ? std::optional(now) : std::nullopt;
        });
    };
    return Command(
        [&] { return _commands.Changing.Run(&_owner, userName, send, findOut, EmpireId() + wish); },
        [this](const Ref<Empire>& empire) { UseEmpire(empire); });
}

std::function<Promise<bool>()>
EmpireServiceEntryBridge::WhetherNow(std::function<bool(const Empire&)> isDone) {
    return [&owner = _owner, &api = _api, id = EmpireId(), isDone] {
        return api.Get(id).Then(&owner, [isDone](const Ref<EmpireRetrieve>& standing) {
            return standing->Empire && isDone(*standing->Empire);
        });
    };
}

Promise<> EmpireServiceEntryBridge::RequestToJoin() {
    return Join([this] { return _api.PendingMembers.Post(EmpireId()); }, true);
}

Promise<> EmpireServiceEntryBridge::AcceptInvite() {
    return Join([this] { return _api.PendingMembers.Invite.Put(EmpireId()); }, false);
}

Promise<> EmpireServiceEntryBridge::Join(std::function<Promise<Ref<EmpireRetrieve>>()> send, bool mayWait) {
    const auto findOut = [&owner = _owner, &service = _empireService, &api = _api, id = EmpireId(), mayWait] {
        using Standing = std::optional<Ref<EmpireRetrieve>>;
        service.Setup(); // the player's empire may be another one
        return Ask(&owner, api, id).Then(&owner, [mayWait](const Ref<EmpireRetrieve>& standing) {
            const bool isWaiting = mayWait && standing->PlayerRank == EmpireRankTypeEnum::PendingRequest;
            return IsMember(standing->PlayerRank) || isWaiting ? Standing(standing) : Standing();
        });
    };
    const auto join = [&owner = _owner, send] {
        return send().Then(&owner, [](const Ref<EmpireRetrieve>& standing) {
            if (!IsNamed(standing->Empire))
                throw UnreadableAnswerException("The answer does not name the empire");
            return standing;
        });
    };
    return Command([&] { return _commands.Joining.Run(&_owner, EmpireId(), join, findOut); },
                   [this](const Ref<EmpireRetrieve>& standing) {
                       UseEmpire(standing->Empire);
                       UseStanding(*standing);
                       if (IsPlayerInEmpire()) _empireService.Setup();
                   });
}

Promise<> EmpireServiceEntryBridge::SendInvite(const std::string& usernameToInvite) {
    return Change(
        usernameToInvite, "invite",
        [this, usernameToInvite] { return _api.PendingMembers.Post(EmpireId(), usernameToInvite); },
        [usernameToInvite](const Ref<Empire>& now) {
            return now && IsAmong(now->PendingMembers, usernameToInvite);
        });
}

Promise<> EmpireServiceEntryBridge::AcceptPendingRequest(const std::string& usernameToAccept) {
    return Change(
        usernameToAccept, "accept",
        [this, usernameToAccept] { return _api.PendingMembers.Put(EmpireId(), usernameToAccept); },
        [usernameToAccept](const Ref<Empire>& now) {
            return now && IsAmong(now->ActiveMembers, usernameToAccept);
        });
}

Promise<> EmpireServiceEntryBridge::RejectPendingRequest(const std::string& usernameToReject) {
    return Change(
        usernameToReject, "reject",
        [this, usernameToReject] { return _api.PendingMembers.Delete(EmpireId(), usernameToReject); },
        [usernameToReject](const Ref<Empire>& now) {
            return !now || !IsAmong(now->PendingMembers, usernameToReject);
        });
}

Promise<> EmpireServiceEntryBridge::UpdateMember(const std::string& usernameToUpdate,
                                                 const UpdateEmpireMemberArgs& args) {
    const auto send = [this, usernameToUpdate, args] {
        return _api.Members.Put(EmpireId(), usernameToUpdate, args);
    };
    const auto isDone = [usernameToUpdate, args](Empire now) {
        const Ref<EmpireMember>* member = FindMember(now.ActiveMembers, usernameToUpdate);
        return member && (!args.Rank || (*member)->EmpireRank == *args.Rank);
    };
    return Command(
        [&] {
            return _commands.Editing.Run(&_owner, usernameToUpdate, send, WhetherNow(isDone),
                                         EmpireId() + (args.Rank ? ToString(*args.Rank) : ""));
        },
        [this, usernameToUpdate, args] {
            if (Ref<EmpireMember>* member = FindMember(_empire.ActiveMembers, usernameToUpdate))
                SetIfGiven((*member)->EmpireRank, args.Rank);
        });
}

// A member, or somebody who waits to become one. An empire ends with its last member.
Promise<> EmpireServiceEntryBridge::RemoveMember(const std::string& usernameToRemove) {
    const auto send = [this, usernameToRemove] {
        return _api.Members.Delete(EmpireId(), usernameToRemove)
            .Then(&_owner, [this, keep = shared_from_this()](const Ref<Empire>& empire) {
                if (empire) SetActiveRevolt(empire->RevoltToUpdate);
                return empire;
            });
    };
    const auto isDone = [usernameToRemove](const Ref<Empire>& now) {
        return !now || (!IsAmong(now->ActiveMembers, usernameToRemove) &&
                        !IsAmong(now->PendingMembers, usernameToRemove));
    };
    return Change(usernameToRemove, "remove", send, isDone)
        .Then(&_owner, [this, keep = shared_from_this()] { return _playerProfile.GetDisplayName(); })
        .Then(&_owner, [this, keep = shared_from_this(), usernameToRemove](const std::string& player) {
            if (!StringExtensions::IsSameName(player, usernameToRemove)) return;
            _playerRank = EmpireRankTypeEnum::Unknown;
            _empireService.Setup();
        });
}

Promise<> EmpireServiceEntryBridge::UpdateEmpire(const UpdateEmpireArgs& args) {
    const auto use = [this, keep = shared_from_this(), args] {
        if (!StringExtensions::IsBlank(args.EmpireName.value_or(""))) _empire.Name = *args.EmpireName;
        SetIfGiven(_empire.EmpireFlagId, args.FlagId);
        SetIfGiven(_empire.InviteType, args.InviteType);
        SetIfGiven(_empire.GhLevelRequired, args.GhLevelRequired);
        SetIfGiven(_empire.CrownCountRequired, args.CrownCountRequired);
    };
    const auto send = [this, args] {
        return IsAs(args) ? Promise<>::Resolved() : _api.Put(EmpireId(), args);
    };
    const auto isDone = [args](const Empire& now) { return IsEmpireAs(now, args); };
    const auto findOut = [&owner = _owner, ask = WhetherNow(isDone), use] {
        return ask().Then(&owner, [use](bool is) {
            if (is) use();
            return is;
        });
    };
    const auto text = [](const auto& wanted) {
        return wanted ? std::to_string(int64_t(*wanted)) + "," : ",";
    };
    const std::string wish = text(args.FlagId) + text(args.InviteType) + text(args.GhLevelRequired) +
                             text(args.CrownCountRequired) + args.EmpireName.value_or("");
    return Command([&] { return _commands.Editing.Run(&_owner, EmpireId(), send, findOut, wish); }, use);
}

bool EmpireServiceEntryBridge::IsAs(const UpdateEmpireArgs& args) { return IsEmpireAs(_empire, args); }

Promise<> EmpireServiceEntryBridge::Donate(int32_t donationAmount) {
    return Command(
        [&] {
            using Donation = Ref<EmpireEventDonationRetrieve>;
            if (!_activeEvent)
                return Promise<Donation>::Rejected(ActiveEventDoesNotExistException(EmpireId()));
            const std::string id = EmpireId(), event = _activeEvent->EventId;
            const auto ask = [&api = _api, id] { return api.Get(id); };
            const auto countGiven = [event](const EmpireRetrieve& standing) {
                const Ref<EventDetails>& now = standing.ActiveEvent;
                return now && now->EventId == event ? now->TotalAmountDonatedByPlayer() : 0;
            };
            return _commands.Donations.RunNoting(
                &_owner, event, ask,
                [&api = _api, id, event, donationAmount](const Ref<EmpireRetrieve>&) {
                    return api.Events.Donate.Put(id, event, donationAmount);
                },
                [&owner = _owner, ask, countGiven](const Ref<EmpireRetrieve>& before) {
                    return ask().Then(&owner, [before, countGiven](const Ref<EmpireRetrieve>& now) {
                        std::optional<Donation> found;
                        if (countGiven(*now) > countGiven(*before))
                            found = std::make_shared<EmpireEventDonationRetrieve>(
                                EmpireEventDonationRetrieve{now->IsPrizeClaimable});
                        return found;
                    });
                },
                std::to_string(donationAmount));
        },
        [this](const Ref<EmpireEventDonationRetrieve>& donated) {
            _isPrizeClaimable = donated->IsPrizeClaimable;
        });
}

Ref<GeneratedLootCrateItem> EmpireServiceEntryBridge::PromisedPrize(const std::string& tier,
                                                                    const std::string& prizeId) const {
    const auto promised = std::make_shared<GeneratedLootCrateItem>();
    const auto* prizes =
        _activeEvent ? _activeEvent->EventPrizes.Find(uint32_t(std::atoi(tier.c_str()))) : nullptr;
    const PrizeCrateItem* prize = prizes ? prizes->Find(uint32_t(std::atoi(prizeId.c_str()))) : nullptr;
    if (!prize) return promised;
    promised->Resources = prize->Resources;
    promised->Items = prize->Items;
    return promised;
}

Promise<Ref<ClaimEventPrize>> EmpireServiceEntryBridge::CollectEventTierReward(const std::string& eventId,
                                                                               const std::string& tier,
                                                                               const std::string& prizeId) {
    const auto send = [&api = _api, eventId, tier, prizeId] {
        return api.Events.CollectEventTierReward.Put(eventId, tier, prizeId);
    };
    // Without an answer, the prize is what it was said to be. Where there was none, there is none to be
    // missed.
    const auto findOut = [&owner = _owner, &api = _api, id = EmpireId(), eventId,
                          prize = PromisedPrize(tier, prizeId), hadPrize = _isPrizeClaimable] {
        return api.Get(id).Then(&owner, [eventId, prize, hadPrize](const Ref<EmpireRetrieve>& standing) {
            std::optional<Ref<ClaimEventPrize>> found;
            const Ref<EventDetails>& now = standing->ActiveEvent;
            if (hadPrize && (!now || now->EventId != eventId || !standing->IsPrizeClaimable))
                found = std::make_shared<ClaimEventPrize>(ClaimEventPrize{prize, now});
            return found;
        });
    };
    return Command([&] { return _commands.Claims.Run(&_owner, eventId, send, findOut); },
                   [this](const Ref<ClaimEventPrize>& prize) {
                       SetActiveEvent(prize->NextActiveEvent);
                       return prize;
                   });
}

Promise<> EmpireServiceEntryBridge::RevoltVote(bool isUpvote) {
    if (_isDeleted) return Promise<>::Rejected(EmpireDoesNotExistException(EmpireId()));
    const auto findOut = [&owner = _owner, &api = _api, id = EmpireId()] {
        return api.Get(id).Then(&owner, [](const Ref<EmpireRetrieve>& standing) {
            const Ref<RevoltDetails>& revolt = standing->ActiveRevolt;
            std::optional<Ref<EmpireRevoltResponse>> vote;
            if (standing->Empire && revolt && revolt->IsPlayerVoteCasted)
                vote = std::make_shared<EmpireRevoltResponse>(EmpireRevoltResponse{
                    revolt, standing->Empire->ActiveMembers, standing->Empire->TotalCrowns});
            return vote;
        });
    };
    const auto send = [this, isUpvote] { return _api.Revolt.Put(EmpireId(), isUpvote); };
    return Command(
               [&] {
                   return _commands.Voting.Run(&_owner, EmpireId(), send, findOut, isUpvote ? "up" : "down");
               },
               [this](const Ref<EmpireRevoltResponse>& vote) {
                   SetActiveRevolt(vote->UpdatedRevolt);
                   _empire.TotalCrowns = vote->TotalCrowns;
                   MergeMembers(_empire.ActiveMembers, vote->UpdatedActiveMemebers);
               })
        .Catch(&_owner, [this, keep = shared_from_this()](const std::exception&) -> Promise<> {
            SetActiveRevolt(nullptr);
            throw;
        });
}

} // namespace Palvo

#include "empire/EmpireRules.h"

#include <algorithm>
#include <cmath>

namespace LocalServer {
namespace {

using Rank = EmpireRankTypeEnum;

bool HasVoted(const RevoltDetailsProto& revolt, const SavedPlayer& player) {
    return std::ranges::count(revolt.VoteResults, player.NickName, &RevoltVoteItemProto::Username);
}

void Begin(World& world, SavedEmpire& empire, const SavedPlayer& candidate) {
    const auto members = std::ranges::count_if(empire.Members, IsActive);
    RevoltDetailsProto revolt;
    revolt.TotalVotesRequired =
        std::max(1, i32(std::ceil(double(members) * FiguresOfEmpires().Revolt.ShareOfMembers)));
    revolt.NextEmperorUsername = candidate.NickName;
    revolt.StartAt = world.Now();
    revolt.EndAt = world.Now() + TimeSpan::FromHours(FiguresOfEmpires().Revolt.Hours);
    empire.Revolt = revolt;
    Report(empire, FiguresOfEmpires().Reports.Revolt, candidate.NickName, world.Now());
    AddBadges(world, empire, AlertTypeEnum::EmpireRevoltActive, false);
}

void Count(World& world, SavedEmpire& empire) {
    RevoltDetailsProto& revolt = *empire.Revolt;
    if (std::ranges::count(revolt.VoteResults, true, &RevoltVoteItemProto::IsUpvote) <
        revolt.TotalVotesRequired)
        return;
    revolt.CompletedAt = world.Now();
    for (SavedMember& member : empire.Members) {
        const SavedPlayer& player = *world.FindPlayer(member.PlayerId);
        if (player.NickName == revolt.NextEmperorUsername)
            member.Rank = u32(Rank::Emperor);
        else if (member.Rank == u32(Rank::Emperor))
            member.Rank = u32(Rank::Lord);
    }
    Report(empire, FiguresOfEmpires().Reports.Crowned, revolt.NextEmperorUsername.value_or(""), world.Now());
}

void Vote(World& world, SavedEmpire& empire, const SavedPlayer& player, bool isFor) {
    const SavedMember* member = FindMember(empire, player.Id);
    if (!member || !IsActive(*member))
        throw Refusal(ErrorTypeEnum::RevoltVotingWhileNotAnActiveMemberException);
    const auto revolt = RevoltOf(empire, player, world.Now());
    if (!revolt || revolt->CompletedAt) throw Refusal(ErrorTypeEnum::RevoltVotingWhileNoneActiveException);
    if (revolt->IsPlayerVoteCasted) throw Refusal(ErrorTypeEnum::RevoltVotingAfterAlreadyVotedException);
    if (!revolt->IsPlayerEligible)
        throw Refusal(ErrorTypeEnum::RevoltVotingWhileJoiningAfterRevoltStartedException);
    empire.Revolt->VoteResults.push_back({player.NickName, u32(player.Avatar), isFor});
    Count(world, empire);
}

void CastVote(Call& call, CastRevoltVoteProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    Vote(call.Game, empire, call.Player, call.Body<CastRevoltVoteProtoRequest>().IsUpvote);
    response.UpdatedRevolt = RevoltOf(empire, call.Player, call.Now);
    const EmpireProto shown = Shown(call, empire);
    response.UpdatedActiveMembers = shown.ActiveMembers;
    response.TotalCrowns = shown.TotalCrowns;
}

} // namespace

void AddRevoltRoutes(PlayerRoutes& routes) { routes.On("PUT", "api/empires/{empire}/revolt", CastVote); }

std::optional<RevoltDetailsProto> RevoltOf(SavedEmpire& empire, const SavedPlayer& player, DateTime now) {
    if (!empire.Revolt || empire.Revolt->EndAt <= now) return {};
    RevoltDetailsProto revolt = *empire.Revolt;
    const SavedMember* member = FindMember(empire, player.Id);
    revolt.IsPlayerEligible = member && IsActive(*member) && member->JoinedAt <= revolt.StartAt;
    revolt.IsPlayerVoteCasted = HasVoted(revolt, player);
    return revolt;
}

void ControlRevolt(World& world, SavedPlayer& player, SavedEmpire& empire, const Arguments& wishes) {
    if (!ValueOf(wishes, "revolt").empty()) Begin(world, empire, player);
    if (const std::string vote = ValueOf(wishes, "vote"); !vote.empty())
        Vote(world, empire, player, vote == "for");
}

} // namespace LocalServer

/*
 * Ties the empire operations of HttpApiClient to their server routes: membership, revolt votes,
 * chat, shipments, events and the imperial city. The HttpApiClient constructor calls
 * TieEmpireRoutes, which fills operation members that are invoked later. Each entry joins an
 * operation, a path template, the retry rules and a reader for the answer, plus body fields where
 * the request has them. Removing a member is the one operation with a reader of its own,
 * WithRevolt, because two parts of that response must end up in one record.
 */
#include "api/records/army/Battle.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/empire/SummoningTree.h"
#include "api/records/map/MapBuildings.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Map.h"

namespace Palvo {
namespace {

// Reader for Empires.Members.Delete. The response holds the empire and the active revolt side by
// side, but the operation hands back a single empire, so the revolt is attached to it here. The
// HttpResponse goes unused and is there to fit the shape of a reader.
Ref<Empire> WithRevolt(const RemoveEmpireMemberProtoResponse& response, const HttpResponse&) {
    auto empire = To<Ref<Empire>>(response.Empire);
    // The converted empire may be null. The revolt is then dropped, as there is no record to carry
    // it, and the caller receives the null.
    if (empire) empire->RevoltToUpdate = To<Ref<RevoltDetails>>(response.ActiveRevolt);
    return empire;
}

} // namespace

// The reader after the rules decides what the caller gets: As<Response> converts the whole
// message, while a member pointer takes one field, such as CreatedEmpire for Empires.Post. What
// follows the reader makes the request body: In<Request> fills it from a record, and member
// pointers name single fields in the order of the operation's arguments.
// ImperialCity.Buildings.Put therefore takes item type, amount and ad bonus in just that order.
void HttpApiClient::TieEmpireRoutes() {
    // Writing 1 / 3.f keeps the division in floating point; 1 / 3 would give a wait of 0.
    // PendingMembers.Post has two forms, tied by index: Of<0> has no name in its path and Of<1>
    // adds {userName}, so the indices must keep matching the declared forms. The verb does not
    // settle the rules: the Put that validates an event battle has plain rules, while the Post
    // that creates it is Paid. Nor do paths always mirror the member names: CollectEventTierReward
    // lies under api/player, and Chat.ScoutMessages lies beside chat, not below it.
    ROUTE(Empires.Post, "api/empires", Paid(2, 1 / 3.f), &CreateEmpireProtoResponse::CreatedEmpire,
          In<CreateEmpireProtoRequest>)
    ROUTE(Empires.Get, "api/empires/{empireId}", {3, 1 / 3.f}, As<EmpireRetrieveProtoResponse>)
    ROUTE(Empires.Put, "api/empires/{empireId}", Paid(3, 1 / 3.f), As<UpdateEmpireDetailsProtoRepsonse>,
          In<UpdateEmpireDetailsProtoRequest>)

    ROUTE(Empires.Recommendations.Get, "api/empires/recommendations", {3, 1 / 3.f},
          As<EmpireRecommendationsRetrieveProtoResponse>)

    ROUTE(Empires.Search.Get, "api/empires/search?name={searchKey}", {2, 1 / 3.f},
          &EmpireSearchProtoResponse::SearchResult)

    ROUTE(Empires.Members.Put, "api/empires/{empireId}/members/{username}", Paid(3, 1 / 3.f),
          As<UpdateEmpireMemberProtoRepsonse>, In<UpdateEmpireMemberProtoRequest>)
    ROUTE(Empires.Members.Delete, "api/empires/{empireId}/members/{username}", Paid(3, 1 / 3.f), WithRevolt)

    ROUTE(Empires.PendingMembers.Post.Of<0>(), "api/empires/{empireId}/pendingMembers", Paid(3, 1 / 3.f),
          As<JoinEmpireProtoResponse>)
    ROUTE(Empires.PendingMembers.Post.Of<1>(), "api/empires/{empireId}/pendingMembers/{userName}",
          Paid(3, 1 / 3.f), &EmpirePlayerInviteProtoResponse::Empire)
    ROUTE(Empires.PendingMembers.Put, "api/empires/{empireId}/pendingMembers/{userName}", Paid(3, 1 / 3.f),
          &AcceptPendingEmpireMemberProtoResponse::Empire)
    ROUTE(Empires.PendingMembers.Delete, "api/empires/{empireId}/pendingMembers/{userName}", Paid(3, 1 / 3.f),
          &RejectPendingEmpireMemberProtoResponse::Empire)
    ROUTE(Empires.PendingMembers.Invite.Put, "api/empires/{empireId}/pendingMembers/invite", Paid(2, 1 / 3.f),
          As<AcceptEmpireInviteProtoResponse>)

    ROUTE(Empires.Revolt.Put, "api/empires/{empireId}/revolt", Paid(3, 0.25f),
          As<CastRevoltVoteProtoResponse>, &CastRevoltVoteProtoRequest::IsUpvote)

    ROUTE(Empires.Chat.Messages.Get, "api/empires/{empireId}/chat/messages?start={startId}&end={endId}",
          {3, 0.25f}, As<EmpireChatMessagesRetrieveProtoResponse>)
    ROUTE(Empires.Chat.Messages.Post, "api/empires/{empireId}/chat/messages", InTurn(Paid(3, 1 / 3.f)),
          Needs(&AddEmpireChatMessageProtoResponse::CreatedMessage),
          &AddEmpireChatMessageProtoRequest::Message)
    ROUTE(Empires.Chat.Messages.Top.Get,
          "api/empires/{empireId}/chat/messages/top?includeMessages={includeMessages}", {3, 0.25f},
          As<TopEmpireChatMessagesRetrieveProtoResponse>)
    ROUTE(Empires.Chat.ScoutMessages.Get, "api/empires/{empireId}/scout/messages?start={startID}&end={endID}",
          {3, 0.25f}, As<EmpireScoutMessagesRetrieveProtoResponse>)

    ROUTE(Empires.BattleStarShipments.Get, "api/empires/{empireId}/battleStarShipments", {2, 1 / 3.f},
          As<EmpireBattleStarShipmentRetrieveProtoResponse>)
    ROUTE(Empires.BattleStarShipments.Put, "api/empires/{empireId}/battleStarShipments", Paid(2, 0.5f),
          As<SpinBattleStarShipmentPrizeWheelProtoResponse>)

    ROUTE(Empires.Events.Donate.Put, "api/empires/{empireId}/events/{eventId}/donations", Paid(3, 1 / 3.f),
          As<EmpireEventDonationProtoResponse>, &EmpireEventDonationProtoRequest::DonationAmount)
    ROUTE(Empires.Events.CollectEventTierReward.Put,
          "api/player/events/{eventId}/prizeTiers/{tier}/prizes/{prizeId}", Paid(2, 1 / 3.f),
          As<ClaimEventPrizeProtoResponse>)
    ROUTE(Empires.Events.ScoutEmpireEventBase.Get, "api/empires/{empireId}/events/{eventId}/baseTiers/{tier}",
          {2, 1 / 3.f}, As<ScoutEmpireEventBaseProtoResponse>)
    ROUTE(Empires.Events.StartEmpireEventBaseBattle.Post, "api/empires/{empireId}/events/{eventId}/battles",
          Paid(2, 1 / 3.f), As<CreateEmpireEventBattleProtoResponse>,
          &CreateEmpireEventBattleProtoRequest::BaseTier)
    ROUTE(Empires.Events.ValidateEmpireEventBaseBattle.Put,
          "api/empires/{empireId}/events/{eventId}/battles/{battleId}", {2, 1 / 3.f},
          As<ValidateEmpireEventBattleProtoResponse>, In<ValidateEmpireEventBattleProtoRequest>)
    ROUTE(Empires.Events.Battles.Get, "api/empires/{empireId}/events/{eventId}/battles/{battleId}",
          {3, 1 / 3.f}, As<BattleRetrieveProtoResponse>)

    ROUTE(Empires.ImperialCity.Buildings.Get,
          "api/empires/{empireId}/imperialCity/buildings/{imperialBuildingType}/donations", {3, 1 / 3.f},
          As<ImperialBuildingDonationsRetrieveProtoResponse>)
    ROUTE(Empires.ImperialCity.Buildings.Put,
          "api/empires/{empireId}/imperialCity/buildings/{imperialBuildingType}/donations", Paid(3, 1 / 3.f),
          As<ImperialBuildingDonationProtoResponse>, &ImperialBuildingDonationProtoRequest::DonationItemType,
          &ImperialBuildingDonationProtoRequest::DonationAmount,
          &ImperialBuildingDonationProtoRequest::IsAdBonusEnabled)
    ROUTE(Empires.ImperialCity.Village.Get, "api/empires/{empireId}/imperialCity/villageGifts", {5, 1 / 3.f},
          As<ImperialVillageGiftsRetrieveProtoResponse>)
    ROUTE(Empires.ImperialCity.Village.Put, "api/empires/{empireId}/imperialCity/villageGifts",
          Paid(5, 1 / 3.f), As<ClaimImperialVillageGiftsProtoResponse>,
          In<ClaimImperialVillageGiftsProtoRequest>)
    ROUTE(Empires.ImperialCity.SummoningTree.Get, "api/empires/{empireId}/imperialCity/summoningTree",
          {3, 1 / 3.f}, As<SummoningTreeRetrieveProtoResponse>)
    ROUTE(Empires.ImperialCity.SummoningTree.Put,
          "api/empires/{empireId}/imperialCity/summoningTree/requests/{requestId}", Paid(3, 1 / 3.f),
          As<SummoningTreeDonationProtoResponse>, &SummoningTreeDonationProtoRequest::TroopsDonated)
    ROUTE(Empires.ImperialCity.SummoningTree.Ledger.Get,
          "api/empires/{empireId}/summoningTree/LEDGER?START={startID}&end={endID}", {3, 1 / 3.f},
          As<EmpireSummoningLedgerRetrieveProtoResponse>)
}

} // namespace Palvo

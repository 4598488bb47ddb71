/*
 * Ties the operations for events, objectives, quests, rewards and gifts to their routes, as one of
 * the topics the HttpApiClient constructor goes through.
 */
#include "api/records/events/Achievements.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Inbox.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Player.h"

namespace Palvo {
// Events.Put hands back just the ActivationExpiresAt field, not the whole response. Rules written
// as {2} set the retries and leave the wait at its default. Rewards.Put splits its arguments: the
// reward type is part of the path and the source goes into the query.
void HttpApiClient::TieEventRoutes() {
    // The leading slash leaves the folder of the base address.
    ROUTE(Events.Get, "/api/player/events?location={tileX},{tileY}", {2}, As<EventsRetrieveProtoResponse>)
    ROUTE(Events.Put, "api/player/events/{eventId}", Paid(5, 0.4f),
          &ActivateEventProtoResponse::ActivationExpiresAt)

    ROUTE(Player.Objectives.Checked.Put, "api/player/objectives/checked", {2, 0.25f, WhenSettled},
          As<UpdateObjectivesCheckedProtoResponse>, &UpdateObjectivesCheckedProtoRequest::ObjectiveTypes)

    ROUTE(Player.Quests.Get, "api/player/quests", {5, 0.5f}, As<QuestsRetrieveProtoResponse>)
    ROUTE(Player.Quests.Put, "api/player/quests/{questType}", Paid(4, 0.2f, WhenSettled),
          As<ClaimQuestRewardProtoResponse>)

    ROUTE(Player.Rewards.Get, "api/player/rewards", {2, 1 / 3.f}, As<RewardsRetrieveProtoResponse>)
    ROUTE(Player.Rewards.Put, "api/player/rewards/{rewardType}?sourceType={rewardSourceType}", Paid(2, 0.2f),
          As<CollectRewardProtoRepsonse>)

    ROUTE(Player.Gifts.Put, "api/player/gifts/{giftType}", Paid(3, 0.25f, WhenSettled),
          As<ApplyGiftProtoResponse>)
}

} // namespace Palvo

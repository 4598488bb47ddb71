#include "api/records/events/Achievements.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Inbox.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Player.h"

namespace Palvo {
namespace {

// Keeps the failure that the server reported inside.
struct ActivateEventException : Error, std::nested_exception {
    using Error::Error;
};

std::exception_ptr ActivationFailed(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& reason) {
        return std::make_exception_ptr(
            ActivateEventException(std::string("Activate Event failed, Error Type: ") + reason.what()));
    }
}

} // namespace

void HttpApiClient::TieEventRoutes() {
    const RouteRules activation = {.Retries = 5, .Wait = 0.4f, .OnFailure = ActivationFailed};
    // The leading slash leaves the folder of the base address.
    ROUTE(Events.Get, "/api/player/events?location={tileX},{tileY}", {2}, As<EventsRetrieveProtoResponse>)
    ROUTE(Events.Put, "api/player/events/{eventId}", activation,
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

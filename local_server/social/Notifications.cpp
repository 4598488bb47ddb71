#include "social/Notifications.h"

#include "core/Base64.h"
#include "social/Friends.h"

#include <nlohmann/json.hpp>

namespace LocalServer {
namespace {

// While the player's game runs, it listens there.
void Push(World& world, const SavedPlayer& player, const std::string& link, const nlohmann::json& data) {
    if (player.PushId.empty()) return;
    world.Signal("push-" + player.PushId, nlohmann::json{{"url", link}, {"data", data}}.dump());
    world.Tell("Push: " + player.NickName);
}

void RegisterDevice(Call& call, AddNotificationIdentifierProtoResponse& response) {
    const std::string id =
        call.Body<AddNotificationIdentifierProtoRequest>().NotificationIdentifier.value_or("");
    for (SavedPlayer& other : call.Game.Players())
        if (other.PushId == id) other.PushId.clear(); // somebody else has played on this device
    call.Player.PushId = id;
    response.Success = true;
}

void ForgetDevice(Call& call, RemoveNotificationIdentifierProtoResponse&) { call.Player.PushId.clear(); }

std::vector<NotificationDataProto>* ListOf(NotificationTypeEnum kind,
                                           RetrievePendingPushNotificationsProtoResponse& response) {
    using Kind = NotificationTypeEnum;
    switch (kind) {
    case Kind::PlayerBaseAttacked:
        return &response.BaseNotifications;
    case Kind::FriendRequestRecieved:
        return &response.FriendRequestRecievedNotifications;
    case Kind::FriendRequestAccepted:
        return &response.FriendRequestAcceptedNotifications;
    case Kind::MerchantEventRewardRecieved:
        return &response.MerchantEventRewardNotifications;
    case Kind::ReferralCompleted:
        return &response.ReferralCompletedNotifications;
    case Kind::UsernameRejected:
        return &response.UsernameRejectedNotifications;
    case Kind::SeasonalContestRewardReceived:
        return &response.SeasonalContestRewardReceivedNotifications;
    default:
        return nullptr; // the inbox tells of them
    }
}

// Each is told once.
void RetrievePending(Call& call, RetrievePendingPushNotificationsProtoResponse& response) {
    for (const NotificationDataProto& news : std::exchange(call.Player.PendingNews, {})) {
        if (auto* list = ListOf(NotificationTypeEnum(news.NotificationType), response)) list->push_back(news);
    }
}

void MarkNewsAsRead(Call& call, MarkNotificationAsReadProtoResponse&) {
    std::erase_if(call.Player.PendingNews, [&](const NotificationDataProto& news) {
        return news.Identifier == call.From.Capture("notification");
    });
}

} // namespace

void AddNotificationRoutes(PlayerRoutes& routes) {
    routes.On("PUT", "api/player/notifications/identifier", RegisterDevice);
    routes.On("DELETE", "api/player/notifications/identifier", ForgetDevice);
    routes.On("GET", "api/player/notifications", RetrievePending);
    routes.On("PUT", "api/player/notifications/{notification}", MarkNewsAsRead);
}

void Notify(World& world, SavedPlayer& player, NotificationTypeEnum type, NotificationDataProto news) {
    news.NotificationType = u32(type);
    if (!news.Identifier) news.Identifier = world.NewId("news"); // else it is that of a message in the inbox
    news.PlayerId = player.Id;
    player.PendingNews.push_back(news);
    Push(world, player, "", {{std::to_string(int(type)), Palvo::ToBase64(Serializer::Serialize(news))}});
}

bool HasNewsToAskFor(const SavedPlayer& player) {
    using Kind = NotificationTypeEnum;
    return std::ranges::any_of(player.PendingNews, [](const NotificationDataProto& news) {
        const auto kind = Kind(news.NotificationType);
        return kind == Kind::ReferralCompleted || kind == Kind::UsernameRejected ||
               kind == Kind::SeasonalContestRewardReceived;
    });
}

BattleNotificationDataProto NewsOf(const BattleInboxItemProto& fight) {
    BattleNotificationDataProto battle;
    battle.BattleId = fight.BattleId;
    battle.RaiderUserName = fight.RaiderUserName;
    battle.RaiderAvatar = fight.RaiderAvatar;
    battle.RaidedAt = fight.RaidedAt;
    battle.BattleOutcome = fight.BattleOutcome;
    battle.ResourcesRaided = fight.ResourcesRaided;
    battle.DefenderCrownsGained = fight.DefenderCrownsGained;
    battle.RetaliationStreak = fight.RetaliationStreak;
    battle.BattleVersion = fight.BattleVersion;
    battle.AttackerCrownPayout = fight.AttackerCrownPayout;
    return battle;
}

void TellOfAttack(World& world, SavedPlayer& defender, const InboxItemProto& letter) {
    NotificationDataProto news;
    news.Identifier = letter.ItemId;
    news.BattleNotificationDataProto = NewsOf(*letter.BattleData);
    Notify(world, defender, NotificationTypeEnum::PlayerBaseAttacked, news);
}

Response ControlPush(World& world, const Request& request) {
    const auto value = [&](const char* name) { return ValueOf(request.Query, name); };
    SavedPlayer* player = world.FindPlayer(value("id"));
    if (!player) return {404, "There is no such player", "text/plain", {}};
    if (const std::string link = value("link"); !link.empty()) Push(world, *player, link, {});
    if (SavedPlayer* raider = world.FindPlayer(value("attack"))) {
        const int32_t gold =
            std::min(std::atoi(value("gold").c_str()), AmountOf(*player, ItemTypeEnum::Gold));
        Give(*player, ItemTypeEnum::Gold, -gold);
        Give(*raider, ItemTypeEnum::Gold, gold);
        ++player->InventoryVersion;
        const auto outcome = gold > 0 ? Palvo::BattleOutcome::TwoStarVictory : Palvo::BattleOutcome::Defeat;
        BattleInboxItemProto fight;
        fight.RaiderUserName = raider->NickName;
        fight.RaiderAvatar = u32(raider->Avatar);
        fight.RaidedAt = world.Now();
        fight.BattleOutcome = u32(outcome);
        fight.ResourcesRaided = {{u32(ItemTypeEnum::Gold), gold, 0}};
        InboxItemProto letter;
        letter.BattleData = fight;
        TellOfAttack(world, *player, letter);
    }
    world.Save();
    return Response::Text("ok");
}

} // namespace LocalServer

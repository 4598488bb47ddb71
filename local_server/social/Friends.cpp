#include "social/Friends.h"
#include "player/Rewards.h"
#include "social/Notifications.h"

#include "core/Uri.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"

namespace LocalServer {
namespace {

std::string Lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](char c) { return char(std::tolower(uint8_t(c))); });
    return text;
}

FriendItemProto AsFriend(const SavedPlayer& player, const std::string& friendship, DateTime now) {
    const std::string tile = std::to_string(player.TileX) + "," + std::to_string(player.TileY);
    return {friendship, player.NickName, player.Avatar, "Oldbridge", player.BaseId, tile, player.ParcelId,
            now};
}

void TellOfFriend(World& world, SavedPlayer& to, NotificationTypeEnum type, const FriendItemProto& item) {
    FriendNotificationDataProto data;
    data.PlayerUserName = item.UserName;
    data.PlayerAvatar = u32(item.Avatar);
    data.BaseId = item.BaseId;
    data.BaseTileLocation = item.BaseTileLocation;
    data.BaseParcelId = item.BaseParcelId;
    data.BaseCityName = item.BaseCityName;
    data.RequestSentAt = world.Now();
    data.RequestAcceptedAt = world.Now();
    data.ItemId = item.ItemId;
    NotificationDataProto news;
    news.FriendNotificationDataProto = data;
    news.Identifier = item.ItemId;
    Notify(world, to, type, news);
}

void Befriend(World& world, SavedPlayer& asked, SavedPlayer& asker) {
    const std::string friendship = world.NewId("friendship");
    asked.Friends.push_back(AsFriend(asker, friendship, world.Now()));
    asker.Friends.push_back(AsFriend(asked, friendship, world.Now()));
    AddBadge(asker, AlertTypeEnum::NewFriends, world.Now());
    TellOfFriend(world, asker, NotificationTypeEnum::FriendRequestAccepted, asker.Friends.back());
}

bool HasAsked(const SavedPlayer& from, const SavedPlayer& to) {
    return std::ranges::any_of(to.Inbox, [&from](const InboxItemProto& mail) {
        return mail.FriendRequestData && mail.FriendRequestData->PlayerUserName == from.NickName;
    });
}

void AskForFriendship(World& world, SavedPlayer& from, SavedPlayer& to) {
    if (from.Id == to.Id || HasAsked(from, to) ||
        std::ranges::count(to.Friends, from.NickName, &FriendItemProto::UserName))
        throw Refusal(ErrorTypeEnum::FriendRequestAlreadySentException);
    if (to.IsNpc) return Befriend(world, to, from); // nobody is there to think about it
    FriendRequestInboxItemProto request;
    request.PlayerUserName = from.NickName;
    request.PlayerAvatar = u32(from.Avatar);
    request.BaseCityName = "Oldbridge";
    request.BaseId = from.BaseId;
    request.BaseTileLocation = std::to_string(from.TileX) + "," + std::to_string(from.TileY);
    request.BaseParcelId = from.ParcelId;
    request.RequestSentAt = world.Now();
    InboxItemProto mail;
    mail.InboxItemType = u32(NotificationTypeEnum::FriendRequestRecieved);
    mail.FriendRequestData = request;
    Deliver(world, to, mail);
    TellOfFriend(world, to, NotificationTypeEnum::FriendRequestRecieved,
                 AsFriend(from, to.Inbox.back().ItemId.value_or(""), world.Now()));
}

void RetrieveFriends(Call& call, FriendsRetrieveProtoResponse& response) {
    response.FriendsList = call.Player.Friends;
}

void SearchPlayers(Call& call, SearchForPlayerProtoResponse& response) {
    const std::string wanted = ValueOf(call.From.Query, "userName");
    if (wanted.empty()) return;
    for (const SavedPlayer& player : call.Game.Players())
        if (player.Id != call.Player.Id && Contains(player.NickName, wanted))
            response.PlayerSearchResult.push_back(
                {player.NickName, u32(player.Avatar), player.Id, HasAsked(call.Player, player)});
    if (response.PlayerSearchResult.empty()) throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
}

void SendRequest(Call& call, SendFriendRequestProtoResponse&) {
    SavedPlayer* to =
        call.Game.FindPlayer(call.Body<SendFriendRequestProtoRequest>().RecieverPlayerId.value_or(""));
    if (!to) throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
    AskForFriendship(call.Game, call.Player, *to);
}

void AnswerRequest(Call& call, HandleFriendProtoResponse& response) {
    const InboxItemProto mail = TakeMail(call.Player, call.From.Capture("item"));
    if (!mail.FriendRequestData)
        throw Refusal(ErrorTypeEnum::InvalidNotificationTypeForFriendRequestException);
    if (!call.Body<HandleFriendProtoRequest>().IsApproved) return;
    SavedPlayer* other = FindByName(call.Game, mail.FriendRequestData->PlayerUserName.value_or(""));
    if (!other) throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
    Befriend(call.Game, call.Player, *other);
    response.NewlyAddedFriend = call.Player.Friends.back();
}

void RemoveFriend(Call& call, RemoveFriendProtoResponse&) {
    const std::string id = call.From.Capture("item");
    size_t count = 0;
    for (SavedPlayer& player : call.Game.Players())
        count +=
            std::erase_if(player.Friends, [&](const FriendItemProto& item) { return item.ItemId == id; });
    if (!count) throw Refusal(ErrorTypeEnum::FriendNotFoundException);
}

void RetrieveReferral(Call& call, ReferralLinkRetrieveProtoResponse& response) {
    response.ReferralLink =
        "https://veyra.example/main/referral?username=" + Palvo::EscapeUri(call.Player.NickName);
    response.ReferralTextId = "";
}

void DismissBadges(Call& call, DeactivateAlertIconsProtoResponse&) {
    const auto types = call.Body<DeactivateAlertIconsProtoRequest>().AlertTypes;
    for (AlertIconProto& badge : call.Player.Badges)
        if (std::ranges::count(types, badge.AlertType) &&
            std::erase_if(badge.ActiveAt, [&](DateTime from) { return from <= call.Now; }) &&
            badge.AlertType == u32(AlertTypeEnum::RecievedLoyaltyRewards))
            Give(call.Player, ItemTypeEnum::Rune, RunesForLoyalty);
    // Of others that are gone, this answer may be the first to tell.
    std::erase_if(call.Player.Badges, [&](const AlertIconProto& badge) {
        return badge.ActiveAt.empty() && std::ranges::count(types, badge.AlertType);
    });
}

} // namespace

void AddFriendRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/friends", RetrieveFriends);
    routes.On("GET", "api/player/friends/search", SearchPlayers);
    routes.On("POST", "api/player/friends", SendRequest);
    routes.On("DELETE", "api/player/friends/{item}", RemoveFriend);
    routes.On("PUT", "api/player/inbox/friendRequest/{item}", AnswerRequest);
    routes.On("GET", "api/player/referral", RetrieveReferral);
    routes.On("PUT", "api/player/alerts/deactivate", DismissBadges);
}

size_t LettersIn(const std::string& text) {
    // All but the later bytes of letters that take more than one.
    return size_t(std::ranges::count_if(text, [](char c) { return (uint8_t(c) & 0xc0) != 0x80; }));
}

bool Contains(const std::string& text, const std::string& part) {
    return Lower(text).find(Lower(part)) != std::string::npos;
}

bool IsSameName(const std::string& one, const std::string& other) { return Lower(one) == Lower(other); }

SavedPlayer* FindByName(World& world, const std::string& nickName) {
    for (SavedPlayer& player : world.Players())
        if (IsSameName(player.NickName, nickName)) return &player;
    return nullptr;
}

void Deliver(World& world, SavedPlayer& player, InboxItemProto mail) {
    mail.ItemId = world.NewId("mail");
    mail.SentToInboxAt = world.Now();
    player.Inbox.push_back(std::move(mail));
    AddBadge(player, AlertTypeEnum::NewInboxMessages, world.Now());
}

InboxItemProto& MailOf(SavedPlayer& player, const std::string& id) {
    const auto found = std::ranges::find(player.Inbox, id, &InboxItemProto::ItemId);
    if (found == player.Inbox.end()) throw Refusal(ErrorTypeEnum::NotificationDataDocumentNotFoundException);
    return *found;
}

InboxItemProto TakeMail(SavedPlayer& player, const std::string& id) {
    const InboxItemProto mail = MailOf(player, id);
    std::erase_if(player.Inbox, [&](const InboxItemProto& other) { return other.ItemId == id; });
    return mail;
}

void AddBadge(SavedPlayer& player, AlertTypeEnum type, DateTime from) {
    auto badge = std::ranges::find(player.Badges, u32(type), &AlertIconProto::AlertType);
    if (badge == player.Badges.end()) {
        player.Badges.emplace_back().AlertType = u32(type);
        badge = player.Badges.end() - 1;
    }
    badge->ActiveAt.push_back(from);
}

// Answers go on naming the kind, without dates: clients keep the badges of which they hear nothing.
void RemoveBadges(SavedPlayer& player, std::initializer_list<AlertTypeEnum> types) {
    for (AlertIconProto& badge : player.Badges)
        if (std::ranges::count(types, AlertTypeEnum(badge.AlertType))) badge.ActiveAt.clear();
}

void ControlFriends(World& world, SavedPlayer& player, const Arguments& wishes) {
    const auto wish = [&](const char* name) { return ValueOf(wishes, name); };
    if (SavedPlayer* other = world.FindPlayer(wish("befriend"))) AskForFriendship(world, player, *other);
    if (const auto type = Palvo::Parse<AlertTypeEnum>(wish("badge")))
        AddBadge(player, *type, world.Now() + TimeSpan::FromSeconds(std::atof(wish("in").c_str())));
}

} // namespace LocalServer

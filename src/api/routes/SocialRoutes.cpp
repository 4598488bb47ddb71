#include "api/records/social/Friends.h"
#include "api/records/social/Leaderboard.h"
#include "api/routes/HttpApiClient.h"
#include "core/HttpDate.h"
#include "foundation/PalvoTime.h"
#include "protocol/messages/Empire.h"

namespace Palvo {
namespace {

// Without a readable date it is now.
DateTime LastModified(const HttpResponse& http) {
    return ReadHttpDate(http.Header("last-modified")).value_or(PalvoTime::UtcNow());
}

DateTime DateOf(const EmptyBody&, const HttpResponse& http) { return LastModified(http); }

template <class Entry, class Document>
Ref<Leaderboard<Entry>> Board(const JsonAnswer<Document>& answer, const HttpResponse& http) {
    auto board = To<Ref<Leaderboard<Entry>>>(answer.Content);
    board->LastUpdatedAt = LastModified(http);
    return board;
}

} // namespace

void HttpApiClient::TieSocialRoutes() {
    const RouteRules board = {.Retries = 2, .Base = BaseUrl::Leaderboard};
    ROUTE(Leaderboard.Get, "leaderboard.json", board, Board<LeaderboardEntry, LeaderboardDto>)
    ROUTE(Leaderboard.Head, "leaderboard.json", board, DateOf)
    ROUTE(Leaderboard.Empires.Get, "empire-leaderboard.json", board,
          Board<EmpireLeaderboardEntry, EmpireLeaderboardDto>)
    ROUTE(Leaderboard.Empires.Head, "empire-leaderboard.json", board, DateOf)
    ROUTE(Leaderboard.Seasonal.Get, "seasonal-leaderboard.json", board,
          Board<SeasonalLeaderboardEntry, SeasonalLeaderboardDto>)
    ROUTE(Leaderboard.Seasonal.Head, "seasonal-leaderboard.json", board, DateOf)
    ROUTE(Leaderboard.TerritoryWars.Get, "territory-wars-leaderboard.json", board,
          Board<TerritoryWarsLeaderboardEntry, TerritoryWarsLeaderboardDto>)
    ROUTE(Leaderboard.TerritoryWars.Head, "territory-wars-leaderboard.json", board, DateOf)

    ROUTE(Player.Friends.Get, "api/player/friends", {5, 0.4f}, &FriendsRetrieveProtoResponse::FriendsList)
    ROUTE(Player.Friends.Post, "api/player/friends", Paid(5, 0.4f), As<SendFriendRequestProtoResponse>,
          &SendFriendRequestProtoRequest::RecieverPlayerId)
    ROUTE(Player.Friends.Delete, "api/player/friends/{itemId}", {5, 0.4f}, As<RemoveFriendProtoResponse>)
    ROUTE(Player.Friends.Search.Get, "api/player/friends/search?userName={userName}", {5, 0.4f},
          &SearchForPlayerProtoResponse::PlayerSearchResult)

    ROUTE(Player.Referral.Get, "api/player/referral", {5, 0.4f}, As<ReferralLinkRetrieveProtoResponse>)
    ROUTE(Player.Referral.Put, "api/player/referral?senderUsername={userName}", Paid(5, 0.4f),
          As<CompleteReferralProtoResponse>)
}

} // namespace Palvo

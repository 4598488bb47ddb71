#include "api/records/base/BaseInfo.h"
#include "api/records/player/Player.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Player.h"

namespace Palvo {

void HttpApiClient::TiePlayerRoutes() {
    ROUTE(Player.Get, "api/player", {5, 0.5f}, As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Crowns.Get, "api/player/crowns", {3, 0.4f}, &PlayerCrownsRetrieveProtoResponse::TotalCrowns)

    ROUTE(Player.Profile.Get, "api/player/profile/{userName}[?notificationId={notificationId}]", {3, 0.5f},
          As<PlayerProfileRetrieveProtoRepsonse>)
    ROUTE(Player.Profile.Nickname.Put, "api/player/profile/nickname/{newNickname}", Paid(2),
          As<PlayerUpdateProtoResponse>)
    ROUTE(Player.Profile.Avatar.Put, "api/player/profile/avatar/{newAvatar}", {2},
          As<PlayerUpdateProtoResponse>)

    ROUTE(Player.Banners.ShowAt.Put, "api/player/banners/showAt", {2, 0.5f},
          As<UpdateBannerShownProtoResponse>, &UpdateBannerShownProtoRequest::BannerIdsShown)

    ROUTE(Player.Tutorial.Put, "api/player/tutorial/{tutorialCheckpoint}", InTurn({4, 0.25f, WhenSettled}),
          As<PlayerTutorialUpdateProtoResponse>)
}

} // namespace Palvo

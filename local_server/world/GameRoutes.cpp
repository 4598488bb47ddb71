#include "world/GameRoutes.h"
#include "empire/Empires.h"
#include "map/EventRoutes.h"
#include "map/Inhabitants.h"
#include "map/TileRoutes.h"
#include "player/Ads.h"
#include "player/Control.h"
#include "player/Profile.h"
#include "player/Rewards.h"
#include "shop/PartnerCards.h"
#include "shop/PhoneStore.h"
#include "social/Friends.h"
#include "social/Inbox.h"
#include "social/Leaderboards.h"
#include "social/Notifications.h"
#include "world/PlayerRoutes.h"

#include <nlohmann/json.hpp>

#include <memory>

namespace LocalServer {

void AddGameRoutes(Router& router, Faults& faults, World& world) {
    // The router's handlers keep it.
    const auto routes = std::make_shared<PlayerRoutes>(router, faults, world);
    for (const char* pattern : {"api/player/login/facebook", "api/player/login/google"})
        routes->OnSignIn(pattern, [](const Request& request) {
            return Serializer::Deserialize<GenerateJwtFromFbProtoRequest>(request.Body).FbToken.value_or("");
        });
    routes->OnSignIn("api/player/login/apple", [](const Request& request) {
        return Serializer::Deserialize<GenerateJwtFromAppleProtoRequest>(request.Body)
            .AppleIdentityToken.value_or("");
    });
    router.On("POST", "api/player/login/refresh",
              [routes](const Request& request) { return routes->Refresh(request); });

    router.On("GET", "control/player",
              [&world](const Request& request) { return ControlPlayer(world, request); });
    router.On("GET", "control/map", [&world](const Request& request) -> Response {
        try {
            ControlMap(world, request.Query);
            return Response::Text("ok");
        } catch (const std::exception& error) {
            return {400, error.what(), "text/plain", {}};
        }
    });
    router.On("GET", "control/push",
              [&world](const Request& request) { return ControlPush(world, request); });
    router.On("GET", "manifest/players.json", [&world](const Request&) {
        nlohmann::json players = nlohmann::json::array();
        for (const SavedPlayer& player : world.Players())
            if (!player.IsNpc) players.push_back({{"Name", player.NickName}, {"Token", player.Id}});
        return Response::Json(players.dump());
    });

    AddProfileRoutes(*routes);
    AddInventoryRoutes(*routes);
    AddPetRoutes(*routes);
    AddAdRoutes(*routes);
    AddAdNetwork(router, world);
    AddPartnerCards(*routes, router, world);
    AddMerchantPictures(router);
    AddShopRoutes(*routes);
    AddPhoneStore(router, faults, world);
    AddBaseRoutes(*routes);
    AddResearchRoutes(*routes);
    AddArmyRoutes(*routes);
    AddBattleRoutes(*routes);
    AddEmpireRoutes(*routes);
    AddFriendRoutes(*routes);
    AddInboxRoutes(*routes);
    AddLeaderboards(router, world);
    AddNotificationRoutes(*routes);
    AddRewardRoutes(*routes);
    AddTileRoutes(*routes);
}

} // namespace LocalServer

#include "world/GameRoutes.h"
#include "empire/Empires.h"
#include "map/TileRoutes.h"
#include "player/Control.h"
#include "player/Profile.h"
#include "player/Rewards.h"
#include "shop/PhoneStore.h"
#include "social/Friends.h"
#include "world/PlayerRoutes.h"

#include <nlohmann/json.hpp>

#include <memory>

namespace LocalServer {

void AddGameRoutes(Router& router, Faults& faults, World& world) {
    // The router's handlers keep it.
    const auto routes = std::make_shared<PlayerRoutes>(router, faults, world);
    routes->OnSignIn<GenerateJwtFromFbProtoRequest>("api/player/login/facebook");
    routes->OnSignIn<GenerateJwtFromFbProtoRequest>("api/player/login/google");
    routes->OnSignIn<GenerateJwtFromAppleProtoRequest>("api/player/login/apple");
    router.On("POST", "api/player/login/refresh",
              [routes](const Request& request) { return routes->Refresh(request); });

    router.On("GET", "control/player",
              [&world](const Request& request) { return ControlPlayer(world, request); });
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
    AddShopRoutes(*routes);
    AddPhoneStore(router, faults, world);
    AddBaseRoutes(*routes);
    AddArmyRoutes(*routes);
    AddBattleRoutes(*routes);
    AddEmpireRoutes(*routes);
    AddFriendRoutes(*routes);
    AddRewardRoutes(*routes);
    AddTileRoutes(*routes);
}

} // namespace LocalServer

#pragma once

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientEvents.h"
#include "api/contracts/IApiClientHealth.h"
#include "api/contracts/IApiClientLeaderboard.h"
#include "api/contracts/IApiClientLog.h"
#include "api/contracts/IApiClientLogin.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/contracts/IApiClientTile.h"

namespace Palvo {

// Every operation of the game server. The container also gives each family by itself, which keeps the
// constructors and the tests of its users small.
struct IApiClient {
    IApiClientPlayer Player;
    IApiClientTile Tile;
    IApiClientEvents Events;
    IApiClientLog Log;
    IApiClientLogin Login;
    IApiClientLeaderboard Leaderboard;
    IApiClientEmpires Empires;
    IApiClientHealth Health;
};

} // namespace Palvo

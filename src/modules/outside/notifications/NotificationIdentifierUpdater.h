#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

class IJwtProvider;
class PromiseTimerRunner;
struct IApiClientPlayer;

// Tells the game's server by which id this device gets its notifications.
class NotificationIdentifierUpdater final : private Owner {
public:
    NotificationIdentifierUpdater(IApiClientPlayer& api, IJwtProvider& jwtProvider,
                                  PromiseTimerRunner& timers);

    // Waits until a player is signed in. An id that the server knows is not sent again.
    Promise<> UpdateNotificationId(const std::string& notificationId);

private:
    IApiClientPlayer& _api;
    IJwtProvider& _jwtProvider;
    PromiseTimerRunner& _timers;
    std::string _lastNotificationId;
};

} // namespace Palvo

/*
 * Sends the device's push id to the server once a player is signed in, and remembers the last one
 * so as not to repeat it. A call without a token waits for one and then starts over.
 */
#include "modules/outside/notifications/NotificationIdentifierUpdater.h"

#include "api/contracts/IApiClientPlayer.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IJwtProvider.h"

namespace Palvo {

NotificationIdentifierUpdater::NotificationIdentifierUpdater(IApiClientPlayer& api, IJwtProvider& jwtProvider,
                                                             PromiseTimerRunner& timers)
    : _api(api), _jwtProvider(jwtProvider), _timers(timers) {}

Promise<> NotificationIdentifierUpdater::UpdateNotificationId(const std::string& notificationId) {
    if (notificationId.empty()) return Promise<>::Resolved();
    if (!_jwtProvider.HasJwt())
        return _timers.Until(this, [this] { return _jwtProvider.HasJwt(); })
            .Then(this, [this] { return _timers.Wait(this, 0); })
            .Then(this, [this, notificationId] { return UpdateNotificationId(notificationId); });
    if (_lastNotificationId == notificationId) return Promise<>::Resolved();
    // Set before the answer comes, so that a second call meanwhile does not send the same id.
    _lastNotificationId = notificationId;
    return _api.Notifications.Identifier.Put(notificationId)
        .Catch(this, [this, notificationId](const std::exception_ptr& error) {
            // If another id was sent in the meantime, that one stays remembered.
            if (_lastNotificationId == notificationId) _lastNotificationId.clear(); // the next try sends it
            Log::Exception(MessageOf(error), "Failed to update NotifcationIdentifier");
            return Promise<>::Rejected(error);
        });
}

} // namespace Palvo

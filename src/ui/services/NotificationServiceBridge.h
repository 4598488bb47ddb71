#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/INotificationService.h"

#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Palvo {

class IJwtProvider;
struct IApiClientPlayer;
struct LoginSignal;
struct LogoutSignal;

// Hands the server's notifications to those who registered for their kinds, each notification once.
class NotificationServiceBridge final : public INotificationService, public IInitializable, private Owner {
public:
    NotificationServiceBridge(IApiClientPlayer& apiClient, IJwtProvider& jwtProvider,
                              LoginSignal& loginSignal, LogoutSignal& logoutSignal);

    // Fetches what came while the player was away, once after each sign-in. Nothing of that pops up.
    void Initialize() override;
    Promise<> UpdateNotifcations() override;
    void HandleNotifications(const Ref<RetreiveNotifications>& retreiveNotifications) override;

private:
    struct Registered {
        std::string HandlerName;
        Handler Handle;
    };
    void Register(std::type_index notification, const std::type_info& handlerType, Handler handler) override;
    void Dispatch(const Ref<NotificationBase>& notification, std::type_index type,
                  const std::string& failure);

    IApiClientPlayer& _apiClient;
    IJwtProvider& _jwtProvider;
    std::unordered_map<std::type_index, std::vector<Registered>> _handlers;
    std::unordered_set<std::string> _usedNotifications;
    bool _hasFinishedInitialUpdate = false;
    Scope _initialUpdate;
};

} // namespace Palvo

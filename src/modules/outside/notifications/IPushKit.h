#pragma once

#include "core/Signal.h"

#include <map>
#include <string>

namespace Palvo {

struct PushNotification {
    std::string LaunchAddress;               // a link that opens with it; may be empty
    std::map<std::string, std::string> Data; // by the number of a NotificationTypeEnum, among others
};

// Brings what the game's server sends to this device.
class IPushKit {
public:
    virtual ~IPushKit() = default;
    Event<const PushNotification&> OnReceived; // while the game runs
    Event<const std::string&> OnPushIdChanged;

    virtual std::string PushId() = 0; // by which the server finds this device; may be empty
    virtual void SetPlayer(const std::string& playerId) = 0;
};

} // namespace Palvo

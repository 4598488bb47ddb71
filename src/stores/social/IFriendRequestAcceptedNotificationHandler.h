#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::Api::Poco {
struct FriendItem;
}

namespace Palvo {

using namespace Api::Poco;

// Hears while the game runs that another player has accepted the player's request.
class IFriendRequestAcceptedNotificationHandler {
public:
    virtual ~IFriendRequestAcceptedNotificationHandler() = default;
    Event<const Ref<FriendItem>&> OnFriendRequestAccepted;
};

} // namespace Palvo

#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::inline Api::inline Poco {
struct FriendItem;
}

namespace Palvo {

// Hears while the game runs that another player has accepted the player's request.
class IFriendRequestAcceptedNotificationHandler {
public:
    virtual ~IFriendRequestAcceptedNotificationHandler() = default;
    Event<const Ref<FriendItem>&> OnFriendRequestAccepted;
};

} // namespace Palvo

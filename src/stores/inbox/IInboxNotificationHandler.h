#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::inline Api::inline Poco {
struct InboxItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Makes an entry of the inbox of each notification that belongs there.
class IInboxNotificationHandler {
public:
    virtual ~IInboxNotificationHandler() = default;
    Event<const Ref<InboxItem>&> OnInboxNotificationHandled;
};

} // namespace Palvo

#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::Api::Poco {
struct InboxItem;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

// Makes an entry of the inbox of each notification that belongs there.
class IInboxNotificationHandler {
public:
    virtual ~IInboxNotificationHandler() = default;
    Event<const Ref<InboxItem>&> OnInboxNotificationHandled;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <optional>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
struct Inbox;
struct RemoveFromInboxData;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The messages that the server has for the player, page by page.
class IInboxProvider {
public:
    virtual ~IInboxProvider() = default;
    // Each page names the token of the next; the first is asked for without one.
    virtual Promise<Ref<Inbox>> GetInboxItems(const std::optional<std::string>& continuationToken) = 0;
    virtual Promise<Ref<RemoveFromInboxData>> RemoveInboxItem(const std::string& itemID) = 0;
    virtual Promise<> CollectReferral(const std::string& itemID) = 0;
    // The base that an attack came from, to strike back at.
    virtual Promise<Ref<BaseInfo>> LoadBaseFromInbox(const std::string& itemID) = 0;
    virtual Promise<> MarkMessagesAsRead(const std::vector<std::string>& itemIDs) = 0;
};

} // namespace Palvo

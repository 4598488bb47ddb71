#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

// The announced maintenance of the servers. Without one both times are the smallest date.
class IServerDowntimeService {
public:
    virtual ~IServerDowntimeService() = default;
    virtual Promise<std::string> GetMessage() = 0; // for the player
    virtual Promise<DateTime> GetStartTime() = 0;
    virtual Promise<DateTime> GetEndTime() = 0;
};

} // namespace Palvo

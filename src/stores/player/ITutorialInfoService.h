#pragma once

#include "core/Promise.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct TutorialInfo;
}

namespace Palvo {

// Which tutorial the player was given, and how far they are.
class ITutorialInfoService {
public:
    virtual ~ITutorialInfoService() = default;
    virtual Promise<uint32_t> GetTutorialCheckpoint() = 0;
    virtual Promise<std::string> GetAssignedTutorialId() = 0;
    virtual Promise<> UpdateCheckpoint(uint32_t newCheckpoint) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const TutorialInfo& tutorialInfo) = 0;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Credit;
}

namespace Palvo {

// Those who made the game. Each call asks the server anew.
class ICreditsProvider {
public:
    virtual ~ICreditsProvider() = default;
    virtual Promise<std::vector<Credit>> GetAllCredits() = 0;
};

} // namespace Palvo

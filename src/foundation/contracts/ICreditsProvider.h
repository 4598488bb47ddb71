#pragma once

#include "core/Promise.h"

#include <vector>

namespace Palvo::Api::Poco {
struct Credit;
}

namespace Palvo {

using namespace Api::Poco;

// Those who made the game. Each call asks the server anew.
class ICreditsProvider {
public:
    virtual ~ICreditsProvider() = default;
    virtual Promise<std::vector<Credit>> GetAllCredits() = 0;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"

namespace Palvo {

// Loads the shop and the special offers for the stores that keep them.
class IShopSetupService {
public:
    virtual ~IShopSetupService() = default;
    virtual Promise<> Setup() = 0;
};

} // namespace Palvo

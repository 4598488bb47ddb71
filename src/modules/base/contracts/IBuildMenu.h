#pragma once

#include "core/Promise.h"

namespace Palvo {

// The menu of what the player can build.
class IBuildMenu {
public:
    virtual ~IBuildMenu() = default;
    virtual Promise<> SetupPossibleEntries() = 0; // whenever another base is shown
    virtual void BaseTabPressed() = 0;            // where the builder's hut is
    virtual void DefenseTabPressed() = 0;
    virtual void ResourceTabPressed() = 0;
};

} // namespace Palvo

#pragma once

namespace Palvo {

// The menu of what the player can build.
class IBuildMenu {
public:
    virtual ~IBuildMenu() = default;
    virtual void BaseTabPressed() = 0; // where the builder's hut is
};

} // namespace Palvo

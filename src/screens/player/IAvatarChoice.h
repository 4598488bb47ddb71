#pragma once

#include "core/Promise.h"

namespace Palvo {

// Shows the avatars on their stage, in any module.
class IAvatarChoice {
public:
    virtual ~IAvatarChoice() = default;
    virtual Promise<> Begin() = 0; // resolved when the player has decided, or wants to leave
    virtual void End() = 0;
};

} // namespace Palvo

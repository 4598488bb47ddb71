#pragma once

#include "modules/map/MappingState.h"

namespace Palvo {

// A screen that only the map has: what happens when its state is entered and left. Bound as IMapScreen, it is
// found by the state machine. Those that belong to the game are IScreen.
class IMapScreen {
public:
    virtual ~IMapScreen() = default;
    virtual MappingState State() const = 0;
    virtual void Enter(MappingState previous) = 0;
    virtual void Exit(MappingState /*next*/) {}
    // It goes on by itself: the way back never leads there.
    virtual bool IsPassing() const { return false; }
};

} // namespace Palvo

#pragma once

#include "core/Enumeration.h"

namespace Palvo {

// A screen that only one module has: what happens when its state is entered and left. The module's machine
// finds it once it is bound:
//
//     container.Bind<IMapScreen>().To<MatchmakingScreen>();
//
// One that only shows view models needs no class: see screens/Screen.h.
template <Enumeration T> class IModuleScreen {
public:
    virtual ~IModuleScreen() = default;
    virtual T State() const = 0;
    virtual void Enter(T previous) = 0;
    virtual void Exit(T /*next*/) {}
    // Whether another screen that somebody asks for may follow. Leaving the module needs no leave.
    virtual bool LetsGo(T /*next*/) { return true; }
    // It goes on by itself: the way back never leads there.
    virtual bool IsPassing() const { return false; }
    // Links and news wait where the player would lose something.
    virtual bool MayLeave() const { return true; }
};

} // namespace Palvo

#pragma once

#include "modules/base/contracts/BaseViewState.h"

namespace Palvo {

// One screen of the base view: what happens when its state is entered and left. Bound as IBaseScreen, it is
// found by the state machine:
//
//     container.Bind<IBaseScreen>().To<BuildMenuScreen>();
class IBaseScreen {
public:
    virtual ~IBaseScreen() = default;
    virtual BaseViewState State() const = 0;
    virtual void Enter(BaseViewState previous) = 0;
    virtual void Exit(BaseViewState /*next*/) {}
    // Whether another screen that somebody asks for may follow. Leaving the base needs no leave.
    virtual bool LetsGo(BaseViewState /*next*/) { return true; }
};

} // namespace Palvo

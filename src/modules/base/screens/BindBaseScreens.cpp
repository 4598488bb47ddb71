/*
 * Binds the build menu's view model, under its interface and its own type, together with the build
 * button and the menu's screen.
 */
#include "modules/base/screens/BindBaseScreens.h"

#include "core/Container.h"
#include "modules/base/screens/build_menu/BuildMenuScreen.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"

namespace Palvo {

void BindBaseScreens(Container& container) {
    container.Bind<IBuildMenu, BuildMenuViewModel>().To<BuildMenuViewModel>();
    container.BindSelf<BuildButtonViewModel>();
    container.Bind<IBaseScreen>().To<BuildMenuScreen>();
}

} // namespace Palvo

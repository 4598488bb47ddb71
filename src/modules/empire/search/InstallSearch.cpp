#include "modules/empire/search/InstallSearch.h"

#include "core/Container.h"
#include "modules/empire/search/EmpireViewModel.h"
#include "modules/empire/search/EmpiresScreen.h"

namespace Palvo {

void InstallSearch(Container& container) {
    container.BindSelf<EmpireViewModel>();
    container.Bind<IScreen>().To<EmpiresScreen>();
}

} // namespace Palvo

#include "modules/empire/war/InstallWar.h"

#include "modules/empire/war/StrongholdWarDetailsViewModel.h"
#include "modules/empire/war/WayToStronghold.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallWar(Container& container) {
    container.Bind<IStrongholdWarAttackResults, StrongholdWarAttackResultsPopupViewModel>()
        .To<StrongholdWarAttackResultsPopupViewModel>();
    container.BindEach<StrongholdWarAttackPopupViewModel, StrongholdWarEmpireDetailPopupViewModel,
                       StrongholdWarCompletePopupViewModel>();
    container.BindSelf<WayToStronghold>().Transient(); // each page scouts by itself
    BindScreen<StrongholdWarDetailsViewModel>(container, "StrongholdWar");
}

} // namespace Palvo

#include "modules/empire/war/InstallWar.h"

#include "modules/empire/war/StrongholdWarDetailsViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallWar(Container& container) {
    container.Bind<IStrongholdWarAttackResults, StrongholdWarAttackResultsPopupViewModel>()
        .To<StrongholdWarAttackResultsPopupViewModel>();
    container.BindEach<StrongholdWarAttackPopupViewModel, StrongholdWarEmpireDetailPopupViewModel,
                       StrongholdWarCompletePopupViewModel>();
    BindScreen<StrongholdWarDetailsViewModel>(container, "StrongholdWar");
}

} // namespace Palvo

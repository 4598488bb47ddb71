#include "modules/base/battle/InstallBattle.h"

#include "core/Container.h"
#include "modules/base/battle/BattleFactoryBattleHandler.h"
#include "modules/base/battle/BattleScreens.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/SimpleBattlePositioner.h"
#include "modules/base/battle/attack/AttackBattle.h"
#include "modules/base/battle/attack/AttackScreens.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/DefaultScoutInfoProvider.h"
#include "modules/base/battle/attack/Deployment.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/replay/BattleReplayProviderBridge.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"
#include "modules/base/battle/replay/FightCamera.h"
#include "modules/base/battle/replay/ReplayBattle.h"
#include "modules/base/battle/views/BattleViews.h"

namespace Palvo {

void InstallBattle(Container& container) {
    container.Bind<IBattleHandler, ITickable>().To<BattleFactoryBattleHandler>();
    container.BindSelf<SimpleBattlePositioner>();
    container.BindSelf<BattleViewServices>();
    container.Bind<IBattleViews>().To<BattleViews>();
    container.BindSelf<BattleStarsViewModel>();
    container.BindSelf<VictoryViewModel>();
    container.BindSelf<BattleViewModel>();
    container.Bind<IBaseScreen>().To<VictoryScreen>();

    container.Bind<EnemyResources, IEnemyResources>().To<EnemyResources>();
    container.Bind<IScoutInfoProvider>().To<DefaultScoutInfoProvider>();
    container.Bind<Deployment, ITickable, IApplicationFocusHandler>().To<Deployment>();
    container.Bind<IBattleKind, IApplicationFocusHandler>().To<AttackBattle>();
    container.BindSelf<EnemyBaseViewModel>();
    container.Bind<IBaseScreen>().To<EnemyBaseScreen>();
    container.Bind<IBaseScreen>().To<BattleScreen>();
    container.BindSelf<BattleScreen::Needs>();
    container.Bind<IBaseScreen>().To<EmpireEventBattleScreen>();

    container.BindSelf<BattleReplayBackIntentSignal>();
    container.BindSelf<FightCamera>();
    container.Bind<IBattleReplayProvider>().To<BattleReplayProviderBridge>();
    container.Bind<BattleReplayViewModel>()
        .To<BattleReplayViewModel>()
        .Eager(); // it must not miss where to go back
    container.Bind<IBattleKind>().To<ReplayBattle>();
    container.Bind<IBaseScreen>().To<BattleReplayScreen>();
}

} // namespace Palvo

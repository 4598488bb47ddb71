#include "modules/base/tutorial/InstallBaseTutorial.h"

#include "core/Container.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/tutorial/TutorialAttackBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"
#include "modules/base/tutorial/TutorialBarracks.h"
#include "modules/base/tutorial/TutorialButtons.h"
#include "modules/base/tutorial/TutorialGreatHall.h"
#include "modules/base/tutorial/TutorialHouse.h"
#include "modules/base/tutorial/TutorialRaid.h"
#include "modules/base/tutorial/TutorialRetaliation.h"
#include "modules/base/tutorial/TutorialStandby.h"
#include "modules/base/tutorial/TutorialTasks.h"
#include "modules/base/tutorial/TutorialTreasury.h"
#include "modules/base/tutorial/TutorialTurret.h"

namespace Palvo {

using Steps = TutorialSteps<BaseViewState>;

void InstallBaseTutorial(Container& container) {
    container.BindEach<TutorialTasks, BaseTutorialScreen>();
    container.Bind<Steps>().To<TutorialStandby>();
    container.Bind<Steps>().To<TutorialButtons>();
    container.Bind<Steps>().To<TutorialTurret>();
    container.Bind<Steps>().To<TutorialBarracks>();
    container.Bind<Steps>().To<TutorialHouse>();
    container.Bind<Steps>().To<TutorialTreasury>();
    container.Bind<Steps>().To<TutorialGreatHall>();

    container.BindSelf<TutorialDefenseBattleHandler>();
    container.Bind<Steps>().To<TutorialRaid>();

    container.BindEach<TutorialScoutInfoProvider, TutorialAttackBattleHandler, EnemyBaseTutorialViewModel,
                       VictoryTutorialViewModel>();
    container.Bind<Steps>().To<TutorialRetaliation>();
}

} // namespace Palvo

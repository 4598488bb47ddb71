#include "modules/base/tutorial/InstallBaseTutorial.h"

#include "core/Container.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/tutorial/TutorialAttackBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"
#include "modules/base/tutorial/TutorialRaid.h"
#include "modules/base/tutorial/TutorialRetaliation.h"
#include "modules/base/tutorial/TutorialStandby.h"

namespace Palvo {

void InstallBaseTutorial(Container& container) {
    container.Bind<BaseTutorial>().To<TutorialStandby>();

    container.BindSelf<TutorialDefenseBattleHandler>();
    container.Bind<BaseTutorial>().To<TutorialRaid>();

    container.BindEach<TutorialScoutInfoProvider, TutorialAttackBattleHandler, EnemyBaseTutorialViewModel,
                       VictoryTutorialViewModel>();
    container.Bind<BaseTutorial>().To<TutorialRetaliation>();
}

} // namespace Palvo

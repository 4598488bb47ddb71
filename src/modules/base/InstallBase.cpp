#include "modules/base/InstallBase.h"

#include "modules/base/army/InstallBaseArmy.h"
#include "modules/base/battle/InstallBattle.h"
#include "modules/base/buildings/InstallBaseBuildings.h"
#include "modules/base/data/InstallBaseData.h"
#include "modules/base/editing/InstallBaseEditing.h"
#include "modules/base/scouting/ScoutingScreens.h"
#include "modules/base/screens/InstallBaseScreens.h"
#include "modules/base/tutorial/InstallBaseTutorial.h"
#include "modules/base/view/InstallBaseView.h"
#include "modules/base/visit/VisitBaseScreens.h"

namespace Palvo {

void InstallBase(Container& container, Scene& scene) {
    InstallBaseData(container);
    InstallBaseBuildings(container);
    InstallBaseEditing(container);
    InstallBaseScreens(container);
    InstallBaseView(container, scene);
    InstallBaseArmy(container);
    InstallBattle(container);
    InstallScouting(container);
    InstallVisits(container);
    InstallBaseTutorial(container);
}

} // namespace Palvo

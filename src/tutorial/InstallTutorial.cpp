#include "tutorial/InstallTutorial.h"

#include "core/Container.h"
#include "tutorial/TutorialStandIns.h"

namespace Palvo {

void InstallTutorial(Container& container) {
    container.Bind<ITutorialService>().To<NoTutorialService>().StandIn();
    container.Bind<ITutorialProvider>().To<FinishedTutorialProvider>().StandIn();
    container.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>().StandIn();
}

} // namespace Palvo

#include "modules/guides/InstallGuides.h"

#include "modules/guides/ObjectiveGuideFactoryHandler.h"

namespace Palvo {

void InstallGuides(Container& container, Scene&) {
    container.BindSelf<GuideServices>();
    container.Bind<IObjectiveGuideFactory>().To<ObjectiveGuideFactoryHandler>();
}

} // namespace Palvo

#include "world/InstallWorld.h"

#include "core/Container.h"
#include "world/BundleModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

void InstallWorld(Container& container) {
    container.Bind<IModels>().To<BundleModels>();
    container.BindSelf<WorldObjects>();
}

} // namespace Palvo

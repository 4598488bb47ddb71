#include "modules/map/InstallMap.h"

#include "core/Container.h"
#include "engine/scene/Scene.h"
#include "modules/map/HomeModule.h"
#include "modules/map/HomeViewModel.h"

namespace Palvo {

void InstallMap(Container& container, Scene& scene) {
    container.BindSelf<HomeViewModel>();
    container.Bind<IGameModule>().ToMethod<HomeModule>(AddedTo<HomeModule>(scene.Add("Map", false)));
}

} // namespace Palvo

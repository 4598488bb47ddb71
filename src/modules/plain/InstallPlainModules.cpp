#include "modules/plain/InstallPlainModules.h"

#include "core/Container.h"
#include "engine/scene/Scene.h"
#include "modules/plain/PlainModule.h"

namespace Palvo {

void InstallPlainModules(Container& container, Scene& scene) {
    container.BindSelf<PlainModuleViewModel>();
    const auto plain = [&](GameState state, const char* title) {
        SceneObject& object = scene.Add(title, false);
        container.Bind<IGameModule>().ToMethod<PlainModule>(AddedTo<PlainModule>(object, state, title));
    };
    plain(GameState::CardDealerView, "The card dealer");
    plain(GameState::EmpireCityView, "The empire city");
}

} // namespace Palvo

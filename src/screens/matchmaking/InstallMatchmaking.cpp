#include "screens/matchmaking/InstallMatchmaking.h"

#include "core/Container.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "screens/matchmaking/MatchmakingCutsceneController.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "screens/matchmaking/OpponentSearch.h"

namespace Palvo {

void InstallMatchmaking(Container& container, Scene& scene) {
    container.BindEach<OpponentSearch, MatchmakingOpponentViewModel>();
    SceneObject& stage = scene.Add("MatchmakingEarthView", false);
    container.Bind<MatchmakingCutsceneController>().ToMethod<MatchmakingCutsceneController>(
        [&stage](const Container& from) {
            Camera& camera = stage.AddChild("Camera").Add<Camera>(from);
            return AddedTo<MatchmakingCutsceneController>(stage, std::ref(camera))(from);
        });
}

} // namespace Palvo

#include "screens/player/InstallPlayer.h"

#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "screens/Screen.h"
#include "screens/player/AvatarPlatformController.h"
#include "screens/player/AvatarSelectionScreen.h"
#include "screens/player/AvatarSelectionViewModel.h"
#include "screens/player/CreditsViewModel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/player/NameRefusals.h"
#include "screens/player/UserNameViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/player/UserProfileViewModel.h"
#include "screens/player/UserSettingsViewModel.h"

namespace Palvo {

void InstallPlayer(Container& container, Scene& scene) {
    container.BindEach<NameRefusals, UserNameViewModel, UserProfileButtonViewModel>();
    BindScreen<UserProfileViewModel>(container, "UserProfile", ScreenLook::WithResources);
    BindSameScreen<UserProfileViewModel>(container, "Inbox", ScreenLook::WithResources);
    BindScreen<UserSettingsViewModel>(container, "UserSettings");
    BindScreen<CreditsViewModel>(container, "Credits");
    BindScreen<ProfileStatsViewModel>(container, "ProfileStats");
    container.BindSelf<AvatarSelectionViewModel>();
    container.Bind<IAvatarChoice>().To<AvatarChoice>();
    container.Bind<IScreen>().To<AvatarSelectionScreen>();
    SceneObject& stage = scene.Add("AvatarStage", false);
    container.Bind<AvatarPlatformController>().ToMethod<AvatarPlatformController>(
        [&stage](const Container& from) {
            Camera& camera = stage.AddChild("Camera").Add<Camera>(from);
            return AddedTo<AvatarPlatformController>(stage, std::ref(camera))(from);
        });
}

} // namespace Palvo

#include "modules/base/view/InstallBaseView.h"

#include "core/Container.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/BaseViewPlatform.h"
#include "modules/base/view/BaseViewStateMachine.h"
#include "modules/base/view/BaseViewer.h"
#include "modules/base/view/ClearView.h"
#include "modules/base/view/GridPointer.h"
#include "modules/base/view/HintLights.h"
#include "modules/base/view/PlayerBaseScreen.h"
#include "modules/base/view/StrongholdBanners.h"
#include "world/Ear.h"

namespace Palvo {

void InstallBaseView(Container& container, Scene& scene) {
    SceneObject& module = BindModule<BaseViewStateMachine>(container, scene, "Base");
    SceneObject& ground = module.AddChild("Ground");
    ground.AddChild("BuildingParent");
    SceneObject& rig = module.AddChild("BaseViewCamera");
    SceneObject& eye = rig.AddChild("MainCamera");
    eye.SetLocalPosition({0, 0, -107});
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));

    container.Bind<IBaseViewer, BaseViewer>().ToMethod<BaseViewer>(
        AddedTo<BaseViewer>(module, std::ref(ground)));
    container.Bind<Camera>().ToMethod<Camera>(AddedTo<Camera>(eye)).OnlyFor<BaseViewCamera>();
    container.Bind<BaseViewCamera, IBaseViewBackground>().ToMethod<BaseViewCamera>(
        AddedTo<BaseViewCamera>(rig));
    container.Bind<Ear>().ToMethod<Ear>(AddedTo<Ear>(rig)).Eager();
    container.Bind<IBaseViewPlatform, BaseViewPlatform>()
        .ToMethod<BaseViewPlatform>(AddedTo<BaseViewPlatform>(ground))
        .Eager();
    container.Bind<StrongholdBanners>()
        .ToMethod<StrongholdBanners>(AddedTo<StrongholdBanners>(ground))
        .Eager();
    container.Bind<GridPointer>().ToMethod<GridPointer>(AddedTo<GridPointer>(ground)).Eager();
    container.Bind<ClearView>().ToMethod<ClearView>(AddedTo<ClearView>(ground)).Eager();
    container.BindSelf<BaseViewServices>();

    container.BindSelf<BaseHudViewModel>();
    container.BindSelf<HintLights>();
    container.Bind<IBaseScreen>().To<PlayerBaseScreen>();
}

} // namespace Palvo

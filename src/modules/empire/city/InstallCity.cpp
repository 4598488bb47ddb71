#include "modules/empire/city/InstallCity.h"

#include "engine/render/Camera.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/EmpireCityStateMachine.h"
#include "modules/empire/IEmpireCityScreen.h"
#include "modules/empire/buildings/InstallBuildings.h"
#include "modules/empire/city/CityDefaultScreen.h"
#include "modules/empire/city/CityHudViewModel.h"
#include "modules/empire/city/EmpireCityService.h"
#include "modules/empire/city/EmpireCityViewCamera.h"

namespace Palvo {

void InstallCity(Container& container, Scene& scene) {
    container.BindEach<EmpireCityStateSignal, SetEmpireCityServiceEmpireServiceEntrySignal,
                       EmpireStarShipmentUpdateCommandSignal>();
    SceneObject& module = BindModule<EmpireCityStateMachine>(container, scene, "EmpireCity");
    InstallBuildings(container, module);
    SceneObject& rig = module.AddChild("EmpireCityViewCamera");
    SceneObject& eye = rig.AddChild("MainCamera");
    eye.SetLocalPosition({0, 0, -107});
    eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));
    SceneObject& land = module.AddChild("Land");
    land.SetLocalRotation(QQuaternion::fromEulerAngles(0, 180, 0)); // its front looks at the player

    container.Bind<IEmpireCityService, EmpireCityService>().ToMethod<EmpireCityService>(
        [&land](const Container& from) { return from.Create<EmpireCityService>(land); });
    container.Bind<Camera>().ToMethod<Camera>(AddedTo<Camera>(eye)).OnlyFor<EmpireCityViewCamera>();
    container.Bind<EmpireCityViewCamera>()
        .ToMethod<EmpireCityViewCamera>(AddedTo<EmpireCityViewCamera>(rig))
        .Eager();

    container.BindEach<CityWorldButtonViewModel, EmpireDetailsButtonViewModel, EmpireRevoltButtonViewModel,
                       EmpireCityEventButtonViewModel, CityHudViewModel>();
    container.BindSelf<EmpireChatPopupButtonViewModel>()
        .Eager(); // it looks who may chat as the city is entered
    container.Bind<IEmpireCityScreen>().To<CityDefaultScreen>();
}

} // namespace Palvo

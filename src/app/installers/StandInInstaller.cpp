/*
 * Binds plain replacements for three tutorial services and three game modules, each marked with
 * StandIn, and two view models as themselves.
 */
#include "app/home/HomeModule.h"
#include "app/home/HomeViewModel.h"
#include "app/installers/ModuleInstallers.h"
#include "app/standins/PlainModule.h"
#include "app/standins/TutorialStandIns.h"
#include "core/Container.h"
#include "engine/scene/Scene.h"

namespace Palvo {
namespace {

template <class Contract, class T> void BindModule(Container& container, Scene& scene, const char* name) {
    // scene.Add runs during installation, so the module's object is in the scene, inactive, before
    // anyone resolves the contract. T then comes from the function that AddedTo makes for that
    // object.
    container.Bind<Contract>().template ToMethod<T>(AddedTo<T>(scene.Add(name, false))).StandIn();
}

} // namespace

void InstallStandIns(Container& container, Scene& scene) {
    container.Bind<ITutorialService>().To<NoTutorialService>().StandIn();
    container.Bind<ITutorialProvider>().To<FinishedTutorialProvider>().StandIn();
    container.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>().StandIn();
    container.BindSelf<HomeViewModel>();
    container.BindSelf<PlainModuleViewModel>();
    BindModule<IMapper, HomeModule>(container, scene, "Map");
    BindModule<ICardDealerModule, PlainCardDealer>(container, scene, "CardDealer");
    BindModule<IEmpireCityService, PlainEmpireCity>(container, scene, "EmpireCity");
}

} // namespace Palvo

#include "modules/empire/buildings/InstallBuildings.h"

#include "engine/scene/Scene.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/buildings/CityEffects.h"
#include "modules/empire/buildings/CityPointer.h"
#include "modules/empire/buildings/ImperialBuildingServices.h"
#include "modules/empire/buildings/ImperialBuildings.h"

namespace Palvo {

void InstallBuildings(Container& container, SceneObject& module) {
    container.BindSelf<ImperialBuildingPressedSignal>();
    container.BindEach<ImperialBuildingServices, CityEffects>();
    container.BindSelf<ImperialBuildingUnlockedHandler>().Eager();
    container.BindSelf<ImperialBuildingInteractions>().Eager();
    container.Bind<CityPointer>().ToMethod<CityPointer>(AddedTo<CityPointer>(module)).Eager();
}

} // namespace Palvo

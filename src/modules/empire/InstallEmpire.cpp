#include "modules/empire/InstallEmpire.h"

#include "modules/empire/EmpireCityStateMachine.h"

namespace Palvo {

void InstallEmpire(Container& container, Scene& scene) {
    container.BindSelf<EmpireCityStateSignal>();
    BindModule<EmpireCityStateMachine>(container, scene, "EmpireCity");
}

} // namespace Palvo

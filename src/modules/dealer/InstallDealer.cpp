#include "modules/dealer/InstallDealer.h"

#include "modules/dealer/CardDealerStateMachine.h"

namespace Palvo {

void InstallDealer(Container& container, Scene& scene) {
    container.BindSelf<CardDealerStateSignal>();
    BindModule<CardDealerStateMachine>(container, scene, "CardDealer");
}

} // namespace Palvo

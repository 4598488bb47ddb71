#include "modules/dealer/InstallDealer.h"

#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "modules/dealer/BuyCardScreen.h"
#include "modules/dealer/CardDealerExpirationTimer.h"
#include "modules/dealer/CardDealerStateMachine.h"
#include "modules/dealer/CardDealerTutorial.h"
#include "modules/dealer/DealerStage.h"
#include "modules/dealer/PurchasedCardViewModel.h"
#include "modules/dealer/TutorialCardDealerProvider.h"

namespace Palvo {

void InstallDealer(Container& container, Scene& scene) {
    container
        .BindEach<CardDealerStateSignal, DealerGreeting, CardDealerExpirationTimer, PurchasedCardViewModel,
                  BuyCardViewModel::Needs, TutorialCardDealerProvider, TutorialBuyCardViewModel>();
    container.Bind<BuyCardViewModel, ITickable>().To<BuyCardViewModel>();
    container.Bind<IModuleScreen<CardDealerState>>().To<BuyCardScreen>();
    container.Bind<TutorialSteps<CardDealerState>>().To<CardDealerTutorial>();
    SceneObject& dealer = BindModule<CardDealerStateMachine>(container, scene, "CardDealer");
    SceneObject& stage = dealer.AddChild("Stage");
    container.Bind<DealerStage>().ToMethod<DealerStage>([&stage](const Container& from) {
        Camera& camera = stage.AddChild("Eye").Add<Camera>(from);
        return AddedTo<DealerStage>(stage, std::ref(camera))(from);
    });
}

} // namespace Palvo

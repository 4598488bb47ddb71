#include "modules/base/buildings/kinds/BuilderHutBuildingController.h"

#include "core/Log.h"
#include "modules/base/buildings/BuildingServices.h"
#include "protocol/enumerations/Items.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "world/ModelAnimator.h"

namespace Palvo {

BuilderHutBuildingController::BuilderHutBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding,
                                                           BuildingServices& services,
                                                           ISubscriptionProvider& subscriptionProvider)
    : DefaultBaseBuildingController(parcelBuilding, services), _subscriptionProvider(subscriptionProvider),
      _sleepEffect(Object(), services.Objects, "BuilderHutBuildingController.StartSleepAnimation",
                   [&services] { return services.Vfx.BuilderHutSleepEffect(); }) {
    _sleepEffect.SetPlace({0, 7.4f, 0});
    subscriptionProvider.OnSubscriptionUpdated.Subscribe(this, [this](SubscriptionTypeEnum type) {
        if (type == SubscriptionTypeEnum::BuilderPass) UpdateAnimatorState();
    });
}

void BuilderHutBuildingController::UpdateModel() {
    DefaultBaseBuildingController::UpdateModel();
    UpdateAnimatorState();
}

void BuilderHutBuildingController::UpdateAnimatorState() {
    if (!IsOnPlayersBase()) return;
    _subscriptionProvider.HasSubscription(SubscriptionTypeEnum::BuilderPass)
        .Then(this,
              [this](bool hasPass) {
                  if (auto* animator = Animator()) animator->SetBool("IsActive", hasPass);
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BuilderHutBuildingController.SubscriptionProvider_OnSubscriptionUpdated "
                                  "failed!");
        });
}

} // namespace Palvo

#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

class ISubscriptionProvider;

// Its builder sleeps while there is nothing to build; a builder pass brings it to life.
class BuilderHutBuildingController final : public DefaultBaseBuildingController,
                                           public IBuilderHutBuildingController {
public:
    BuilderHutBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services,
                                 ISubscriptionProvider& subscriptionProvider);

    void UpdateModel() override;
    void StartSleepAnimation() override { _sleepEffect.Play(); }
    void StopSleepAnimation() override { _sleepEffect.Stop(); }

private:
    void UpdateAnimatorState();

    ISubscriptionProvider& _subscriptionProvider;
    HeldEffect _sleepEffect;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo {

// All that the screens of the base view add to its buildings, as one.
class BuildingCompanions final : public IBuildingBubbles, public IBuildingScreens {
public:
    BuildingCompanions(Every<IBuildingBubbles> bubbles, Every<IBuildingScreens> screens)
        : _bubbles(std::move(bubbles)), _screens(std::move(screens)) {}

    IBuildingBubble* Create(ParcelBuildingTypeEnum kind, SceneObject& place) override {
        for (IBuildingBubbles* one : _bubbles)
            if (IBuildingBubble* bubble = one->Create(kind, place)) return bubble;
        return nullptr;
    }
    void ShowCharmRank(SceneObject& place, int32_t charmRank) override {
        for (IBuildingBubbles* one : _bubbles) one->ShowCharmRank(place, charmRank);
    }
    void OnBarrackCompleted() override {
        for (IBuildingScreens* one : _screens) one->OnBarrackCompleted();
    }
    void OnScorchTowerSelected(const Ref<ParcelBuilding>& building) override {
        for (IBuildingScreens* one : _screens) one->OnScorchTowerSelected(building);
    }

private:
    const Every<IBuildingBubbles> _bubbles;
    const Every<IBuildingScreens> _screens;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/army/TrainingGroundUpgradeBubbleViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

class ArmyBubbles final : public IBuildingBubbles {
public:
    explicit ArmyBubbles(Container& services) : _services(services) {}

    IBuildingBubble* Create(ParcelBuildingTypeEnum kind, SceneObject& place) override {
        if (kind != ParcelBuildingTypeEnum::TrainingGround) return nullptr;
        return &place.Add<TrainingGroundUpgradeBubbleViewModel>(_services);
    }

private:
    Container& _services;
};

} // namespace Palvo

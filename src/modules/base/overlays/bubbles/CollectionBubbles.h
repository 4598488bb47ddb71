#pragma once

#include "core/Container.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/overlays/bubbles/ResourceCollectionBubbleViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

// The bubbles with which the player collects what the base has earned.
class CollectionBubbles final : public IBuildingBubbles {
public:
    explicit CollectionBubbles(Container& services) : _services(services) {}

    IBuildingBubble* Create(ParcelBuildingTypeEnum kind, SceneObject& place) override {
        switch (kind) {
        case ParcelBuildingTypeEnum::CenterTower:
        case ParcelBuildingTypeEnum::LumberMill:
        case ParcelBuildingTypeEnum::StoneQuarry:
            return &place.Add<ResourceCollectionBubbleViewModel>(_services);
        case ParcelBuildingTypeEnum::House:
            return &place.Add<CitizenResourceCollectionBubbleViewModel>(_services);
        default:
            return nullptr;
        }
    }

private:
    Container& _services;
};

} // namespace Palvo

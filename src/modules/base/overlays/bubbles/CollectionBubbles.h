#pragma once

#include "core/Container.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/overlays/bubbles/CharmoryResearchBubbleViewModel.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/overlays/bubbles/ResourceCollectionBubbleViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

// The bubbles that tell what waits in a building, and the charms of others.
class CollectionBubbles final : public IBuildingBubbles {
public:
    explicit CollectionBubbles(Container& services) : _services(services) {}

    IBuildingBubble* Create(ParcelBuildingTypeEnum kind, SceneObject& place) override {
        switch (kind) {
        case ParcelBuildingTypeEnum::CenterTower:
        case ParcelBuildingTypeEnum::LumberMill:
        case ParcelBuildingTypeEnum::StoneQuarry:
            return &place.Add<ResourceCollectionBubbleViewModel>(_services);
        case ParcelBuildingTypeEnum::Lab:
            return &place.Add<CharmoryResearchBubbleViewModel>(_services);
        case ParcelBuildingTypeEnum::House:
            return &place.Add<CitizenResourceCollectionBubbleViewModel>(_services);
        default:
            return nullptr;
        }
    }
    void ShowCharmRank(SceneObject& place, int32_t charmRank) override {
        auto* badge = place.Find<CharmRankViewModel>();
        if (!badge) badge = &place.Add<CharmRankViewModel>(_services);
        badge->SetCharmRank(charmRank);
    }

private:
    Container& _services;
};

} // namespace Palvo

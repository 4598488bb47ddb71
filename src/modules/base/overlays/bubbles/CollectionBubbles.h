#pragma once

#include "core/Container.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/BuildingKinds.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/overlays/bubbles/CharmoryResearchBubbleViewModel.h"

namespace Palvo {

// The bubbles that tell what waits in a building, and the charms of others.
class CollectionBubbles final : public IBuildingBubbles {
public:
    explicit CollectionBubbles(Container& services) : _services(services) {}

    IBuildingBubble* Create(ParcelBuildingTypeEnum kind, SceneObject& place) override {
        const auto add = KindOf(kind).AddBubble;
        return add ? &add(place, _services) : nullptr;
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

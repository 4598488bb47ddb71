#pragma once

#include "core/Owner.h"
#include "world/CutsceneStage.h"

#include <optional>

namespace Palvo {

class CitizenCollectionViewModel;
class Scene;
class VisualSet;
class WorldObjects;
struct OnCitizenClaimedStart;

// Shows the citizen who was claimed, before their new home.
class CollectedCitizen final : private Owner {
public:
    CollectedCitizen(Scene& scene, VisualSet& visuals, WorldObjects& objects,
                     CitizenCollectionViewModel& collection, OnCitizenClaimedStart& claimedStart);

private:
    void Show();

    Scene& _scene;
    VisualSet& _visuals;
    WorldObjects& _objects;
    std::optional<CutsceneStage> _stage;
};

} // namespace Palvo

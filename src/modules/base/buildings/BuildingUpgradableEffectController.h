#pragma once

#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "world/HeldEffect.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IBuildingBubble;
class PromiseTimerRunner;
class UpgradeAffordability;

// Plays an effect over a building that the player can upgrade right now, unless a bubble stands there.
class BuildingUpgradableEffectController final : public Component {
public:
    BuildingUpgradableEffectController(UpgradeAffordability& affordability, IVfxProvider& vfxProvider,
                                       WorldObjects& objects, PromiseTimerRunner& timers);

    // Judges this record from now on.
    void Setup(const Ref<Poco::ParcelBuilding>& building, float buildingHeight, IBuildingBubble* bubble);
    bool EffectRunning() const { return _upgradableEffect.IsPlaying(); }

protected:
    void Update() override { Show(); }

private:
    void DetermineCanAfford();
    void Show();

    UpgradeAffordability& _affordability;
    PromiseTimerRunner& _timers;
    Ref<Poco::ParcelBuilding> _building;
    IBuildingBubble* _bubble = nullptr; // if there is one
    bool _canUpgrade = false, _isShown = false;
    HeldEffect _upgradableEffect;
    Scope _judging; // the latest question counts
};

} // namespace Palvo

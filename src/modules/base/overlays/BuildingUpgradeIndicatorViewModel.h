#pragma once

#include "core/Ref.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IBaseViewer;
class UpgradeAffordability;
struct ToggleResourceBubbleSignal;

// A sign beside a building that the player can upgrade now. However the base is turned, it stays on the same
// side of the building.
class BuildingUpgradeIndicatorViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, IsFadedOut, false)
public:
    BuildingUpgradeIndicatorViewModel(WorldOverlays& overlays,
                                      ToggleResourceBubbleSignal& toggleResourceBubbleSignal,
                                      UpgradeAffordability& affordability, IBaseViewer& baseViewer);

    // Its object hangs below that of the building.
    void Setup(const Ref<Poco::ParcelBuilding>& building);
    void PlayToggleAnimation(bool fadeOut) { SetIsFadedOut(fadeOut); }
    void DetermineCanAfford();

protected:
    void Update() override;

private:
    UpgradeAffordability& _affordability;
    IBaseViewer& _baseViewer;
    Ref<Poco::ParcelBuilding> _building;
    float _previousRotation = 0;
    Scope _judging;
};

} // namespace Palvo

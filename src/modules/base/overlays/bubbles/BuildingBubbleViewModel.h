#pragma once

#include "modules/base/contracts/IBuildingCompanions.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

class PromiseTimerRunner;
struct HideResourceCollectionBubbleSignal;
struct ToggleResourceBubbleSignal;

// A bubble over a building of the player, which answers to a tap. It shows while something is due there and
// the building is not under construction.
class BuildingBubbleViewModel : public WorldOverlayViewModel, public IBuildingBubble {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, IsFadedOut, false) // while a building is selected
public:
    struct Basics {
        WorldOverlays& Overlays;
        PromiseTimerRunner& Timers;
        ToggleResourceBubbleSignal& Toggle;
        HideResourceCollectionBubbleSignal& Hide;
    };
    explicit BuildingBubbleViewModel(const Basics& basics);

    void Setup(const Ref<ParcelBuilding>& building) override;

protected:
    const Ref<ParcelBuilding>& Building() const { return _building; }
    virtual bool IsDue() const = 0;
    // Hides it if nothing is due, and waits until something is.
    void Watch();

private:
    bool IsReady() const;

    PromiseTimerRunner& _timers;
    Ref<ParcelBuilding> _building;
    Scope _waiting;
};

} // namespace Palvo

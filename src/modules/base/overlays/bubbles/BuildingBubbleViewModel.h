#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "ui/AlertIconViewModel.h"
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
    QUIET_PROPERTY(bool, IsFadedOut, false)                  // while a building is selected
    PROPERTY(Palvo::AlertIconViewModel*, AlertIconViewModel) // tutorials point with its arrow
public:
    struct Basics {
        WorldOverlays& Overlays;
        PromiseTimerRunner& Timers;
        ToggleResourceBubbleSignal& Toggle;
        HideResourceCollectionBubbleSignal& Hide;
        Factory<Palvo::AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit BuildingBubbleViewModel(const Basics& basics, std::vector<AlertTypeEnum> alertTypes = {});

    void Setup(const Ref<ParcelBuilding>& building) override;
    bool IsShown() const override { return GetIsActive() && !GetIsFadedOut(); }

protected:
    const Ref<ParcelBuilding>& Building() const { return _building; }
    virtual bool IsDue() const = 0;
    bool HasAlerts() const { return _alertIcon->GetActiveAlerts() > 0; }
    virtual void OnAlertsChanged() { Watch(); }
    // Hides it if nothing is due, and waits until something is.
    void Watch();

private:
    bool IsReady() const;

    PromiseTimerRunner& _timers;
    const Owned<Palvo::AlertIconViewModel> _alertIcon;
    Ref<ParcelBuilding> _building;
    Scope _waiting;
};

} // namespace Palvo

#pragma once

#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

// Hangs over a village while an empire holds it: whose it is.
class VillageClaimedBannerViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(int, EmpireFlag, 0)
    QUIET_PROPERTY(bool, IsActive, false)
public:
    using WorldOverlayViewModel::WorldOverlayViewModel;
};

} // namespace Palvo

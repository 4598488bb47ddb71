#pragma once

#include "protocol/enumerations/Buildings.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

// Says over a building of another player what it is.
class SelectBuildingViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    QUIET_PROPERTY(Palvo::ParcelBuildingTypeEnum, BuildingName)
    QUIET_PROPERTY(int, BuildingLevel, 0)
    QUIET_PROPERTY(bool, IsActive, false)
public:
    using WorldOverlayViewModel::WorldOverlayViewModel;
    void ShowOver(SceneObject& building, ParcelBuildingTypeEnum type, int level);
    void Hide() { SetIsActive(false); }
};

} // namespace Palvo

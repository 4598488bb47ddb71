#pragma once

#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

class VillageClaimedBannerViewModel;
class VillageMapViewModel;
class WorldOverlays;

// A village, which wears banners while an empire holds it.
class VillageMapBuilding final : public MapBuilding {
public:
    VillageMapBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services, WorldOverlays& overlays,
                       VillageMapViewModel& screen)
        : MapBuilding(entity, services), _overlays(overlays), _screen(screen) {}

protected:
    void Update() override;
    void OnReached() override;
    void OnOutOfReach() override;
    void OnMapEntityUpdated() override;

private:
    void ShowClaim();

    WorldOverlays& _overlays;
    VillageMapViewModel& _screen;
    SceneRef<VillageClaimedBannerViewModel> _banner;
    SceneRef<SceneObject> _banners; // on their poles
    bool _isClaimed = false;
};

} // namespace Palvo

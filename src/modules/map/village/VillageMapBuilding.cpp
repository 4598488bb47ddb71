#include "modules/map/village/VillageMapBuilding.h"

#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "modules/map/village/VillageClaimedBannerViewModel.h"
#include "modules/map/village/VillageMapViewModel.h"

namespace Palvo {

void VillageMapBuilding::Update() {
    const bool isClaimed = Model() && Entity()->ResetAt > PalvoTime::UtcNow() &&
                           !Entity()->EmpireOwnerName.empty(); // an empire that is no more has none
    if (isClaimed != std::exchange(_isClaimed, isClaimed)) ShowClaim();
}

void VillageMapBuilding::OnMapEntityUpdated() {
    if (_isClaimed) ShowClaim();
    _screen.Follow(Entity());
}

void VillageMapBuilding::ShowClaim() {
    if (!_banner) {
        SceneObject& place = Object().AddChild("Banner");
        place.SetLocalPosition({0, 12, 0});
        _banner = place.Add<VillageClaimedBannerViewModel>(_overlays);
        _banners = CreateSceneObject({.Recipe = "MapVillageBanners"});
    }
    _banner->SetEmpireFlag(int(Entity()->EmpireOwnerFlagId));
    _banner->SetEmpireName(QString::fromStdString(Entity()->EmpireOwnerName));
    _banner->SetIsActive(_isClaimed);
    if (_banners) _banners->SetActive(_isClaimed);
}

void VillageMapBuilding::OnReached() { _screen.Open(Entity()); }

void VillageMapBuilding::OnOutOfReach() {
    Tell("VillageOutOfRange", "Village is out of your reach. Move closer to visit it!");
}

} // namespace Palvo

#include "modules/map/village/VillageMapBuilding.h"

#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "modules/map/village/VillageClaimedBannerViewModel.h"
#include "modules/map/village/VillageMapViewModel.h"

namespace Palvo {

void VillageMapBuilding::Update() {
    if (Model()) ShowClaim(Entity()->ResetAt > PalvoTime::UtcNow());
}

void VillageMapBuilding::ShowClaim(bool isClaimed) {
    if (isClaimed && !_banner) {
        SceneObject& place = Object().AddChild("Banner");
        place.SetLocalPosition({0, 12, 0});
        _banner = place.Add<VillageClaimedBannerViewModel>(_overlays);
        _banners = CreateSceneObject({.Recipe = "MapVillageBanners"});
    }
    if (!_banner) return;
    _banner->SetEmpireFlag(int(Entity()->EmpireOwnerFlagId));
    if (_banner->GetEmpireName().toStdString() != Entity()->EmpireOwnerName)
        _banner->SetEmpireName(QString::fromStdString(Entity()->EmpireOwnerName));
    _banner->SetIsActive(isClaimed);
    if (_banners && _banners->IsActive() != isClaimed) _banners->SetActive(isClaimed);
}

void VillageMapBuilding::OnReached() { _screen.Open(Entity()); }

void VillageMapBuilding::OnOutOfReach() {
    Tell("VillageOutOfRange", "Village is out of your reach. Move closer to visit it!");
}

} // namespace Palvo

#include "modules/base/buildings/AdBoostEffect.h"

#include "api/records/inventory/ResourceBoostItem.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "modules/base/buildings/BuildingServices.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"

namespace Palvo {

AdBoostEffect::AdBoostEffect(SceneObject& building, BuildingServices& services, ResourceItemTypeEnum produced,
                             float scale)
    : _services(services), _produced(produced),
      _effect(building, services.Objects,
              "DefaultBaseBuildingController.Setup() in _vfxProvider.BuildingBoostedEffect()",
              [&services] { return services.Vfx.BuildingBoostedEffect(); }) {
    _effect.SetScale(scale);
}

void AdBoostEffect::Setup(bool isOnPlayersBase) {
    if (!isOnPlayersBase) return _effect.Stop();
    _services.Production.GetProductionInfo(_produced).Then(&_waiting,
                                                           [this](const Ref<ResourceProductionInfo>& info) {
                                                               if (info->IsBoosted())
                                                                   PlayUntil(info->AdBoostEndsAt);
                                                           });
}

void AdBoostEffect::HandleBoostVFX(const std::vector<Ref<ResourceBoostItem>>& activeAdBoosts) {
    for (const Ref<ResourceBoostItem>& boost : activeAdBoosts)
        if (boost->ResourceType == _produced) return PlayUntil(boost->BoostEndAt);
    _effect.Stop();
}

void AdBoostEffect::PlayUntil(DateTime end) {
    _waiting.Renew();
    if (end <= PalvoTime::UtcNow()) return _effect.Stop();
    _effect.Play();
    _services.Timers.Until(&_waiting, end).Then(&_waiting, [this] { _effect.Stop(); });
}

} // namespace Palvo

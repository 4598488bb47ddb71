#include "modules/base/battle/views/BattleStage.h"

#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "world/HeldEffect.h"
#include "world/ParticleEffect.h"

namespace Palvo {

BattleStage::BattleStage(const BattleViewServices& services)
    : BattleViewServices(services), Ground(*BaseViewer.Ground()), Sounds(SoundProvider, SoundService),
      Marks(Ground, Models, Visuals), Shots(*this) {}

void BattleStage::Play(const IVfxProvider::Vfx& effect, const QVector3D& place, float scale) {
    effect.Then(&_effects, [this, place, scale](const Ref<const Asset>& asset) {
        PlayOnce(Ground, Objects, *asset, scale).Object().SetLocalPosition(place);
    });
}

} // namespace Palvo

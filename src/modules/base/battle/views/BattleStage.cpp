#include "modules/base/battle/views/BattleStage.h"

#include "core/PromiseTimer.h"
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

void BattleStage::Play(const IVfxProvider::Vfx& effect, const HitPoint& point, float scale) {
    effect.Then(&_effects, [this, point, scale](const Ref<const Asset>& asset) {
        if (!point.HitTransform) return;
        PlayOnce(*point.HitTransform, Objects, *asset, scale).Object().SetLocalPosition(point.LocalPosition);
    });
}

void BattleStage::PlayLater(float seconds, SoundBank bank, const std::string& list, const QVector3D& place,
                            float pitchRange) {
    Timers.Wait(&_effects, seconds).Then(&_effects, [=, this] {
        Sounds.Play(bank, list, place, pitchRange);
    });
}

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "foundation/contracts/IVfxProvider.h"
#include "modules/base/battle/views/BattleMarks.h"
#include "modules/base/battle/views/BattleSounds.h"
#include "modules/base/battle/views/HitPoint.h"
#include "modules/base/battle/views/Projectiles.h"

#include <functional>
#include <set>

namespace Palvo::Battle {
class IBattleEntry;
}

namespace Palvo {

class BaseViewCamera;
class ClearView;
class IBaseProvider;
class IBaseViewer;
class ITextProvider;
class PromiseTimerRunner;
class WorldObjects;

// What the views of a battle need of the rest of the game.
struct BattleViewServices {
    IBaseViewer& BaseViewer;
    IBaseProvider& BaseProvider;
    IModels& Models;
    VisualSet& Visuals;
    WorldObjects& Objects;
    IVfxProvider& Vfx;
    ISoundProvider& SoundProvider;
    ISoundService& SoundService;
    ITextProvider& Texts;
    PromiseTimerRunner& Timers;
    Lazy<BaseViewCamera> Camera;
    Lazy<ClearView> Clearing;
};

// What they share. It is there as long as the base view, so that the last of them can end in peace.
struct BattleStage : BattleViewServices {
    explicit BattleStage(const BattleViewServices& services);

    SceneObject& Ground;
    BattleSounds Sounds;
    BattleMarks Marks;
    Projectiles Shots;
    Color FreezeColor;
    std::set<std::string> MissingModels; // each is reported once

    // Where a shot from a place in the world hits an entry; nowhere if nothing stands for it any more.
    std::function<HitPoint(const Battle::IBattleEntry&, const QVector3D& from)> FindHitPoint;
    std::function<bool(const Battle::IBattleEntry&)> IsStanding;
    // A dragon has breathed on it.
    std::function<void(const Battle::IBattleEntry&)> SetOnFire;

    // Plays an effect once, at a place on the ground.
    void Play(const IVfxProvider::Vfx& effect, const QVector3D& place, float scale = 1);
    // ... or at a point of something that moves.
    void Play(const IVfxProvider::Vfx& effect, const HitPoint& point, float scale = 1);
    // A sound that is on its way, whatever becomes of who makes it.
    void PlayLater(float seconds, SoundBank bank, const std::string& list, const QVector3D& place,
                   float pitchRange);

private:
    Scope _effects;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <QVector3D>

#include <vector>

namespace Palvo {

class Camera;
class IModels;
class ISoundProvider;
class ISoundService;
class IVfxProvider;
class PromiseTimerRunner;
class VisualSet;
class WorldObjects;

// A crate on a stage of its own, far from the world that the player sees. Its camera shows it while its
// object is active.
class LootCrateCutscene final : public Component {
public:
    struct Needs {
        VisualSet& Visuals;
        IModels& Models;
        WorldObjects& Objects;
        IVfxProvider& Vfx;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        PromiseTimerRunner& Timers;
    };
    LootCrateCutscene(Camera& camera, const Needs& needs) : _camera(camera), _needs(needs) {}

    // Sets the stage for a kind of crate, which falls onto it. Resolved when it stands there.
    Promise<> SetActiveChest(TileEntityTypeEnum crate);
    void PutIn(const std::vector<ItemTypeEnum>& loot);
    void TakeOut(size_t loot);
    Promise<> PlayChestOpenAnimation(); // resolved when something can come out
    void HandleDestruction();

private:
    Camera& _camera;
    const Needs _needs;
    SceneRef<SceneObject> _stage, _chest;
    std::vector<SceneRef<SceneObject>> _loot;
    TileEntityTypeEnum _crate{};
};

} // namespace Palvo

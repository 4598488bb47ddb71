#pragma once

#include "core/Promise.h"
#include "engine/scene/Component.h"
#include "modules/map/summon/SummonedBuildingType.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

class Camera;
class IModels;
class ITime;
class IVfxProvider;
class WorldObjects;

// A stage of its own, far from the town, on which what the player has summoned arrives. Its camera shows it
// while its object is active.
class SummonedBuildingCutsceneController final : public Component {
public:
    SummonedBuildingCutsceneController(Camera& camera, WorldObjects& worldObjects, IModels& models,
                                       IVfxProvider& vfxProvider, ITime& time);

    // Sets the stage and begins. Rejected without a model to show.
    Promise<> LoadCutsceneAsset(SummonedBuildingType type, uint32_t greatHallLevel,
                                OutpostTierLevelEnum rarity);
    void End();
    float SecondsLeft() const { return _clipLength - _elapsed; }

protected:
    void LateUpdate() override;

private:
    void SetStage(const std::string& model, int level, const std::string& clip);
    void PlaceCamera();

    Camera& _camera;
    WorldObjects& _worldObjects;
    IModels& _models;
    IVfxProvider& _vfxProvider;
    ITime& _time;
    SceneRef<SceneObject> _stage;
    float _elapsed = 0;
    float _clipLength = 0;
    float _landing = 0; // when what falls touches the ground
};

} // namespace Palvo

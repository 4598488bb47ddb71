#include "modules/map/summon/SummonedBuildingCutsceneController.h"

#include "core/Errors.h"
#include "core/ITime.h"
#include "engine/models/ModelRecipe.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "world/FestiveLook.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// Below the ground of the map: what stands higher fades where it hides the player.
const QVector3D stagePlace(2000, -300, 0);
constexpr char stageModel[] = "SummonStage";
constexpr float stageFieldOfView = 40;
constexpr float frontAngle = 280; // in the end the camera looks at it
constexpr float startAngle = 60;

} // namespace

SummonedBuildingCutsceneController::SummonedBuildingCutsceneController(Camera& camera,
                                                                       WorldObjects& worldObjects,
                                                                       IModels& models,
                                                                       IVfxProvider& vfxProvider, ITime& time)
    : _camera(camera), _worldObjects(worldObjects), _models(models), _vfxProvider(vfxProvider), _time(time) {
    camera.SetFieldOfView(stageFieldOfView);
    camera.SetView("MapSceneView");
}

Promise<> SummonedBuildingCutsceneController::LoadCutsceneAsset(SummonedBuildingType type,
                                                                uint32_t greatHallLevel,
                                                                OutpostTierLevelEnum rarity) {
    return _models.Load().Then(this, [this, type, greatHallLevel, rarity] {
        switch (type) {
        case SummonedBuildingType::Outpost:
            return SetStage("Outpost", std::max(1, int(rarity) / 10), "Outpostspawn");
        case SummonedBuildingType::CardDealer:
            return SetStage("CardDealer", 1, "CardDealerSpawn");
        case SummonedBuildingType::OutlawTrader:
            return SetStage("Outlaw", 1, "RaccoonSpawn");
        case SummonedBuildingType::Base:
        case SummonedBuildingType::MovedBase:
            return SetStage("Base", int(std::max(1u, greatHallLevel)), "Outpostspawn");
        }
    });
}

void SummonedBuildingCutsceneController::SetStage(const std::string& model, int level,
                                                  const std::string& clip) {
    End();
    const ModelRecipe* recipe = _models.Recipe(stageModel);
    const ModelClip* movement = recipe ? recipe->Clips.Find(clip) : nullptr;
    SceneObject* stage = movement ? _worldObjects.AddModel(Object(), stageModel) : nullptr;
    if (!stage) throw Error("There is no stage for " + clip);
    _stage = stage;
    stage->SetLocalRotation(QQuaternion::fromEulerAngles(0, frontAngle, 0));
    // The stage moves its places, and with them what stands there.
    if (!_worldObjects.AddModel(*stage->Child("Building"), model, level))
        throw Error("There is no model " + model);
    auto* animator = stage->Find<ModelAnimator>();
    animator->SetTrigger(clip);
    _elapsed = 0;
    _clipLength = movement->Seconds;
    _landing = _clipLength * animator->GetFloat("Landing", 0);

    Object().SetPosition(stagePlace);
    _camera.SetLook(FestiveLook(startAngle));
    PlaceCamera();
    Object().SetActive(true);
}

void SummonedBuildingCutsceneController::End() {
    Object().SetActive(false);
    if (_stage) _stage->DestroyNow();
}

void SummonedBuildingCutsceneController::LateUpdate() {
    const float before = std::exchange(_elapsed, _elapsed + _time.DeltaTime());
    if (before <= _landing && _elapsed > _landing)
        _vfxProvider.BuildingUpgradeComplete().Then(WhileActive(), [this](const Ref<const Asset>& effect) {
            PlayOnce(Object(), _worldObjects, *effect, 2);
        });
    PlaceCamera();
}

// It goes slowly around the stage, and comes nearer. The town lies behind it.
void SummonedBuildingCutsceneController::PlaceCamera() {
    const float share = std::min(1.f, _elapsed / std::max(0.1f, _clipLength));
    const float eased = share * (2 - share);
    const QQuaternion look = QQuaternion::fromEulerAngles(24, startAngle + 50 * eased, 0);
    SceneObject& eye = _camera.Object();
    eye.SetPosition(Object().Position() + QVector3D(0, 13, 0) + look.rotatedVector({0, 0, eased * 20 - 96}));
    eye.SetRotation(look);
}

} // namespace Palvo

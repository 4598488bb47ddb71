#include "modules/map/player/MapPetController.h"

#include "api/records/base/Pets.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/player/MapPetReadyFlourish.h"
#include "modules/map/player/MapPlayer.h"
#include "modules/map/view/GroundPatches.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float petScale = 1.4f;

// When the pet comes home, or never set if it is there.
DateTime ReturnOf(const PetStatus& status) {
    const DateTime now = PalvoTime::UtcNow();
    if (status.FetchCompletesAt > now) return status.FetchCompletesAt;
    return status.ActiveAt > now && status.ActiveAt != DateTime::MaxValue() ? status.ActiveAt : DateTime();
}

} // namespace

MapPetController::MapPetController(const Needs& needs)
    : _needs(needs), _holder(Object().AddChild("PetHolder", false)) {
    needs.Camera.KeepInSight(_holder);
    needs.TutorialService.OnTutorialFinished.Subscribe(this, [this](auto&&...) { CheckShouldBeActivated(); });
    needs.Settings.OnMapExtrasChanged.Subscribe(this, &MapPetController::CheckShouldBeActivated);
    needs.PetStatusUpdatedSignal.Subscribe(this, [this](const Promise<Ref<PetStatus>>& updated) {
        updated.Then(this, [this](const Ref<PetStatus>& status) { UpdatedPetStatus(status); });
    });
}

void MapPetController::Start() {
    _companion.Start(Object(), _needs.Player.Object().Position());
    _needs.PetService.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _needs.PetService.GetPetStatus(pet); })
        .Then(this,
              [this](const Ref<PetStatus>& status) {
                  _petStatus = status;
                  CheckShouldBeActivated();
              })
        .Catch(this, [](const std::exception&) {}); // the player has no pet yet
}

void MapPetController::UpdatedPetStatus(const Ref<PetStatus>& status) {
    const bool isOther = _petStatus && _petStatus->CurrentLevel != status->CurrentLevel;
    const DateTime now = PalvoTime::UtcNow();
    _petStatus = status;
    if (isOther || status->ActiveAt > now || status->FetchCompletesAt > now) RemovePetModel();
    CheckShouldBeActivated();
}

void MapPetController::CheckShouldBeActivated() {
    if (!_petStatus) return;
    _away.Renew();
    if (const DateTime comesBack = ReturnOf(*_petStatus); comesBack != DateTime()) {
        _needs.Timers.Until(&_away, comesBack).Then(&_away, [this] { CheckShouldBeActivated(); });
        return;
    }
    _holder.SetActive(!_needs.TutorialService.IsInTutorial());
    if (!_holder.IsActive()) return;
    if (std::exchange(_isModelLoaded, true)) return UpdateFlourish();
    _needs.Models.Load()
        .Then(&_loading, [this] { AddPetModel(); })
        .Catch(&_loading, [](const std::exception_ptr& error) {
            Log::Exception(error, "MapPetController.CheckShouldBeActivated failed!");
        });
}

void MapPetController::AddPetModel() {
    const int level = std::max(1, int(_petStatus->CurrentLevel));
    SceneObject* model = _needs.WorldObjects.AddModel(_holder, ToString(_petStatus->PetType), level);
    if (!model) throw Error("There is no pet " + ToString(_petStatus->PetType));
    model->SetLocalScale({petScale, petScale, petScale});
    model->SetLayerOfAll(SceneLayer::AboveGround);
    model->AddChild("Patches").Add<GroundPatches>(2.4f, 0.f, _needs.Look, _needs.Visuals);
    _model = model;
    UpdateFlourish();
}

void MapPetController::UpdateFlourish() {
    SceneObject& flourish = _needs.MapPetReadyFlourish.Object();
    const bool isReady = _model && _petStatus->IsFetchRewardPending;
    flourish.SetParent(isReady ? _model.Get() : &Object());
    flourish.SetLocalPosition({-1, 4, 0});
    flourish.SetActive(isReady);
}

void MapPetController::RemovePetModel() {
    _loading.Renew();
    _isModelLoaded = false;
    _holder.SetActive(false); // nothing gives way to a pet that is away
    SceneObject& flourish = _needs.MapPetReadyFlourish.Object();
    flourish.SetParent(&Object());
    flourish.SetActive(false);
    if (_model) _model->DestroyNow();
}

void MapPetController::LateUpdate() {
    _companion.Follow(Object(), _needs.Player.Object().Position(), _needs.Camera.Object().Position(),
                      _needs.Footprints, _needs.Time.DeltaTime());
    if (!_model) return;
    MapCompanion::GiveWay(*_model, *_needs.Camera.Sight());
    if (auto* animator = _model->Find<ModelAnimator>())
        animator->SetBool("IsWalking", _companion.IsWalking());
}

void MapPetController::OnClicked() {
    if (_needs.MappingStateSignal.CurrentState() != MappingState::Default || !_petStatus) return;
    _needs.MappingStateSignal.Fire(_petStatus->IsFetchRewardPending ? MappingState::PetFetchReward
                                                                    : MappingState::PetGoFetch);
}

} // namespace Palvo

#include "modules/map/visitor/RiRazeController.h"

#include "api/records/events/Events.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/player/MapPlayer.h"
#include "modules/map/view/GroundPatches.h"
#include "modules/map/visitor/VisitRiRaze.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/events/IEventsProvider.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float visitorScale = 0.4f; // as the avatar

} // namespace

RiRazeController::RiRazeController(const Needs& needs)
    : _needs(needs), _holder(Object().AddChild("RiRazeHolder", false)) {
    needs.Camera.KeepInSight(_holder);
    const auto setLevel = [this](uint32_t level) { _greatHallLevel = level; };
    needs.GreatHall.GetGreatHallLevel().Then(this, setLevel);
    needs.GreatHall.OnGreatHallLevelChanged.Subscribe(this, setLevel);
    needs.Events.OnSeasonalEventUpdated.Subscribe(this, [this] { SetRiRazeEvent(); }); // with each new list
    needs.Tutorial.OnTutorialFinished.Subscribe(this, [this](auto&&...) { CheckShouldBeActivated(); });
    needs.Settings.OnMapExtrasChanged.Subscribe(this, [this] { CheckShouldBeActivated(); });
}

void RiRazeController::Start() {
    _companion.Start(Object(), _needs.Player.Object().Position());
    SetRiRazeEvent();
}

void RiRazeController::SetRiRazeEvent() {
    _needs.Events.GetEvents()
        .Then(this,
              [this](const std::vector<Ref<EventItem>>& events) {
                  const auto own =
                      std::ranges::find(events, EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER,
                                        [](const Ref<EventItem>& event) { return event->EventType; });
                  _event = own == events.end() ? nullptr : *own;
                  CheckShouldBeActivated();
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "RiRazeController.SetRiRazeEvent failed");
        });
}

bool RiRazeController::ShouldBeActive() const {
    return _event && !_event->IsEventOver() && _needs.Settings.MapExtrasEnabled() &&
           !_needs.Tutorial.IsInTutorial();
}

void RiRazeController::CheckShouldBeActivated() {
    _holder.SetActive(ShouldBeActive());
    if (!_holder.IsActive() || std::exchange(_isModelLoaded, true)) return;
    _needs.Models.Load()
        .Then(this,
              [this] {
                  _model = _needs.Objects.AddModel(_holder, "RiRaze");
                  if (!_model) throw Error("There is no model RiRaze");
                  _model->SetLocalScale({visitorScale, visitorScale, visitorScale});
                  _model->SetLayerOfAll(SceneLayer::AboveGround);
                  _model->AddChild("Patches").Add<GroundPatches>(5.f, 0.f, _needs.Look, _needs.Visuals);
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "RiRazeController.CheckShouldBeActivated failed!");
        });
}

void RiRazeController::LateUpdate() {
    _companion.Follow(Object(), _needs.Player.Object().Position(), _needs.Camera.Object().Position(),
                      _needs.Footprints, _needs.Time.DeltaTime());
    if (_holder.IsActive() && _event && _event->IsEventOver()) _holder.SetActive(false);
    if (!_model) return;
    MapCompanion::GiveWay(*_model, *_needs.Camera.Sight());
    if (auto* animator = _model->Find<ModelAnimator>())
        animator->SetBool("IsWalking", _companion.IsWalking());
}

void RiRazeController::OnClicked() {
    if (!_event || _needs.State.CurrentState() != MappingState::Default) return;
    VisitRiRaze(_greatHallLevel, _needs.State, _needs.Notices, 2.5f);
}

} // namespace Palvo

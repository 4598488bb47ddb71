#include "app/Pace.h"

#include "app/Client.h"
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/loot_crate/LootCrateViewModel.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>
#include <iterator>

namespace Palvo {
namespace {

constexpr int usual = 60, resting = 30; // frames a second
constexpr double untilRest = 3;         // seconds: what a tap has set going is over by then
constexpr double betweenTidying = 60;

// Scenes of the base, in which something happens by itself.
bool IsScene(BaseViewState state) {
    constexpr BaseViewState scenes[] = {BaseViewState::Init,
                                        BaseViewState::Battle,
                                        BaseViewState::EmpireEventBattle,
                                        BaseViewState::BattleReplay,
                                        BaseViewState::Victory,
                                        BaseViewState::Matchmaking,
                                        BaseViewState::MatchmakingInterstitial,
                                        BaseViewState::LevelUp,
                                        BaseViewState::CitizenCollection,
                                        BaseViewState::ShowPetEvolveCutscene};
    return std::ranges::find(scenes, state) != std::end(scenes);
}

} // namespace

Pace::Pace(Client& client, Frames& frames, GameWindow& window, const VisualSet& visuals)
    : _client(client), _frames(frames), _window(window), _visuals(visuals) {
    frames.Tick(
        this, [this] { Update(); }, Frames::Late + 101);
}

void Pace::Update() {
    if (!_visuals.MainCamera()) return; // the game is not there yet
    const double now = _frames.UnscaledTime();
    if (HasCameraMoved() || _window.IsTouched() || !IsCalm()) _lastMotion = now;
    const bool isResting = now - _lastMotion >= untilRest;
    _window.SetFramesPerSecond(isResting ? resting : usual);
    // Nobody notices a late frame then.
    if ((isResting || IsLoading()) && now - _lastTidied >= betweenTidying) {
        _window.GiveBackMemory();
        _lastTidied = now;
    }
}

// On the map, in the city, at the dealer's and in a base nothing happens by itself, unlike in battles, in
// scenes and on the way there.
bool Pace::IsCalm() const {
    const Container& services = _client.Services();
    const GameState module = services.Resolve<GameStateSignal>().CurrentState();
    const bool isCalmPlace = module == GameState::BaseView
                                 ? !IsScene(services.Resolve<BaseViewStateSignal>().CurrentState()) &&
                                       !services.Resolve<ITutorialService>().IsInTutorial()
                                 : module != GameState::Init && module != GameState::AuthenticationView;
    return isCalmPlace && !services.Resolve<LootCrateViewModel>().GetIsOnStage() && !IsLoading();
}

bool Pace::IsLoading() const { return _client.Services().Resolve<ILoadingScreenService>().IsActive(); }

bool Pace::HasCameraMoved() {
    const SceneObject& camera = _visuals.MainCamera()->Object();
    const QVector3D position = camera.Position();
    const QQuaternion rotation = camera.Rotation();
    const bool hasMoved = position != _cameraPosition || rotation != _cameraRotation;
    _cameraPosition = position;
    _cameraRotation = rotation;
    return hasMoved;
}

} // namespace Palvo

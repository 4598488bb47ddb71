#include "modules/map/tutorial/MapTutorial.h"

#include "core/PromiseTimer.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/claim/ILandClaimer.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "modules/map/hud/HandGestureViewModel.h"
#include "modules/map/hud/MapArrowPointerViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/MapHud.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/notices/MapNotices.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "modules/map/tutorial/TutorialTowerEntityProvider.h"
#include "screens/TutorialLights.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/session/BackButton.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/MainCanvases.h"

#include <algorithm>

namespace Palvo {
namespace {

using Step = MappingState;
using Thing = TileEntityTypeEnum;

constexpr float besidePlayer = 5; // units of the map
constexpr float distanceToFindBase = 35;
constexpr double farAway = 100; // metres

bool IsTutorialCrate(Thing type) {
    return type == Thing::CommonLootCrate || type == Thing::RareLootCrate || type == Thing::EpicLootCrate;
}

bool IsInPicture(const Camera& camera, const QVector3D& place) {
    const Vector2 point = camera.WorldToScreenPoint(place);
    return camera.HalfHeightAt(place) > 0 && point.X > 0 && point.Y > 0 &&
           point.X < float(camera.PixelSize().width()) && point.Y < float(camera.PixelSize().height());
}

} // namespace

MapTutorial::MapTutorial(const Needs& needs)
    : TutorialSteps(needs.Signal, needs.Timers, needs.Dialogs), _needs(needs) {
    _needs.Tutorial.OnTutorialFinished.Subscribe(this, [this] { _needs.Scripted.RemoveAll(); });
}

void MapTutorial::AddSteps() {
    const auto speak = [this] { ShowNextCharacterText(); };
    Invite(Step::TutorialLootCrateDiscover, Step::LootCrate);
    Invite(Step::TutorialMatchmakingButtonAlert, Step::Nearby);
    Invite(Step::TutorialEndTutorial, Step::Default);
    for (const Step next : {Step::ShowBaseViewCutscene, Step::Default}) Invite(Step::TutorialLandClaim, next);

    AddMoment(Step::TutorialNearbyButtonUIAppears, [this] { _needs.Main.AddView(_needs.Hud.Nearby); });
    AddMoment(Step::TutorialBaseButtonUIAppears, [this] {
        _needs.Main.AddView(_needs.Hud.Base);
        _needs.Lights.Light(_needs.Hud.Base.BaseViewButtonAlertIcon());
    });
    AddMoment(Step::TutorialUserProfileButtonUIAppears, [this] { _needs.Main.AddView(_needs.Hud.Profile); });
    AddMoment(Step::TutorialResourceBarsAppear, [this] { _needs.Main.AddView(_needs.Hud.Resources); });
    for (const Step past : {Step::TutorialLandClaimUIAppears_DEPRECATED, // land is claimed without a button
                            Step::TutorialLandClaimUIAppearsClickedLandClaimButton})
        AddMoment(past, [] {});
    AddMoment(Step::TutorialShowArrowOnPlayerAvatar, [this] {
        _needs.Main.SetActiveViews({&_needs.Hud.Profile});
        _needs.Hud.Profile.SetIsPointedAt(true);
        ShowNextCharacterText();
    });
    AddMoment(
        Step::TutorialRemoveArrowOnPlayerAvatar, [this] { _needs.Hud.Profile.SetIsPointedAt(false); },
        Step::TutorialDynamic);
    AddMoment(Step::TutorialShowArrowOnAvatar, [this] {
        _needs.Main.SetActiveViews({&_needs.Hud.Objectives});
        AlertIconViewModel& goals = *_needs.Hud.Objectives.GetObjectiveButtonAlertIcon();
        goals.SetParentOverride(true);
        goals.SetShowArrow(true); // until the player has looked at them, after the tutorial as well
    });
    AddMoment(Step::TutorialGoForthDialogPost, [this] { PutCrateNearPlayer(); });
    AddMoment(Step::CardDealerCallingCardIntoInventory, [] {});
    AddStep(Step::CardDealerCallingCardReceived, [this] {
        _needs.Main.SetActiveViews({&_needs.Hud.Inventory, &_needs.CallingCard});
    });

    // The player is to leave the map, for their base or for a battle.
    AddStep(
        Step::TutorialStandby, [] {}, speak);
    AddStep(
        Step::TutorialMatchmakingButtonAlert,
        [this] {
            _needs.Main.AddView(_needs.Hud.Nearby);
            _needs.Lights.Light(_needs.Hud.Nearby.BattleButtonAlertIcon());
        },
        [this] { _needs.Lights.PutOut(_needs.Hud.Nearby.BattleButtonAlertIcon()); });
    AddMoment(Step::TutorialMatchmakingStandby, speak);

    // The crate lies before the player, the others behind the camera: the player has to turn the map.
    AddDiscovery(Step::TutorialLootCrateDiscover, Thing::RareLootCrate, 180, 0.25f);
    AddDiscovery(Step::TutorialCardDealerDiscover, Thing::CardDealer, 0, 1);
    AddDiscovery(Step::TutorialBarbarianBaseDiscover, Thing::Base, 0, 1);
    for (const auto& [state, type] : {std::pair(Step::TutorialLootCrateDissapear, Thing::RareLootCrate),
                                      {Step::TutorialCardDealerDissapear, Thing::CardDealer},
                                      {Step::TutorialBarbarianBaseDissapear, Thing::Base}})
        AddMoment(
            state, [this, type = type] { _needs.Scripted.Remove(type); }, Step::TutorialDynamic);
    AddStep(
        Step::TutorialWaitForBarbarianClick,
        [this] { // their base leads on
            if (!_needs.Scripted.Find(Thing::Base)) RestAfterFrame(Step::TutorialDynamic);
        },
        speak);

    // The base arrives in a scene before this step is over.
    AddBeginning(
        Step::TutorialLandClaim, [this] { ClaimLand(); }, [this] { _needs.LandClaimer.CloseParcelMap(); });
    AddStep(Step::TutorialCreateBasePostCutscene,
            [this] { _signal.Fire(_needs.Tutorial.IsInTutorial() ? Step::TutorialDynamic : Step::Default); });
    AddStep(Step::TutorialEndTutorial, [this] {
        _needs.Reminders.CancelLocalPushNotification(
            LocalPushNotificationType::PlayerHasNotCompletedTutorialPushNotification);
        _needs.Scripted.RemoveAll();
        _signal.Fire(Step::Default);
    });
}

void MapTutorial::AddDiscovery(MappingState state, Thing type, int32_t rotation, float towardsCamera) {
    AddStep(
        state,
        [this, type, rotation, towardsCamera] {
            if (type == Thing::Base) _needs.Camera.Distance = distanceToFindBase;
            const SceneObject& eye = _needs.Camera.Object();
            _seenBefore = eye.Position() + eye.Forward() * 1000;
            Discover(type, rotation, towardsCamera);
        },
        [this, type] {
            _needs.Hand.SetSwipeExitTrigger(true);
            SceneObject* found = _needs.Scripted.Find(type);
            if (found && !IsTutorialCrate(type)) { // the next page might cover it
                _needs.Camera.SetViewTargetProperties(type, false);
                _needs.Camera.SetViewTarget(*found);
                // Who comes back does not stand behind their own castle.
                _needs.Camera.Distance = MapCamera::StartDistance;
                _needs.Camera.GlideToFace(_seenBefore);
            }
            if (type != Thing::Base) _needs.Arrow.SetIsActive(false); // that one is still to be tapped
            _needs.Location.SetShouldMove(true);
            ShowNextCharacterText();
        });
}

QVector3D MapTutorial::PlaceTowardsCamera(float share) {
    _needs.Camera.SnapToOrbitPosition();
    const QVector3D player =
        _needs.Location.ConvertCoordinateToVector(_needs.Location.PlayerCoordinates(), 0);
    return player + (_needs.Camera.Object().Position() - player) * share;
}

void MapTutorial::Discover(Thing type, int32_t rotation, float towardsCamera) {
    const auto giveUp = [this](const std::exception&) { RestAfterFrame(Step::TutorialDynamic); };
    _needs.Main.SetActiveViews({&_needs.Hand});
    _needs.Location.SetShouldMove(!IsTutorialCrate(type)); // it stays within reach
    _needs.Location.GetTilePlayerIsOn()
        .Then(&_step,
              [this, type, rotation, towardsCamera](IMapTile* tile) {
                  const Vector2 coordinate = tile->TileCoordinate();
                  return tile->SetupAvailableParcels()
                      .Catch(&_step, [](const std::exception&) {})
                      .Then(&_step, [this, type, rotation, towardsCamera, coordinate] {
                          IMapTile* here = _needs.Map.TryGetTile(coordinate);
                          if (!here) throw Error("The player has left the tile");
                          // The phone may have learned only now where the player is. Only a base needs
                          // free land, which may be far away.
                          const QVector3D place = PlaceTowardsCamera(towardsCamera);
                          const Grid::Node& node = here->TileGrid().FindNodeFromPosition(
                              {place.x(), place.y(), place.z()}, type != Thing::Base);
                          SceneObject* thing =
                              _needs.Scripted.CreateBuilding(type, rotation, *here, node.Cell);
                          if (!thing) throw Error("There is none");
                          _needs.Arrow.SetTarget(*thing);
                          _needs.Arrow.SetIsActive(type != Thing::CardDealer);
                          WaitUntilFound(*thing, IsTutorialCrate(type),
                                         [=, this] { Discover(type, rotation, towardsCamera); });
                      });
              })
        .Catch(&_step, giveUp);
}

void MapTutorial::WaitUntilFound(SceneObject& thing, bool isCollected,
                                 const std::function<void()>& beginAnew) {
    if (!isCollected) _needs.Hand.SetSwipeEnterTrigger(true);
    // The phone's first fix may be far off, and players walk while they look around.
    const auto isLeftBehind = [this, isCollected, start = _needs.Location.PlayerCoordinates()] {
        return !isCollected && _needs.Location.LatLongToDistanceInMeters(
                                   start, _needs.Location.PlayerCoordinates()) > farAway;
    };
    _timers
        .Until(&_step,
               [this, isCollected, isLeftBehind, found = SceneRef<SceneObject>(thing)] {
                   return !found || isLeftBehind() ||
                          (!isCollected && IsInPicture(_needs.Camera.MainCamera(), found->Position()));
               })
        .Then(&_step, [this, isLeftBehind, beginAnew] {
            isLeftBehind() ? beginAnew() : _signal.Fire(Step::TutorialDynamic);
        });
}

// The land claim

void MapTutorial::ClaimLand() {
    const auto known = _needs.Bases.HasBase().Catch(&_step, [](const std::exception&) { return false; });
    known.Then(&_step, [this](bool hasBase) {
        if (hasBase) return _signal.Fire(Step::TutorialCreateBasePostCutscene);
        _needs.LandClaim.OnOpened();
        _needs.Main.SetActiveViews({&_needs.Hud.ExitQuestion, &_needs.LandClaim, &_needs.Hud.Resources});
        _needs.LandClaimer.OpenParcelMap(false).Then(
            &_step, [this] { _needs.LandClaim.OnLandClaimParcelMapOpened(); });
    });
}

bool MapTutorial::LetsGo(MappingState from, MappingState to) {
    if (from != Step::TutorialLandClaim || to == Step::ShowBaseViewCutscene ||
        to == Step::TutorialCreateBasePostCutscene)
        return true;
    _signal.SetCurrentState(from);
    if (to == Step::Default) ClaimLand(); // cancelled, or refused
    return false;
}

MapBuilding* MapTutorial::FindCrate() const {
    const Promise<std::vector<MapBuilding*>> things = _needs.Entities.GetAllCreatedBuildings();
    if (!things.IsResolved()) return nullptr;
    const auto crate = std::ranges::find_if(
        things.Value(), [](const MapBuilding* one) { return IsTutorialCrate(one->Entity()->BuildingType); });
    return crate == things.Value().end() ? nullptr : *crate;
}

// The reward for all that: one of the crates on the map moves to the player, as soon as there are some.
void MapTutorial::PutCrateNearPlayer() {
    _timers.Until(this, [this] { return FindCrate() != nullptr; })
        .Then(this, [this] { return _needs.Location.GetTilePlayerIsOn(); })
        .Then(this, [this](IMapTile* tile) {
            MapBuilding* crate = FindCrate();
            if (!crate) return;
            crate->Object().SetPosition(FreePlaceNearPlayer(*tile));
            crate->Object().SetActive(true);            // it may have been too far away to be shown
            _needs.Camera.KeepInSight(crate->Object()); // no house makes room for it there
        });
}

QVector3D MapTutorial::FreePlaceNearPlayer(IMapTile& tile) const {
    const QVector3D player =
        _needs.Location.ConvertCoordinateToVector(_needs.Location.PlayerCoordinates(), 0);
    Grid::TileGrid& grid = tile.TileGrid();
    const GridPosition beside =
        grid.FindNodeFromPosition({player.x() + besidePlayer, 0, player.z()}, true).GridSpot;
    std::vector<GridPosition> taken;
    for (const uint32_t parcel : _needs.Entities.TakenParcels(tile))
        if (const Grid::Node* node = grid.GetNodeFromCellId(int32_t(parcel))) taken.push_back(node->GridSpot);
    const auto detour = [&](const Grid::Node& node) {
        const auto touches = [&](GridPosition thing) { return thing.Distance(node.GridSpot) < 2; };
        return std::pair(std::ranges::any_of(taken, touches), beside.Distance(node.GridSpot));
    };
    const Vector2 place = std::ranges::min_element(grid.Nodes(), std::less(), detour)->Position;
    return {place.X, 0, place.Y};
}

} // namespace Palvo

#pragma once

#include "modules/map/MappingState.h"
#include "screens/TutorialSteps.h"

#include <QVector3D>

#include <functional>

namespace Palvo::inline Communication::inline Protobuf {
enum class TileEntityTypeEnum : int32_t;
}

namespace Palvo {

class CallingCardReceivedViewModel;
class HandGestureViewModel;
class ILandClaimer;
class ILocationService;
class IMapTile;
class IMapper;
class IPlayerBaseInfoProvider;
class IPushNotificationService;
class ITileEntityProvider;
class ITutorialService;
class LandClaimViewModel;
class MainUIViewModel;
class MapArrowPointerViewModel;
class MapBuilding;
class MapCamera;
class SceneObject;
struct MapHud;
class TutorialLights;
class TutorialTowerEntityProvider;

// The steps that a tutorial takes on the map. All end, also when what they show cannot be had or the player
// leaves the map.
class MapTutorial final : public TutorialSteps<MappingState> {
public:
    struct Needs {
        MappingStateSignal& Signal;
        MainUIViewModel& Main;
        MapHud& Hud;
        TutorialLights& Lights;
        ITutorialService& Tutorial;
        IDialogService& Dialogs;
        IPushNotificationService& Reminders;
        PromiseTimerRunner& Timers;
        ILocationService& Location;
        IMapper& Map;
        MapCamera& Camera;
        IPlayerBaseInfoProvider& Bases;
        ITileEntityProvider& Entities;
        TutorialTowerEntityProvider& Scripted;
        HandGestureViewModel& Hand;
        MapArrowPointerViewModel& Arrow;
        CallingCardReceivedViewModel& CallingCard;
        ILandClaimer& LandClaimer;
        LandClaimViewModel& LandClaim;
    };
    explicit MapTutorial(const Needs& needs);

    // The first land has to be claimed.
    bool LetsGo(MappingState from, MappingState to) override;

private:
    void AddSteps() override;
    void AddDiscovery(MappingState state, TileEntityTypeEnum type, int32_t rotation, float towardsCamera);
    void ClaimLand();
    MapBuilding* FindCrate() const; // or none
    void PutCrateNearPlayer();
    QVector3D FreePlaceNearPlayer(IMapTile& tile) const; // where a crate touches nothing
    // Puts something near the player, and waits until they have found it.
    void Discover(TileEntityTypeEnum type, int32_t rotation, float towardsCamera);
    QVector3D PlaceTowardsCamera(float share); // of the way from the player to the camera
    void WaitUntilFound(SceneObject& thing, bool isCollected, const std::function<void()>& beginAnew);

    const Needs _needs;
    QVector3D _seenBefore; // where the camera looked before there was something to discover
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "modules/map/IMapScreen.h"
#include "screens/ScreenMachine.h"

#include <QVector3D>

#include <functional>

namespace Palvo::Communication::Protobuf {
enum class TileEntityTypeEnum : int32_t;
}

namespace Palvo {

class CallingCardReceivedViewModel;
class HandGestureViewModel;
class IDialogService;
class ILandClaimer;
class ILocationService;
class IMapTile;
class IMapper;
class IPlayerBaseInfoProvider;
class IPushNotificationService;
class ITileEntityProvider;
class ITutorialService;
class LandClaimViewModel;
class MapCamera;
struct MapHud;
class PromiseTimerRunner;
class TutorialTowerEntityProvider;

// The steps that a tutorial takes on the map. A stage asks for each by its state, and waits until it is over.
// A step rests in TutorialDynamic, in which nothing surrounds the map, or in TutorialBlank, which keeps what
// it has shown. All end, also when what they show cannot be had or the player leaves the map.
class MapTutorial final : private Owner {
public:
    struct Needs {
        MappingStateSignal& Signal;
        MainUIViewModel& Main;
        MapHud& Hud;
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
        CallingCardReceivedViewModel& CallingCard;
        ILandClaimer& LandClaimer;
        LandClaimViewModel& LandClaim;
    };
    explicit MapTutorial(const Needs& needs);

    using Machine = ScreenMachine<MappingState, IMapScreen>;
    // Adds the states to the map's. The function is called whenever a step is over.
    void AddTo(Machine& machine, std::function<void()> finish);
    // Whether the player may go there from a step: the first land has to be claimed.
    bool LetsGo(MappingState from, MappingState to);

private:
    void ClaimLand();
    void PutCrateNearPlayer();
    void RestAfterFrame(MappingState rest);
    // Puts something near the player, and waits until they have found it.
    void Discover(Communication::Protobuf::TileEntityTypeEnum type, int32_t rotation, const QVector3D& place);
    void WaitUntilFound(SceneObject& thing, bool isCollected);

    const Needs _needs;
    Scope _step;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Signal.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelBuildingTypeEnum : int32_t;
enum class SpeedupTargetTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class BuildMenuViewModel;
class IArmyProvider;
class IBaseProvider;
class IConstructionService;
class IPlayerInventory;
class ISpeedUpService;

// Whether the player can do what a tutorial asks of them in their base. What takes no longer than a minute is
// worth waiting for.
class TutorialTasks final : private Owner {
public:
    using Type = ParcelBuildingTypeEnum;
    struct Needs {
        BuildMenuViewModel& BuildMenu;
        IBaseProvider& Bases;
        IPlayerInventory& Inventory;
        IArmyProvider& Army;
        Lazy<IConstructionService> Builders;
        Lazy<ISpeedUpService> SpeedUps;
    };
    explicit TutorialTasks(const Needs& needs);

    Event<> OnChanged;                      // the answers may be others
    Promise<bool> CanBuildFirst(Type type); // of its kind
    Promise<bool> CanUpgradeGreatHall();    // to the level that no newcomer has
    Promise<bool> CanWaitFor(Type type);    // one that is done
    Promise<bool> CanFinish(Type type);     // what is being built or upgraded, with a speed-up
    Promise<bool> CanFinishTraining(DateTime end);

private:
    bool IsBuilderFreeFor(Type type) const;
    bool IsSoonDone(Type type) const; // one of them
    Promise<bool> CanSpeedUp(SpeedupTargetTypeEnum target, DateTime end);

    const Needs _needs;
};

} // namespace Palvo

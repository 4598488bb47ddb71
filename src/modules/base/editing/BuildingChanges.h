#pragma once

#include "core/GridPosition.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "engine/scene/SceneRef.h"
#include "modules/base/contracts/IBaseBuildingController.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IBaseProvider;
class IBaseViewer;
class IBuildingTypeProvider;
class ISoundProvider;
class ISoundService;
class PromiseTimerRunner;
struct UpdateBuildMenuEntrySignal;

// Tells the server what the player has moved and built, which shows on the base already, and takes back what
// it refuses.
class BuildingChanges final : private Owner {
public:
    struct Needs {
        IBaseViewer& BaseViewer;
        IBaseProvider& BaseProvider;
        IBuildingTypeProvider& BuildingTypes;
        BaseViewStateSignal& StateSignal;
        UpdateBuildMenuEntrySignal& UpdateMenuEntry;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        ErrorNotices& Notices;
        PromiseTimerRunner& Timers;
    };
    explicit BuildingChanges(const Needs& needs);

    // One building, or the walls of a row in its order. What now stands where an earlier change waits for its
    // answer is sent after that.
    void Commit(const std::vector<IBaseBuildingController*>& moved);
    // Where the server has a building, or will have it.
    GridPosition PlaceOf(IBaseBuildingController& building);

    // Builds what was a preview so far. A refused building goes.
    Promise<> Build(IBaseBuildingController& preview);
    // Gives a preview up.
    void Discard(IBaseBuildingController& preview);

private:
    struct Move {
        SceneRef<IBaseBuildingController> Building;
        GridPosition From, To;
        int32_t Rotation;
        Ref<ParcelBuilding> Moved; // its record then

        Ref<ParcelBuilding> Record() const; // none once the building has gone
        bool IsCurrent() const;             // nobody has changed the building since
    };

    bool IsPending(GridPosition cell) const;
    void EndPending(GridPosition cell);
    void Send(const std::vector<Move>& moves);
    void SendFromAfar(const std::vector<Move>& moves);
    void TakeBack(const Move& move);

    Needs _needs;
    std::vector<Move> _pending; // the server has not answered them yet
};

} // namespace Palvo

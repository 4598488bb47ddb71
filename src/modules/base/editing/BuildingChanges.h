#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <vector>

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IBaseBuildingController;
class IBaseProvider;
class IBaseViewer;
class IBuildingTypeProvider;
class ISoundProvider;
class ISoundService;
struct UpdateBuildMenuEntrySignal;

// Hands on what the player has moved and built, which shows on the base already, and tells them what is
// refused.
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
    };
    explicit BuildingChanges(const Needs& needs) : _needs(needs) {}

    // One building, or the walls of a row in its order.
    void Commit(const std::vector<IBaseBuildingController*>& moved);
    // Builds what was a preview so far. A refused building goes.
    Promise<> Build(IBaseBuildingController& preview);
    // Gives a preview up.
    void Discard(IBaseBuildingController& preview);

private:
    Needs _needs;
};

} // namespace Palvo

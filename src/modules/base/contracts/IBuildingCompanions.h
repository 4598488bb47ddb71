#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelBuildingTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

// What other screens of the base view add to its buildings.
namespace Palvo {

class SceneObject;

// The arrows that move the selected building, and the buttons that confirm a new one. There is one of each;
// they hang on the building that shows them, and leave it before it goes.
class IEditHandles {
public:
    virtual ~IEditHandles() = default;
    virtual void ShowArrows(SceneObject& building, float scale) = 0;
    virtual void ShowConfirmButtons(SceneObject& building) = 0;
    virtual void Hide() = 0;
};

// A bubble over a building of the player: something to collect, or research that is done. It is a component
// of the object on which it hangs.
class IBuildingBubble {
public:
    virtual ~IBuildingBubble() = default;
    virtual void Setup(const Ref<ParcelBuilding>& building) = 0; // whenever the building changes
    virtual bool IsShown() const = 0;
};

// Several classes may serve this contract, each for its own kinds of buildings.
class IBuildingBubbles {
public:
    virtual ~IBuildingBubbles() = default;
    // The bubble that suits the kind; none if it has none.
    virtual IBuildingBubble* Create(ParcelBuildingTypeEnum /*kind*/, SceneObject& /*place*/) {
        return nullptr;
    }
    // How many charms a foreign base has given the building; 0 hides it.
    virtual void ShowCharmRank(SceneObject& /*place*/, int32_t /*charmRank*/) {}
};

// Screens that belong to one kind of building. All that are bound hear of everything.
class IBuildingScreens {
public:
    virtual ~IBuildingScreens() = default;
    virtual void OnBarrackCompleted() {} // there are barracks to open
    virtual void OnScorchTowerSelected(const Ref<ParcelBuilding>& /*building*/) {}
};

// What an attacker can still take from the base on show.
class IEnemyResources {
public:
    virtual ~IEnemyResources() = default;
    Event<> OnAvailableResourcesChanged;
    virtual std::vector<Resource> AvailableResources() = 0; // empty until the base has been scouted
};

} // namespace Palvo

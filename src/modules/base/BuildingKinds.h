#pragma once

#include "core/Ref.h"
#include "modules/base/contracts/BaseViewState.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class Container;
class IBaseBuildingController;
class IBuildingBubble;
class SceneObject;

// What is special about a kind of building, beside what the server says of it.
struct BuildingKind {
    ParcelBuildingTypeEnum Type{};
    IBaseBuildingController& (*AddController)(SceneObject&, const Container&,
                                              const Ref<Poco::ParcelBuilding>&);
    IBuildingBubble& (*AddBubble)(SceneObject&, Container&) = nullptr; // what hangs over it
    // The first button of the edit panel: what it says, and the screen that it opens. "" says to open it.
    const char* Function = nullptr;
    BaseViewState Screen = BaseViewState::None;
    const char* SecondFunction = "";
    bool Shoots = false;
    bool TellsOfUpgrades = true; // an effect shows that the player can pay for the next level
};

const BuildingKind& KindOf(ParcelBuildingTypeEnum type);

} // namespace Palvo

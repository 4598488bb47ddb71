#pragma once

#include "core/GridPosition.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "modules/base/contracts/BaseViewState.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuildingTypeEntry;
}

namespace Palvo {

class IBaseBuildingController;

// The buttons below a selected building.
struct EditBuildingButtons {
    bool Upgrade = false;
    bool Info = false;
    bool Fun = false; // what this kind of building is for
    bool SecondaryFun = false;
    bool Rotate = false;
    bool RuneComplete = false;
    bool Activate = false;
    bool AdBoost = false;
    bool IsLoading = false;

    bool operator==(const EditBuildingButtons&) const = default;
};

// Selects buildings, moves and turns them, and places new ones.
class IEditingBase {
public:
    virtual ~IEditingBase() = default;

    // Selects the building on a cell. With custom buttons the caller sets them afterwards.
    virtual void EditBuilding(GridPosition buildingPosition, bool isCustomSetButtons = false) = 0;
    virtual void EditPreviousBuilding() = 0;
    virtual void EndEditing() = 0; // keeps what is valid, and puts back what is not
    virtual void RotateBuilding() = 0;
    virtual IBaseBuildingController* GetEditingBuilding() = 0; // or none
    virtual bool IsEditingBuilding() = 0;
    // A new building, or one that could not stay where it is: whoever is led away loses it, or its place.
    virtual bool IsHoldingBuilding() = 0;
    virtual void SetButtons(const EditBuildingButtons& buttons) = 0;

    virtual void SetToBeBuiltBuilding(const Ref<ParcelBuildingTypeEntry>& toBeBuilt) = 0;
    virtual Promise<> EditNewBuilding() = 0; // the one to be built
    virtual Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild) = 0;
    virtual Promise<> EditNewBuilding(const Ref<ParcelBuildingTypeEntry>& typeToBuild,
                                      GridPosition gridPos) = 0;
    virtual Promise<> EndEditingNewBuilding(bool keepBuilding) = 0;

    // Listens to the pointer, or no longer. Ending a selection on a foreign base leads to the given state.
    virtual void SubscribeEvents(BaseViewState returnToState) = 0;
    virtual void UnsubscribeEvents() = 0;
};

} // namespace Palvo

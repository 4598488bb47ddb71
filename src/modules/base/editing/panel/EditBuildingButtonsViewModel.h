#pragma once

#include "engine/views/ViewModel.h"
#include "modules/base/contracts/IEditingBase.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

// Which buttons the edit panel has for one building, and what they are called.
class EditBuildingButtonsViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(Palvo::ParcelBuildingTypeEnum, BuildingType)
    QUIET_PROPERTY(QString, BuildingFunctionText)
    QUIET_PROPERTY(QString, BuildingSecondaryFunctionText)
    QUIET_PROPERTY(bool, UpgradeButtonActive, false)
    QUIET_PROPERTY(bool, InfoButtonActive, false)
    QUIET_PROPERTY(bool, FunButtonActive, false)
    QUIET_PROPERTY(bool, SecondaryFunButtonActive, false)
    QUIET_PROPERTY(bool, RotateButtonActive, false)
    QUIET_PROPERTY(bool, SpeedUpButtonActive, false)
    QUIET_PROPERTY(bool, ActivateButtonActive, false)
    QUIET_PROPERTY(bool, AdBoostButtonActive, false)
    QUIET_PROPERTY(bool, IsLoadingActive, false)
    QUIET_PROPERTY(bool, BuilderPassSubscriptionButtonActive, false)
public:
    EditBuildingButtonsViewModel(ParcelBuildingTypeEnum buildingType, const EditBuildingButtons& buttons);
};

} // namespace Palvo

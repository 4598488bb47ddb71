#include "modules/base/editing/panel/EditBuildingButtonsViewModel.h"

#include "modules/base/BuildingKinds.h"

namespace Palvo {

EditBuildingButtonsViewModel::EditBuildingButtonsViewModel(ParcelBuildingTypeEnum buildingType,
                                                           const EditBuildingButtons& buttons) {
    SetBuildingType(buildingType);
    SetUpgradeButtonActive(buttons.Upgrade);
    SetInfoButtonActive(buttons.Info);
    SetFunButtonActive(buttons.Fun);
    SetSecondaryFunButtonActive(buttons.SecondaryFun);
    SetRotateButtonActive(buttons.Rotate);
    SetSpeedUpButtonActive(buttons.RuneComplete);
    SetActivateButtonActive(buttons.Activate);
    SetAdBoostButtonActive(buttons.AdBoost);
    SetIsLoadingActive(buttons.IsLoading);
    SetBuilderPassSubscriptionButtonActive(buildingType == ParcelBuildingTypeEnum::BuilderHut);
}

void EditBuildingButtonsViewModel::SetBuildingType(const ParcelBuildingTypeEnum& value) {
    if (_valueBuildingType == value) return;
    _valueBuildingType = value;
    OnPropertyChanged("BuildingType");
    const BuildingKind& kind = KindOf(value);
    SetBuildingFunctionText(QString(kind.Function).toUpper());
    SetBuildingSecondaryFunctionText(QString(kind.SecondFunction).toUpper());
}

} // namespace Palvo

#include "moc_EditBuildingButtonsViewModel.cpp"

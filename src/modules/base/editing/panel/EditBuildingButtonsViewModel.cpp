#include "modules/base/editing/panel/EditBuildingButtonsViewModel.h"

namespace Palvo {
namespace {

struct FunctionTexts {
    const char* First = "";
    const char* Second = "";
};

FunctionTexts FunctionTextsOf(ParcelBuildingTypeEnum buildingType) {
    switch (buildingType) {
    case ParcelBuildingTypeEnum::CenterTower:
        return {"Hall"};
    case ParcelBuildingTypeEnum::Barrack:
        return {"Recruit"};
    case ParcelBuildingTypeEnum::University:
        return {"Learn"};
    case ParcelBuildingTypeEnum::TrainingGround:
        return {"Train"};
    case ParcelBuildingTypeEnum::Wall:
        return {"Select Row"};
    case ParcelBuildingTypeEnum::EagleTemple:
        return {"Gift"};
    case ParcelBuildingTypeEnum::Lair:
        return {"Pet", "Recharge"};
    default:
        return {};
    }
}

} // namespace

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
    const FunctionTexts texts = FunctionTextsOf(value);
    SetBuildingFunctionText(QString(texts.First).toUpper());
    SetBuildingSecondaryFunctionText(QString(texts.Second).toUpper());
}

} // namespace Palvo

#include "moc_EditBuildingButtonsViewModel.cpp"

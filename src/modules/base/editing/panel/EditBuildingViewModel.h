#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "modules/base/contracts/IEditingBase.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "ui/AlertIconViewModel.h"

#include "core/DateTime.h" // not first: moc trips over <compare>

#include <QList>
#include <QVariantList>

#include <vector>

namespace Palvo {

class BaseViewStateSignal;
class EditBuilderPassSubscriptionButtonViewModel;
class EditBuildingButtonsViewModel;
class ErrorNotices;
class IAdBoostConfirmation;
class ITutorialService;
struct FunctionButtonUpdatedSignal;
struct SecondaryFunctionButtonUpdatedSignal;

// The bar below the selected building: its name, its level, and what the player can do with it. The edit mode
// fills it and acts on its events; what leads to other screens is done here.
class EditBuildingViewModel final : public ViewModel, public ITickable {
    Q_OBJECT
    QUIET_PROPERTY(Palvo::ParcelBuildingTypeEnum, BuildingName)
    QUIET_PROPERTY(int, BuildingLevel, 0)
    QUIET_PROPERTY(bool, EditNewBuilding, false)
    PROPERTY(QVariantList, NewBuildingPrices) // each {type, amount}
    QUIET_PROPERTY(double, NewBuildingSeconds, 0)
    PROPERTY(QList<Palvo::ViewModel*>, EditBuildingButtons) // one set, or none
    QUIET_PROPERTY(Palvo::DateTime, UpgradeCompleteAt)
    QUIET_PROPERTY(int, RuneCost, 0) // of finishing the construction now
    QUIET_PROPERTY(Palvo::ItemTypeEnum, ActivationCostItemType, ItemTypeEnum::Gold)
    QUIET_PROPERTY(int, ActivationCost, 0)
    QUIET_PROPERTY(Palvo::ResourceItemTypeEnum, AdBoostResource)
    QUIET_PROPERTY(Palvo::AdTypeEnum, AdBoostType)
    QUIET_PROPERTY(Palvo::DateTime, AdBoostEndsAt)
    QUIET_PROPERTY(bool, IsAdBoosted, false)
    Q_PROPERTY(QObject* EditBuilderPassSubscriptionButtonViewModel READ BuilderPassForView CONSTANT)
    Q_PROPERTY(QObject* FunctionButtonAlertIcon READ FunctionIconForView CONSTANT)
    Q_PROPERTY(QObject* EditUpgradeButtonAlertIcon READ UpgradeIconForView CONSTANT)
    Q_PROPERTY(QObject* RuneButtonAlertIcon READ RuneIconForView CONSTANT)
public:
    using IconFactory = Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>;
    EditBuildingViewModel(BaseViewStateSignal& stateSignal, IconFactory alertIcons,
                          Palvo::EditBuilderPassSubscriptionButtonViewModel& builderPass,
                          IAdBoostConfirmation& adBoostConfirmation, ErrorNotices& notices,
                          FunctionButtonUpdatedSignal& functionButtonUpdated,
                          SecondaryFunctionButtonUpdatedSignal& secondaryFunctionButtonUpdated,
                          ITutorialService& tutorial);
    ~EditBuildingViewModel() override;

    // Buttons that the edit mode answers.
    Event<> OnRotateButtonClickedEvent;
    Event<> OnFunButtonClickedEvent;
    Event<> OnSecondaryFunButtonClickedEvent;
    Event<> OnTutorialSpeedUpClickedEvent;
    Event<> OnActivateButtonClickedEvent;

    void SetButtons(ParcelBuildingTypeEnum buildingType, const Palvo::EditBuildingButtons& buttons);
    void RemoveButtons();
    void Tick() override;

    // Tutorials force them on to point at their buttons.
    AlertIconViewModel& FunctionButtonAlertIcon() { return *_functionIcon; }
    AlertIconViewModel& EditUpgradeButtonAlertIcon() { return *_upgradeIcon; }
    AlertIconViewModel& RuneButtonAlertIcon() { return *_runeIcon; }

    Q_INVOKABLE void OnBackButtonPressed(); // the device's own
    Q_INVOKABLE void OnRotateButtonClicked();
    Q_INVOKABLE void OnInfoButtonPressed();
    Q_INVOKABLE void OnUpgradeButtonPressed();
    Q_INVOKABLE void OnFunButtonPressed();
    Q_INVOKABLE void OnSecondaryFunButtonPressed();
    Q_INVOKABLE void OnSpeedUpButtonPressed();
    Q_INVOKABLE void OnActivateButtonPressed();
    Q_INVOKABLE void OnAdBoostButtonPressed();
    Q_INVOKABLE void OnActiveAdBoostButtonPressed();

private:
    void Open(BaseViewState state, const char* failureName);
    QObject* BuilderPassForView() const;
    QObject* FunctionIconForView() const { return _functionIcon.get(); }
    QObject* UpgradeIconForView() const { return _upgradeIcon.get(); }
    QObject* RuneIconForView() const { return _runeIcon.get(); }

    BaseViewStateSignal& _stateSignal;
    Palvo::EditBuilderPassSubscriptionButtonViewModel& _builderPass;
    IAdBoostConfirmation& _adBoostConfirmation;
    ErrorNotices& _notices;
    FunctionButtonUpdatedSignal& _functionButtonUpdated;
    SecondaryFunctionButtonUpdatedSignal& _secondaryFunctionButtonUpdated;
    ITutorialService& _tutorial;
    const Owned<AlertIconViewModel> _functionIcon, _upgradeIcon, _runeIcon;
    Owned<EditBuildingButtonsViewModel> _buttons;
};

} // namespace Palvo

#include "modules/base/editing/panel/EditBuildingViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IAdBoostConfirmation.h"
#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"
#include "modules/base/editing/panel/EditBuildingButtonsViewModel.h"
#include "stores/inventory/RuneConversion.h"
#include "ui/ErrorNotices.h"
#include "ui/TutorialArrow.h"

namespace Palvo {

EditBuildingViewModel::EditBuildingViewModel(
    BaseViewStateSignal& stateSignal, IconFactory alertIcons,
    Palvo::EditBuilderPassSubscriptionButtonViewModel& builderPass, IAdBoostConfirmation& adBoostConfirmation,
    ErrorNotices& notices, FunctionButtonUpdatedSignal& functionButtonUpdated,
    SecondaryFunctionButtonUpdatedSignal& secondaryFunctionButtonUpdated, ITutorialService& tutorial)
    : _stateSignal(stateSignal), _builderPass(builderPass), _adBoostConfirmation(adBoostConfirmation),
      _notices(notices), _functionButtonUpdated(functionButtonUpdated),
      _secondaryFunctionButtonUpdated(secondaryFunctionButtonUpdated), _tutorial(tutorial),
      _functionIcon(MakeTutorialArrow(alertIcons)), _upgradeIcon(MakeTutorialArrow(alertIcons)),
      _runeIcon(MakeTutorialArrow(alertIcons)) {}

EditBuildingViewModel::~EditBuildingViewModel() = default;

QObject* EditBuildingViewModel::BuilderPassForView() const { return &_builderPass; }

void EditBuildingViewModel::SetButtons(ParcelBuildingTypeEnum buildingType,
                                       const Palvo::EditBuildingButtons& buttons) {
    auto replaced = std::exchange(_buttons, MakeOwned<EditBuildingButtonsViewModel>(buildingType, buttons));
    _functionButtonUpdated.Fire(buildingType);
    _secondaryFunctionButtonUpdated.Fire(buildingType);
    SetEditBuildingButtons({_buttons.get()});
}

void EditBuildingViewModel::RemoveButtons() {
    SetEditBuildingButtons({});
    _buttons.reset();
}

void EditBuildingViewModel::Tick() {
    const DateTime now = PalvoTime::UtcNow();
    const DateTime end = GetUpgradeCompleteAt();
    const bool hasPrice = end >= now && end != DateTime::MaxValue(); // which the server has not told yet
    const bool isFree = _tutorial.IsInTutorial();                    // a timer finishes it, and no runes
    SetRuneCost(hasPrice && !isFree ? RuneConversion::ConvertToRunes(end) : 0);
    SetIsAdBoosted(GetAdBoostEndsAt() > now);
    _builderPass.Refresh();
}

void EditBuildingViewModel::Open(BaseViewState state, const char* failureName) {
    try {
        _stateSignal.Fire(state);
    } catch (const std::exception& error) {
        Log::Exception(error, failureName);
    }
}

void EditBuildingViewModel::OnBackButtonPressed() {
    // A new building is given up, as by the button over it.
    const auto next = GetEditNewBuilding() ? BaseViewState::BuildMenu : BaseViewState::PlayerBaseView;
    if (!_tutorial.IsInTutorial()) Open(next, "EditBuildingViewModel.OnBackButtonPressed()");
}
void EditBuildingViewModel::OnRotateButtonClicked() {
    AttributionEvents::Log("BuildingRotated");
    RaiseLogged("EditBuildingViewModel.OnRotateButtonClicked()", OnRotateButtonClickedEvent);
}
void EditBuildingViewModel::OnInfoButtonPressed() {
    Open(BaseViewState::BuildingInfo, "EditBuildingViewModel.OnInfoButtonPressed()");
}
void EditBuildingViewModel::OnUpgradeButtonPressed() {
    Open(BaseViewState::Upgrade, "EditBuildingViewModel.OnUpgradeButtonPressed()");
}
void EditBuildingViewModel::OnFunButtonPressed() {
    RaiseLogged("EditBuildingViewModel.OnFunButtonPressed()", OnFunButtonClickedEvent);
}
void EditBuildingViewModel::OnSecondaryFunButtonPressed() {
    RaiseLogged("EditBuildingViewModel.OnSecondaryFunButtonPressed()", OnSecondaryFunButtonClickedEvent);
}
void EditBuildingViewModel::OnSpeedUpButtonPressed() {
    if (_tutorial.IsInTutorial())
        RaiseLogged("EditBuildingViewModel.OnSpeedUpButtonPressed()", OnTutorialSpeedUpClickedEvent);
    else
        Open(BaseViewState::ApplySpeedUpTimer, "");
}
void EditBuildingViewModel::OnActivateButtonPressed() {
    RaiseLogged("EditBuildingViewModel.OnActivateButtonClickedEvent()", OnActivateButtonClickedEvent);
}

void EditBuildingViewModel::OnAdBoostButtonPressed() {
    _adBoostConfirmation.SetAdBoostResource(GetAdBoostResource());
    _stateSignal.Fire(BaseViewState::AdBoostConfirmScreen);
}

void EditBuildingViewModel::OnActiveAdBoostButtonPressed() {
    _notices.Show("AdBoostAlreadyActive", "Cannot watch another ad while Boost is active");
}

} // namespace Palvo

#include "moc_EditBuildingViewModel.cpp"

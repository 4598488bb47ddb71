#include "modules/base/view/HintLights.h"

#include "api/records/base/ParcelBuilding.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "modules/base/view/BaseHudViewModel.h"

#include <QPointer>

namespace Palvo {

using State = BaseViewState;

HintLights::HintLights(const Needs& needs) : _needs(needs) {
    needs.StateSignal.Subscribe(this, [this](State next) {
        if (_isOnWay && !_isOnWay(next)) PutOutAll();
    });
}

void HintLights::LeadToGreatHallUpgrade() {
    PutOutAll();
    Light(_needs.Panel.EditUpgradeButtonAlertIcon());
    Light(*_needs.Upgrade.GetUpgradeButtonAlertIcon());
    _isOnWay = [this](State next) {
        return next == State::Upgrade || (next == State::EditingBase && IsGreatHallSelected());
    };
}

void HintLights::LeadToTreasury() {
    PutOutAll();
    Light(*_needs.Hud.GetBuildButton()->GetBuildButtonAlertIcon(), true);
    _needs.BuildMenu.SetTabAlertIconActive(BuildMenuTab::Resource, true);
    _lit.push_back([this] { _needs.BuildMenu.SetTabAlertIconActive(BuildMenuTab::Resource, false); });
    for (const auto& entry : _needs.BuildMenu.PossibleEntries())
        if (entry->BuildingType().ParcelBuildingType == ParcelBuildingTypeEnum::Treasury)
            Light(*entry->GetPurchaseButtonAlertIcon());
    _isOnWay = [](State next) { return next == State::BuildMenu || next == State::BuildingInfo; };
}

void HintLights::Light(AlertIconViewModel& icon, bool hasArrow) {
    icon.SetParentOverride(true);
    icon.SetShowArrow(hasArrow);
    _lit.push_back([lit = QPointer(&icon)] { // the build menu may have other entries by now
        if (!lit) return;
        lit->SetParentOverride(false);
        lit->SetShowArrow(false);
    });
}

void HintLights::PutOutAll() {
    _isOnWay = {};
    for (const auto& putOut : std::exchange(_lit, {})) putOut();
}

bool HintLights::IsGreatHallSelected() const {
    IBaseBuildingController* selected = _needs.EditingBase->GetEditingBuilding();
    return selected && selected->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower;
}

} // namespace Palvo

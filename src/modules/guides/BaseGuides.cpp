#include "modules/guides/BaseGuides.h"

#include "api/records/base/ParcelBuilding.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/overlays/AlertIconWorldSpaceViewModel.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "modules/base/view/BaseViewCamera.h"
#include "stores/base/BaseSignals.h"

namespace Palvo {

Routine GenericBuildingBuilderObjectiveGuide::Lead() {
    co_await ReachBase();
    Light(*_needs.BuildButton.GetBuildButtonAlertIcon());
    co_await UntilOn(BaseViewState::BuildMenu);
    Light(_needs.BuildMenu.TabAlertIcon(_tab));
    for (const auto& entry : _needs.BuildMenu.PossibleEntries())
        if (entry->BuildingType().ParcelBuildingType == _building) {
            LightToo(*entry->GetPurchaseButtonAlertIcon(), false);
            break;
        }
    LightToo(_needs.Confirm.EditCancelConfirmViewModelAlertIcon());
    co_await UntilOn(BaseViewState::PlayerBaseView);
}

IBaseBuildingController* GenericBuildingUpgradeObjectiveGuide::Find() const {
    for (IBaseBuildingController* one : _needs.BaseViewer.BaseBuildingControllers())
        if (one->ParcelBuilding() && one->ParcelBuilding()->ParcelBuildingType == _building)
            return one->IsSetup() ? one : nullptr;
    return nullptr;
}

Routine GenericBuildingUpgradeObjectiveGuide::Lead() {
    co_await ReachBase();
    const auto isThere = [this] { return Find() != nullptr; };
    co_await Until(isThere);
    _needs.Camera.MoveTo(Find()->SceneObject().Position(), 1);
    if (auto* pointer = Find()->SceneObject().FindBelow<AlertIconWorldSpaceViewModel>(Including::Inactive))
        Light(pointer->AlertIconViewModel());
    _needs.Clicked.Subscribe(Way(), [this](const Vector2& cell) {
        IBaseBuildingController* chosen =
            _needs.BaseViewer.TryGetBaseBuildingController({int32_t(cell.X), int32_t(cell.Y)});
        _isSelected |= chosen && chosen->ParcelBuilding()->ParcelBuildingType == _building;
    });
    const auto isSelected = [this] { return _isSelected; };
    co_await Until(isSelected);
    Light(_needs.Selected.EditUpgradeButtonAlertIcon());
    co_await UntilOn(BaseViewState::Upgrade);
    Light(*_needs.Upgrade.GetUpgradeButtonAlertIcon());
    co_await UntilOn(BaseViewState::PlayerBaseView);
}

Routine FirstResidentObjectiveGuide::Lead() {
    co_await ReachBase();
    const auto isHouse = [](IBaseBuildingController* one) {
        return one->ParcelBuilding() &&
               one->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::House;
    };
    const auto areThere = [this, isHouse] {
        const auto all = _needs.BaseViewer.BaseBuildingControllers();
        return !all.empty() && std::ranges::all_of(all, [isHouse](IBaseBuildingController* one) {
            return !isHouse(one) || one->IsSetup();
        });
    };
    co_await Until(areThere);
    bool isAnyWaiting = false;
    for (IBaseBuildingController* one : _needs.BaseViewer.BaseBuildingControllers())
        if (isHouse(one))
            if (auto* bubble = one->SceneObject().FindBelow<CitizenResourceCollectionBubbleViewModel>(
                    Including::Inactive)) {
                LightToo(*bubble->GetAlertIconViewModel());
                isAnyWaiting |= bubble->GetIsActive();
            }
    if (!isAnyWaiting) TellThatNothingIsLit(); // the arrow comes with the next one
    _needs.Collected.Subscribe(
        Way(), [this](ItemTypeEnum collected) { _isWelcomed |= collected == ItemTypeEnum::Citizen; });
    const auto isWelcomed = [this] { return _isWelcomed; };
    co_await Until(isWelcomed);
}

} // namespace Palvo

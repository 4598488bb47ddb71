#include "modules/base/tutorial/TutorialGreatHall.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/overlays/AlertIconWorldSpaceViewModel.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "modules/base/tutorial/TutorialTasks.h"
#include "modules/base/view/BaseViewCamera.h"

namespace Palvo {

void TutorialGreatHall::AddSteps() {
    for (const Step step :
         {Step::TutorialGHUpgradeShowArrowBuildingAndButtons, Step::TutorialGHUpgradeSetUpUpgradeButton})
        Require(step, [this] { return _screen.Tasks.CanUpgradeGreatHall(); });
    AddStep(Step::TutorialGHUpgradeShowArrowBuildingAndButtons, [this] { PointAtHall(); });
    AddMoment(Step::TutorialGHUpgradeSetUpUpgradeButton, [this] {
        StopPointingAtHall();
        Light(*_needs.Upgrade.GetUpgradeButtonAlertIcon());
        ShowOnly({&_needs.Upgrade});
    });
    AddMoment(
        Step::TutorialDeselectBuilding,
        [this] {
            StopPointingAtHall();
            PutOut(*_needs.Upgrade.GetUpgradeButtonAlertIcon());
            _screen.Editing->EndEditing();
        },
        Step::TutorialDynamic);
    AddMoment(
        Step::TutorialGreatHallPostState, [] {}, Step::TutorialDynamic);
    RequireToWaitFor(Step::TutorialGHUpgradeFinalized, Type::CenterTower);
    AddStep(Step::TutorialGHUpgradeFinalized, [this] {
        PutOut(*_needs.Upgrade.GetUpgradeButtonAlertIcon());
        _screen.Main.RemoveAllViews();
        _screen.Editing->UnsubscribeEvents();
        const auto isUpgrading = [this] {
            IBaseBuildingController* hall = Find(Type::CenterTower);
            return hall && hall->ParcelBuilding()->IsUpgrading();
        };
        _timers.Wait(&_step, 2).Then(&_step, [this, isUpgrading] {
            RestWhen([isUpgrading] { return !isUpgrading(); }, Step::TutorialDynamic);
        });
    });
    RequireToFinish(Step::TutorialWaitForGreatHallUpgradeFinish, Type::CenterTower);
    Invite(Step::TutorialWaitForGreatHallUpgradeFinish, Step::LevelUp);
    AddBeginning(
        Step::TutorialWaitForGreatHallUpgradeFinish, [this] { WaitForUpgrade(); },
        [this] {
            PutOut(_screen.Panel.RuneButtonAlertIcon());
            _screen.Editing->EndEditing();
            // The player celebrates the new level first, and comes back here.
            if (_signal.CurrentState() != Step::LevelUp) Finish();
        });
}

void TutorialGreatHall::PointAtHall() {
    _screen.Editing->SubscribeEvents(Step::PlayerBaseView);
    _clicks.Renew();
    _needs.Clicked.Subscribe(&_clicks, [this](Vector2 cell) { CheckForGreatHallClick(cell); });
    if (AlertIconViewModel* icon = HallIcon()) Light(*icon);
    if (IBaseBuildingController* hall = Find(Type::CenterTower))
        _screen.Camera.MoveTo(hall->SceneObject().Position(), 1);
    RestAfterFrame(Step::TutorialDynamic);
}

void TutorialGreatHall::StopPointingAtHall() {
    _clicks.Renew();
    if (AlertIconViewModel* icon = HallIcon()) PutOut(*icon);
    PutOut(_screen.Panel.EditUpgradeButtonAlertIcon());
}

void TutorialGreatHall::CheckForGreatHallClick(GridPosition cell) {
    IBaseBuildingController* building = _screen.BaseViewer.TryGetBaseBuildingController(cell);
    if (!building || building != Find(Type::CenterTower)) return;
    if (AlertIconViewModel* icon = HallIcon()) PutOut(*icon);
    _screen.Editing->EditBuilding(cell, true);
    _screen.Editing->SetButtons({.Upgrade = true});
    Light(_screen.Panel.EditUpgradeButtonAlertIcon());
    ShowOnlySelection();
}

AlertIconViewModel* TutorialGreatHall::HallIcon() const {
    IBaseBuildingController* hall = Find(Type::CenterTower);
    auto* icon =
        hall ? hall->SceneObject().FindBelow<AlertIconWorldSpaceViewModel>(Including::Inactive) : nullptr;
    return icon ? &icon->AlertIconViewModel() : nullptr;
}

void TutorialGreatHall::WaitForUpgrade() {
    IBaseBuildingController* hall = Find(Type::CenterTower);
    if (!hall || hall->ParcelBuilding()->IsDoneBuilding()) return RestAfterFrame(Step::TutorialDynamic);
    // Its end opens the celebration. Should that not come, the tutorial goes on.
    FinishForRunes(Type::CenterTower)
        .Then(&_step, [this] { return _timers.Wait(&_step, 3); })
        .Then(&_step, [this] { _signal.Fire(Step::TutorialDynamic); });
}

void TutorialGreatHall::Leave() {
    BaseTutorial::Leave();
    _clicks.Renew();
}

} // namespace Palvo

#include "modules/base/tutorial/BaseTutorial.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/tutorial/TutorialTasks.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "modules/base/view/BaseViewCamera.h"
#include "screens/TutorialLights.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/speed_up/ISpeedUpService.h"

#include <algorithm>

namespace Palvo {

BaseTutorial::BaseTutorial(BaseTutorialScreen& screen)
    : TutorialSteps(screen.Signal, screen.Timers, screen.Dialogs), _screen(screen) {
    screen.Tasks.OnChanged.Subscribe(this, [this] { OnMeansChanged.Raise(); });
}

void BaseTutorial::Leave() {
    TutorialSteps::Leave();
    _visit.Renew();
    ResetTutorialArrows();
    _screen.Hud.GetProfileButton()->SetIsPointedAt(false);
}

void BaseTutorial::ShowOnlyButton(const char* button) {
    _screen.Hud.SetOnlyButtons({button});
    ShowOnly({&_screen.Hud});
}

void BaseTutorial::ShowButton(const char* button) {
    const bool isShown = _screen.Main.GetActiveViews().contains(&_screen.Hud);
    QStringList buttons = isShown ? _screen.Hud.GetOnlyButtons() : QStringList();
    if (isShown && buttons.isEmpty()) return; // all of them are
    if (!buttons.contains(button)) buttons.append(button);
    _screen.Hud.SetOnlyButtons(buttons);
    _screen.Main.AddView(_screen.Hud);
}

void BaseTutorial::ShowOnlySelection() { ShowOnly({&_screen.Panel, &_screen.Resources}); }

void BaseTutorial::OfferRunes(Type type) {
    _screen.Editing->EditBuilding(Find(type)->ParcelBuilding()->GridPos(), true);
    _screen.Editing->SetButtons({.RuneComplete = true});
    Light(_screen.Panel.RuneButtonAlertIcon());
    ShowOnly({&_screen.Panel});
}

Promise<> BaseTutorial::FinishForRunes(Type type) {
    // What a speed-up takes off shows before the server allows it.
    return OfferUntil(
        [this, type] { return !_screen.SpeedUps->Orders.HasAny() && !IsUnderWay(type); },
        [this] { return _screen.SpeedUps->Orders.HasAny() || _screen.Editing->IsEditingBuilding(); },
        [this, type] {
            OfferRunes(type);
            return Promise<>::Resolved();
        });
}

void BaseTutorial::PointAtBuild() {
    ShowOnlyButton("Build");
    Light(*_screen.Hud.GetBuildButton()->GetBuildButtonAlertIcon());
}

void BaseTutorial::Light(AlertIconViewModel& icon) { _screen.Lights.Light(icon); }
void BaseTutorial::PutOut(AlertIconViewModel& icon) { _screen.Lights.PutOut(icon); }

void BaseTutorial::PutOutHud() {
    PutOut(_screen.Hud.GetWorldButton()->WorldButtonAlertIcon());
    PutOut(*_screen.Hud.GetBuildButton()->GetBuildButtonAlertIcon());
    PutOut(*_screen.Hud.GetBarracksButton()->GetBarracksButtonAlertIcon());
}

void BaseTutorial::ResetTutorialArrows() {
    for (const BuildMenuTab tab : {BuildMenuTab::Defense, BuildMenuTab::Resource, BuildMenuTab::Base})
        _screen.BuildMenu.SetTabAlertIconActive(tab, false);
    PutOut(_screen.Confirm.EditCancelConfirmViewModelAlertIcon());
    for (const auto& entry : _screen.BuildMenu.PossibleEntries())
        PutOut(*entry->GetPurchaseButtonAlertIcon());
}

void BaseTutorial::OfferOnly(Type type) {
    for (const auto& entry : _screen.BuildMenu.PossibleEntries()) {
        const bool isWanted = entry->BuildingType().ParcelBuildingType == type;
        entry->SetLockedByTutorial(!isWanted);
        isWanted ? Light(*entry->GetPurchaseButtonAlertIcon()) : PutOut(*entry->GetPurchaseButtonAlertIcon());
    }
}

void BaseTutorial::Offer(Type type, BuildMenuTab tab) {
    OfferOnly(type);
    _screen.BuildMenu.RefreshBuildMenuEntryAffordabilityText();
    _screen.Editing->SubscribeEvents(Step::PlayerBaseView);
    ShowOnly({&_screen.BuildMenu, &_screen.Resources});
    _screen.BuildMenu.SetTabAlertIconActive(tab, true); // leads back whoever looks behind the others
    _screen.BuildMenu.OnTabPressed(int(tab));
    _screen.BuildMenu.UpdateTab();
    RestAfterFrame(Step::TutorialBlank);
}

void BaseTutorial::RequireToBuild(Step step, Type type) {
    Require(step, [this, type] { return _screen.Tasks.CanBuildFirst(type); });
}

void BaseTutorial::RequireToWaitFor(Step step, Type type) {
    Require(step, [this, type] { return _screen.Tasks.CanWaitFor(type); });
}

void BaseTutorial::RequireToFinish(Step step, Type type) {
    Require(step, [this, type] { return _screen.Tasks.CanFinish(type); });
}

void BaseTutorial::AddInvitation(Step step, Action enter) {
    Invite(step, Step::BuildMenu);
    AddStep(step, std::move(enter), [this] {
        ShowNextCharacterText();
        const Step next = _signal.CurrentState();
        if (next != Step::TutorialBlank && next != Step::None) RestAfterFrame(Step::TutorialBlank);
    });
}

void BaseTutorial::AddPlacing(Step step, Step rest) {
    // The server knows a building by its id.
    const auto isNew = [](IBaseBuildingController* building) {
        const Ref<ParcelBuilding> record = building->ParcelBuilding();
        return record && record->BuildingId.empty();
    };
    AddStep(
        step,
        [this, isNew, rest] {
            ResetTutorialArrows();
            ShowOnlySelection();
            Light(_screen.Confirm.EditCancelConfirmViewModelAlertIcon());
            RestWhen(
                [this, isNew] {
                    return std::ranges::none_of(_screen.BaseViewer.BaseBuildingControllers(), isNew);
                },
                rest);
        },
        [this] {
            _screen.Camera.CanMove = true;
            PutOut(_screen.Confirm.EditCancelConfirmViewModelAlertIcon());
        });
}

IBaseBuildingController* BaseTutorial::Find(Type type) const {
    for (IBaseBuildingController* building : _screen.BaseViewer.BaseBuildingControllers())
        if (const auto record = building->ParcelBuilding(); record && record->ParcelBuildingType == type)
            return building;
    return nullptr;
}

bool BaseTutorial::IsBuilt(Type type) const {
    return std::ranges::any_of(_screen.BaseViewer.BaseBuildingControllers(), [type](auto* building) {
        const Ref<ParcelBuilding> record = building->ParcelBuilding();
        return record && record->ParcelBuildingType == type && record->IsDoneBuilding();
    });
}

bool BaseTutorial::IsUnderWay(Type type) const { return Find(type) && !IsBuilt(type); }

void BaseTutorial::RestWhen(std::function<bool()> condition, Step rest) {
    _timers.Until(&_step, std::move(condition)).Then(&_step, [this, rest] { _signal.Fire(rest); });
}

Promise<> BaseTutorial::OfferUntil(std::function<bool()> isDone, std::function<bool()> isOnOffer,
                                   std::function<Promise<>()> offer) {
    return _timers.Until(&_step, [=, offered = Promise<>::Resolved()]() mutable {
        if (isDone()) return true;
        if (!offered.IsPending() && !isOnOffer()) offered = offer();
        return false;
    });
}

void BaseTutorial::Skip(const std::string& reason) {
    Log::Exception(reason, "BaseTutorial." + ToString(_signal.CurrentState()));
    RestAfterFrame(Step::TutorialBlank);
    EndTask();
}

} // namespace Palvo

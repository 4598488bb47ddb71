#include "modules/base/tutorial/TutorialBarracks.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/tutorial/TutorialTasks.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/army/IArmyProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float armyToRecruit = 10;

} // namespace

void TutorialBarracks::AddSteps() {
    AddBuilding();
    AddRecruiting();
}

void TutorialBarracks::AddBuilding() {
    RequireToBuild(Step::TutorialBuildMenuBarracks, Type::Barrack);
    AddStep(Step::TutorialBuildMenuBarracks, [this] { Offer(Type::Barrack, BuildMenuTab::Base); });
    AddPlacing(Step::TutorialEditingBaseBarracks, Step::TutorialDynamic);
    for (const Step step : {Step::TutorialPromptRuneFinish, Step::TutorialWaitForRuneCompletion})
        RequireToFinish(step, Type::Barrack);
    AddMoment(Step::TutorialPromptRuneFinish, [this] {
        IsUnderWay(Type::Barrack) ? OfferRunes(Type::Barrack) : _screen.Editing->UnsubscribeEvents();
    });
    AddStep(
        Step::TutorialWaitForRuneCompletion,
        [this] {
            FinishForRunes(Type::Barrack).Then(&_step, [this] { _signal.Fire(Step::TutorialDynamic); });
        },
        [this] {
            PutOut(_screen.Panel.RuneButtonAlertIcon());
            _screen.Editing->EndEditing();
            ShowNextCharacterText();
        });
}

void TutorialBarracks::AddRecruiting() {
    for (const Step step : {Step::TutorialEmptyBarracksDismiss, Step::TutorialBarracksAvailableAxeman,
                            Step::TutorialBarracksRecruitUnits, Step::TutorialBarracksWaitForRecruiting})
        Invite(step, Step::PlayerBaseView);
    const auto allowCards = [this] { _needs.Barracks.CanShowNewCardAnimation = true; };
    AddStep(
        Step::TutorialEmptyBarracksRecruit,
        [this] {
            ShowNextCharacterText();
            _needs.Barracks.CanShowNewCardAnimation = false;
            ShowOnly({&_needs.Barracks});
            for (const auto& entry : _needs.Barracks.RecruitListEntries()) entry->SetAvailable(false);
            _timers.Wait(&_step, 1.5f).Then(&_step, [this] { _signal.Fire(Step::TutorialBlank); });
        },
        allowCards);
    AddStep(
        Step::TutorialEmptyBarracksDismiss,
        [this] {
            if (!IsOpen()) return RestAfterFrame(Step::TutorialDynamic);
            Light(*_needs.Barracks.GetBarracksExitButtonAlertIcon());
        },
        [this, allowCards] {
            PutOut(*_needs.Barracks.GetBarracksExitButtonAlertIcon());
            allowCards();
            if (_signal.CurrentState() == Step::PlayerBaseView) RestAfterFrame(Step::TutorialDynamic);
        });
    AddStep(Step::TutorialBarracksAvailableAxeman, [this] { ShowFirstCard(); });
    const auto endHint = [this] {
        _screen.Tutorial.CallOffHint(); // of a player who has begun before they are told
        ShowNextCharacterText();
    };
    Require(Step::TutorialBarracksRecruitUnits, [this] { return CanGetArmy(); });
    AddStep(
        Step::TutorialBarracksRecruitUnits,
        [this, endHint] {
            ShowOnly({&_needs.Barracks, &_screen.Resources});
            _needs.Hand.SetShouldPointAtAxeman(true);
            _screen.Main.AddView(_needs.Hand);
            RestWhen([this] { return HasArmy() && IsArmyKnown(); }, Step::TutorialBlank);
            // The hint would cover those who train, and the button that speeds them up.
            _timers.Until(&_step, [this] { return IsTraining(); }).Then(&_step, endHint);
        },
        [this, endHint] {
            endHint();
            _screen.Main.RemoveView(_needs.Hand);
            Light(*_needs.Barracks.GetRuneRecruitButtonAlertIcon());
        });
    Require(Step::TutorialBarracksWaitForRecruiting, [this] {
        return _needs.Barracks.IsSpeedingUp() || !IsTraining()
                   ? Promise<bool>::Resolved(true)
                   : _screen.Tasks.CanFinishTraining(Queue().LastWaitTime());
    });
    AddStep(
        Step::TutorialBarracksWaitForRecruiting,
        [this] { RestWhen([this] { return !IsTraining(); }, Step::TutorialBlank); },
        [this] { PutOut(*_needs.Barracks.GetRuneRecruitButtonAlertIcon()); });
}

void TutorialBarracks::ShowFirstCard() {
    _needs.Barracks.CanShowNewCardAnimation = true;
    _needs.Army.SetTroopInBarracks(ItemTypeEnum::Axeman, false).Then(&_step, [this] {
        _needs.Barracks.Initialize();
        ShowOnly({&_needs.Barracks, &_screen.Resources});
        _needs.Barracks.NewCardAnimationFinishedHandler.Subscribe(
            &_step, [this] { RestAfterFrame(Step::TutorialBlank); });
        _needs.Barracks.CheckNewCards();
        if (!_needs.Barracks.GetBlockUI()) Skip("The player has no card of an axeman");
    });
}

Promise<bool> TutorialBarracks::CanGetArmy() {
    if (!IsOpen()) _needs.Barracks.Initialize();
    const auto canGetArmy = [this] { return HasArmy() || CanRecruit(); };
    if (canGetArmy()) return Promise<bool>::Resolved(true);
    return _timers.Wait(this, 2).Then(this, canGetArmy); // they need a moment to know what they offer
}

bool TutorialBarracks::IsOpen() const { return _screen.Main.GetActiveViews().contains(&_needs.Barracks); }

const BarracksRecruitingQueueViewModel& TutorialBarracks::Queue() const {
    return *_needs.Barracks.GetBarracksRecruitingQueueViewModel();
}

bool TutorialBarracks::IsTraining() const {
    return _needs.Barracks.IsSpeedingUp() || Queue().GetTroopCount() > 0;
}

bool TutorialBarracks::HasArmy() const { return _needs.Barracks.GetArmySize() >= armyToRecruit; }

bool TutorialBarracks::IsArmyKnown() const { return Queue().LastWaitTime() != DateTime::MaxValue(); }

bool TutorialBarracks::CanRecruit() const {
    return IsBuilt(Type::Barrack) &&
           std::ranges::any_of(_needs.Barracks.RecruitListEntries(), [](const auto& entry) {
               return entry->GetAvailable() && entry->GetCanAffordGoldCost() && entry->GetHasRoom();
           });
}

bool TutorialBarracks::LetsGo(Step from, Step to) {
    const bool isRecruiting = from == Step::TutorialBarracksAvailableAxeman ||
                              from == Step::TutorialBarracksRecruitUnits ||
                              from == Step::TutorialBarracksWaitForRecruiting;
    if (!isRecruiting || to != Step::PlayerBaseView) return true;
    if (!IsTraining() && HasArmy()) return true;
    _needs.Notices.Show("Wait for the units to finish first!", 2);
    return false;
}

} // namespace Palvo

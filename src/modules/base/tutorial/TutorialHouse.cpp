#include "modules/base/tutorial/TutorialHouse.h"

#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/handles/EditCancelConfirmViewModel.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "modules/base/screens/great_hall/TownHallViewModel.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/player/UserProfileViewModel.h"
#include "stores/base/IGreatHallProvider.h"

namespace Palvo {

void TutorialHouse::AddSteps() {
    AddHouse();
    AddCitizen();
}

void TutorialHouse::AddHouse() {
    const auto pointAtProfile = [this](bool isPointedAt) {
        _screen.Hud.GetProfileButton()->SetIsPointedAt(isPointedAt);
    };
    AddMoment(Step::TutorialBuildAHouseAvatarOnClick, [this, pointAtProfile] {
        ShowOnlyButton("Profile");
        pointAtProfile(true);
    });
    AddMoment(Step::TutorialBuildAHouseAvatarArrowStandby, [this, pointAtProfile] {
        _screen.Main.RemoveView(_screen.Hud);
        pointAtProfile(false);
        ShowNextCharacterText();
    });
    AddMoment(Step::TutorialBuildAHouseShowExitButtonArrow,
              [this] { Light(*_needs.Profile->GetExitButtonAlertIcon()); });
    for (const Step step :
         {Step::TutorialBuildAHouseBuildButtonArrow, Step::TutorialBuildAHouseOnBuildButtonOnClick})
        RequireToBuild(step, Type::House);
    AddMoment(Step::TutorialBuildAHouseBuildButtonArrow, [this] {
        PutOut(*_needs.Profile->GetExitButtonAlertIcon());
        PointAtBuild();
        OfferOnly(Type::House);
    });
    AddStep(Step::TutorialBuildAHouseOnBuildButtonOnClick,
            [this] { Offer(Type::House, BuildMenuTab::Base); });
    AddPlacing(Step::TutorialBuildAHousePurchaseButtonOnClick, Step::TutorialBlank);
    AddMoment(Step::TutorialBuildAHouseBuildingConfirmOnClick, [this] {
        _screen.Main.RemoveAllViews();
        ResetTutorialArrows();
    });
}

BuildingBubbleViewModel* TutorialHouse::CitizenBubble() const {
    for (IBaseBuildingController* building : _screen.BaseViewer.BaseBuildingControllers())
        if (auto* bubble = building->SceneObject().FindBelow<CitizenResourceCollectionBubbleViewModel>(
                Including::Inactive))
            return bubble;
    return nullptr;
}

// The player takes one in, which ends the step.
void TutorialHouse::WaitForCitizen() {
    _visit.Renew();
    _needs.Collection.ClaimCitizenEndEvent.Subscribe(&_visit, [this] {
        _timers.Wait(&_visit, 0).Then(&_visit, [this] {
            _signal.Fire(Step::TutorialDynamic);
            EndTask(); // of the next standby
        });
    });
    const auto isOnOffer = [this] {
        const BuildingBubbleViewModel* bubble = CitizenBubble();
        return _needs.Collection.IsClaiming() || (bubble && bubble->GetIsActive());
    };
    OfferUntil([] { return false; }, isOnOffer, [this] { return OfferCitizen(); });
}

// If there is none, what leads there has been done. Only the server knows that the new house has room.
Promise<> TutorialHouse::OfferCitizen() {
    return _needs.GreatHall.Setup()
        .Then(&_step, [this] { return _needs.GreatHall.GetNextCitizenAvailableAt(); })
        .Catch(&_step, [](const std::exception&) { return DateTime::MaxValue(); })
        .Then(&_step, [this](DateTime at) {
            BuildingBubbleViewModel* bubble = CitizenBubble();
            if (!bubble || at > PalvoTime::UtcNow()) {
                Skip("No citizen waits");
                return Promise<>(); // nor will one
            }
            bubble->SetIsActive(true);
            return Promise<>::Resolved();
        });
}

void TutorialHouse::AddCitizen() {
    Invite(Step::TutorialCitizenCollectionArrowAboveHouseStandby, Step::CitizenCollection);
    RequireToWaitFor(Step::TutorialCitizenCollectionArrowAboveHouse, Type::House);
    AddStep(Step::TutorialCitizenCollectionArrowAboveHouse,
            [this] { RestWhen([this] { return !IsUnderWay(Type::House); }, Step::TutorialBlank); });
    AddMoment(Step::TutorialCitizenCollectionArrowAboveCitizen, [this] {
        if (BuildingBubbleViewModel* bubble = CitizenBubble()) Light(*bubble->GetAlertIconViewModel());
    });
    AddMoment(Step::TutorialCitizenCollectionBubbleArrowHide, [] {});
    AddStep(Step::TutorialCitizenCollectionArrowAboveHouseStandby, [this] { WaitForCitizen(); });
    AddMoment(
        Step::TutorialCitizenCollectionTransitionState,
        [this] {
            PutOut(*_needs.TownHall.GetClaimCitizenButtonAlertIcon());
            ResetTutorialArrows();
            ShowNextCharacterText();
        },
        Step::TutorialDynamic);
}

} // namespace Palvo

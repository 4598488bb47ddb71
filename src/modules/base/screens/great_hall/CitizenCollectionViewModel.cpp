#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Items.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {

bool CitizenCollectionViewModel::IsClaiming() const { return _needs.GreatHall.Claims.HasAny(); }

Promise<> CitizenCollectionViewModel::Claim() {
    if (IsClaiming()) return Promise<>::Rejected(StillUnderWayException());
    const PlayerPlace here = _needs.StateSignal.Here();
    _needs.ButtonLock.LockForAnswer();
    _needs.LocallyCollected.Fire(ItemTypeEnum::Citizen);
    _needs.GreatHall.GetCitizenCount().Then(this,
                                            [this](uint32_t count) { SetCitizenCountShown(int(count)); });
    _needs.GreatHall.GetCitizenTaxRate().Then(this, [this](uint32_t rate) { SetTaxRateShown(int(rate)); });
    return _needs.GreatHall.CreateCitizen()
        .Then(this, [this] { return _needs.GreatHall.GetCitizenTaxRate(); })
        .Then(
            this,
            [this, here](uint32_t rate) {
                if (here.IsLeft()) return;
                _taxRate = int(rate);
                SetTaxIncreaseString(QString("+%1").arg(_taxRate - GetTaxRateShown()));
                _isCollectingCitizen = true;
                _needs.StateSignal.Fire(BaseViewState::CitizenCollection);
            },
            [this, here](const std::exception_ptr& error) {
                Log::Exception(error, "Failed to create new citizen");
                if (IsInDoubt(error))
                    _needs.Notices.ShowDoubt();
                else if (here.IsLeft())
                    _needs.Notices.Show("Failed to create new citizen!", 2);
                else
                    _needs.Dialogs.DisplayAlert("Error", "Failed to create new citizen!", false, false);
                _needs.ButtonLock.UnlockButtons();
                std::rethrow_exception(error);
            });
}

void CitizenCollectionViewModel::OnOpened() {
    _visit.Renew();
    _needs.ClaimedStart.Fire();
    _needs.Timers.Wait(&_visit, 0.7f).Then(&_visit, [this] { StartCitizenCount(); });
    _needs.Timers.Wait(&_visit, 1.1f).Then(&_visit, [this] { StartTaxRateCount(); });
}

void CitizenCollectionViewModel::StartCitizenCount() { SetCitizenCountShown(GetCitizenCountShown() + 1); }

void CitizenCollectionViewModel::StartTaxRateCount() {
    _needs.CountLerp.CountTo(
        &_visit, [this](int32_t rate) { SetTaxRateShown(rate); }, GetTaxRateShown(), _taxRate, 0.75f);
}

void CitizenCollectionViewModel::OnContinuePressed() {
    if (GetContinueButtonPressedTrigger()) return;
    SetContinueButtonPressedTrigger(true); // the view fades
    _needs.Timers.Wait(&_visit, 0.3f).Then(&_visit, [this] { OnClaimCitizenEnd(); });
}

void CitizenCollectionViewModel::OnClaimCitizenEnd() {
    EndClaim();
    // A tutorial leads on by itself.
    if (!_needs.Tutorial.IsInTutorial()) _needs.StateSignal.Fire(BaseViewState::PlayerBaseView);
}

void CitizenCollectionViewModel::OnClosed() {
    _visit.Renew();
    if (_isCollectingCitizen) EndClaim();
}

void CitizenCollectionViewModel::EndClaim() {
    _isCollectingCitizen = false;
    SetContinueButtonPressedTrigger(false);
    ClaimCitizenEndEvent.Raise();
    _needs.ButtonLock.UnlockButtons();
}

} // namespace Palvo

#include "moc_CitizenCollectionViewModel.cpp"

#pragma once

#include "core/Promise.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class ButtonLock;
class ErrorNotices;
class ICountLerpController;
class IDialogService;
class IGreatHallProvider;
class ITutorialService;
class PromiseTimerRunner;
struct OnCitizenClaimedStart;
struct OnLocalResourcesCollectedSignal;

// Claims a citizen who waits, and shows who has come and what they pay.
class CitizenCollectionViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, CitizenCountShown, 0)
    PROPERTY(int, TaxRateShown, 0)
    PROPERTY(QString, TaxIncreaseString)
    TRIGGER(ContinueButtonPressedTrigger)
public:
    struct Needs {
        ICountLerpController& CountLerp;
        BaseViewStateSignal& StateSignal;
        ITutorialService& Tutorial;
        Palvo::ButtonLock& ButtonLock;
        IGreatHallProvider& GreatHall;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        OnCitizenClaimedStart& ClaimedStart;
        OnLocalResourcesCollectedSignal& LocallyCollected;
        PromiseTimerRunner& Timers;
    };
    explicit CitizenCollectionViewModel(const Needs& needs) : _needs(needs) {}

    Event<> ClaimCitizenEndEvent;

    // Opens the screen when the citizen is there. Rejected, after telling the player, if none has come.
    Promise<> Claim();
    bool IsClaiming() const; // the server has not answered

    void OnOpened();
    void OnClosed(); // also by a player who does not wait for the end
    void StartCitizenCount();
    void StartTaxRateCount();
    Q_INVOKABLE void OnContinuePressed();
    void OnClaimCitizenEnd();

private:
    void EndClaim();

    const Needs _needs;
    Scope _visit;
    bool _isCollectingCitizen = false; // the player sees them
    int _taxRate = 0;                  // with the new citizen
};

} // namespace Palvo

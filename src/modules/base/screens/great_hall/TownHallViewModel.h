#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "engine/views/ViewModel.h"
#include "modules/base/contracts/BaseViewState.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class BaseViewStateSignal;
class CitizenCollectionViewModel;
class ErrorNotices;
class GreatHallAlertViewModel;
class IAdProvider;
class ICountLerpController;
class IGreatHallProvider;
class IPlayerInventory;
class ISoundProvider;
class ISoundService;
class ITime;
class TaxBoostAd;

// The page of the great hall: the taxes that wait there, and the citizens who pay them.
class TownHallViewModel final : public ViewModel, public ITickable {
    Q_OBJECT
    QUIET_PROPERTY(int, GreatHallLevel, 1)
    QUIET_PROPERTY(int, CitizenCount, 0)
    QUIET_PROPERTY(int, CitizenMax, 0)
    COMPUTED(bool, CanGenerateCitizens)
    COMPUTED(bool, CanPressClaimCitizen)
    COMPUTED(QString, TimeUntilNextCitizenText)
    COMPUTED(float, TimeUntilNextCitizenPercentage)
    QUIET_PROPERTY(int, CitizenTaxRate, 0) // gold an hour, without a boost
    COMPUTED(int, CurrentTaxRate)
    COMPUTED(int, TaxMax)
    COMPUTED(int, TaxAmount)
    COMPUTED(bool, IsTaxMaxed)
    QUIET_PROPERTY(bool, CanCollectTax, false)
    COMPUTED(bool, TaxesBoosted)
    COMPUTED(QString, TaxBoostTimeLeftText)
    QUIET_PROPERTY(bool, IsWatchingAd, false)                         // or about to
    PROPERTY(Palvo::AlertIconViewModel*, ClaimCitizenButtonAlertIcon) // lit by tutorials
public:
    struct Needs {
        ICountLerpController& CountLerp;
        BaseViewStateSignal& StateSignal;
        IPlayerInventory& Inventory;
        IGreatHallProvider& GreatHall;
        TaxBoostAd& BoostAd;
        IAdProvider& Ads;
        GreatHallAlertViewModel& Alert;
        CitizenCollectionViewModel& Collection;
        ErrorNotices& Notices;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        ITime& Time;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit TownHallViewModel(const Needs& needs);

    void OnOpened(std::string_view previous);
    void Tick() override; // once a second what the time changes is shown anew
    Q_INVOKABLE void OnCollectButtonPressed();
    Q_INVOKABLE void OnCollectRefused(); // tells why
    Q_INVOKABLE void OnWatchAdButtonPressed();
    Q_INVOKABLE void OnClaimCitizenButtonPressed();
    Q_INVOKABLE void OnAlertButtonPressed() { ShowAlert(false); }
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void ReadGreatHall();
    void OnResourcesChanged(const std::vector<Resource>& resources);
    void ShowAlert(bool justWatchedAd);
    void Refresh();
    DateTime TaxBoostEndsAt() const;
    void UpdateTaxes();
    void CountTaxesTo(int taxes);
    void PlayCollectSound();
    bool IsCitizenWaiting() const;
    QString TimeLeftText() const; // until the next citizen comes

    const Needs _needs;
    const Owned<AlertIconViewModel> _claimArrow;
    Scope _reading;
    float _secondsCounter = 1;
    BaseViewState _exit = BaseViewState::PlayerBaseView;
    bool _isCollecting = false;

    DateTime _nextCitizenStartAt, _nextCitizenAvailableAt;
    DateTime _lastTaxCalculated; // when the reserve was so much
    int32_t _taxReserve = 0;
    float _taxMaxDuration = 0; // hours of taxes that the hall can hold
    uint32_t _taxMultiplier = 1;
    DateTime _taxBoostStartedAt, _nextTaxBoostAvailableAt;

    int _taxes = 0;      // now
    int _shownTaxes = 0; // counts to them
    Scope _counting;
    int32_t _roomForGold = 0;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class EventSoundHandler;
class ICountLerpController;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
class TaxBoostAd;

// Greets the player with the taxes that wait in the great hall.
class TaxCollectionAlertViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, GoldAmount, 0)
    QUIET_PROPERTY(bool, IsBoosted, false)    // by an ad already
    QUIET_PROPERTY(bool, HasCollected, false) // from the press of a button until all is done
public:
    TaxCollectionAlertViewModel(IGreatHallProvider& greatHallProvider,
                                BaseViewStateSignal& baseViewStateSignal, TaxBoostAd& boostAd,
                                ICountLerpController& countLerpController, IPlayerInventory& playerInventory,
                                ErrorNotices& notices, IPlayerProduction& production,
                                EventSoundHandler& sounds);

    void Setup(int32_t taxes);
    Q_INVOKABLE void CollectTaxes();
    Q_INVOKABLE void WatchAd();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    Promise<> CountDownTo(int32_t left); // what does not fit into the store stays in the hall
    void Close();

    IGreatHallProvider& _greatHallProvider;
    BaseViewStateSignal& _baseViewStateSignal;
    TaxBoostAd& _boostAd;
    ICountLerpController& _countLerpController;
    IPlayerInventory& _playerInventory;
    ErrorNotices& _notices;
    IPlayerProduction& _production;
    EventSoundHandler& _sounds;
};

} // namespace Palvo

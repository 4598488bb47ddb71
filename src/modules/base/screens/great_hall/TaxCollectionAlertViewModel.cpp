#include "modules/base/screens/great_hall/TaxCollectionAlertViewModel.h"

#include "api/records/inventory/Resource.h"
#include "core/Log.h"
#include "foundation/contracts/ClientExceptions.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/great_hall/TaxBoostAd.h"
#include "stores/UnderWay.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/toolkit/EventSoundHandler.h"

#include <algorithm>

namespace Palvo {

TaxCollectionAlertViewModel::TaxCollectionAlertViewModel(
    IGreatHallProvider& greatHallProvider, BaseViewStateSignal& baseViewStateSignal, TaxBoostAd& boostAd,
    ICountLerpController& countLerpController, IPlayerInventory& playerInventory, ErrorNotices& notices,
    IPlayerProduction& production, EventSoundHandler& sounds)
    : _greatHallProvider(greatHallProvider), _baseViewStateSignal(baseViewStateSignal), _boostAd(boostAd),
      _countLerpController(countLerpController), _playerInventory(playerInventory), _notices(notices),
      _production(production), _sounds(sounds) {
    greatHallProvider.OnTaxReserveChanged.Subscribe(this, [this](int32_t taxes) {
        if (!GetHasCollected()) SetGoldAmount(taxes); // a raider may have been there
    });
}

void TaxCollectionAlertViewModel::Setup(int32_t taxes) {
    SetGoldAmount(taxes);
    SetIsBoosted(false);
    _production.GetIsGoldProductionAdBoosted().Then(this,
                                                    [this](bool isBoosted) { SetIsBoosted(isBoosted); });
}

void TaxCollectionAlertViewModel::CollectTaxes() {
    if (GetHasCollected()) return;
    SetHasCollected(true);
    _playerInventory.GetResourceItem(ResourceItemTypeEnum::Gold)
        .Then(this,
              [this](const Resource& gold) {
                  const int32_t room = std::max(gold.ResourceMaxCapacity - gold.ResourceValue, 0);
                  if (room == 0) {
                      _notices.Show("ResourceCapacityFull.Gold",
                                    "Resources full. Upgrade your treasury to increase gold capacity.");
                      return Promise<>::Resolved();
                  }
                  _sounds.PlayEffect("SoundsEffects.GoldCollectSound", 0, 0);
                  _greatHallProvider.CollectTax().Catch(this, [this](const std::exception_ptr& error) {
                      Log::Exception(error,
                                     "TaxCollectionAlertViewModel.CollectTaxes() - Failed to Collect taxes!");
                      _notices.ShowWhyNothingCame(error);
                  });
                  return CountDownTo(std::max(GetGoldAmount() - room, 0));
              })
        .Finally(this, [this] { Close(); });
}

void TaxCollectionAlertViewModel::WatchAd() {
    if (GetHasCollected()) return;
    SetHasCollected(true);
    _boostAd.Watch()
        .Then(this, [this] { Close(); })
        .Catch(this, [this](const UserCanceledException&) { SetHasCollected(false); })
        .Catch(this, [this](const StillUnderWayException&) { SetHasCollected(false); })
        .Catch(this, [this](const std::exception&) {
            _playerInventory.Setup();
            Close();
        });
}

Promise<> TaxCollectionAlertViewModel::CountDownTo(int32_t left) {
    return _countLerpController.CountTo(
        this, [this](int32_t gold) { SetGoldAmount(gold); }, GetGoldAmount(), left, 0.5f);
}

void TaxCollectionAlertViewModel::Close() {
    SetHasCollected(false);
    _baseViewStateSignal.FireIfOn(BaseViewState::ShowTaxCollectionAlert, BaseViewState::PlayerBaseView);
}

void TaxCollectionAlertViewModel::OnExitButtonPressed() {
    _baseViewStateSignal.Fire(BaseViewState::PlayerBaseView);
}

} // namespace Palvo

#include "moc_TaxCollectionAlertViewModel.cpp"

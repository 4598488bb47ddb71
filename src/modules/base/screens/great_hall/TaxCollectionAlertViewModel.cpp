#include "modules/base/screens/great_hall/TaxCollectionAlertViewModel.h"

#include "core/Log.h"
#include "foundation/contracts/ClientExceptions.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/great_hall/TaxBoostAd.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

void TaxCollectionAlertViewModel::CollectTaxes() {
    if (GetHasCollected()) return;
    SetHasCollected(true);
    _greatHallProvider.CollectTax().Catch(this, [](const std::exception& error) {
        Log::Exception(error, "TaxCollectionAlertViewModel.CollectTaxes() - Failed to Collect taxes!");
    });
    CountDown().Then(this, [this] { Close(); });
}

void TaxCollectionAlertViewModel::WatchAd() {
    if (GetHasCollected()) return;
    SetHasCollected(true);
    _boostAd.Watch()
        .Then(this, [this] { Close(); })
        .Catch(this, [this](const UserCanceledException&) { SetHasCollected(false); })
        .Catch(this, [this](const std::exception&) {
            _playerInventory.Setup();
            Close();
        });
}

Promise<> TaxCollectionAlertViewModel::CountDown() {
    return _countLerpController.CountTo(
        this, [this](int32_t gold) { SetGoldAmount(gold); }, GetGoldAmount(), 0, 0.5f);
}

void TaxCollectionAlertViewModel::Close() {
    SetHasCollected(false);
    _baseViewStateSignal.FireFrom(BaseViewState::ShowTaxCollectionAlert, BaseViewState::PlayerBaseView);
}

void TaxCollectionAlertViewModel::OnExitButtonPressed() {
    _baseViewStateSignal.Fire(BaseViewState::PlayerBaseView);
}

} // namespace Palvo

#include "moc_TaxCollectionAlertViewModel.cpp"

#include "screens/shop/BuilderPassInfoViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ClientExceptions.h"
#include "screens/Navigator.h"
#include "screens/shop/BuilderPass.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ShopRecords.h"
#include "stores/shop/IInAppPurchaseProvider.h"

namespace Palvo {

BuilderPassInfoViewModel::BuilderPassInfoViewModel(const Needs& needs) : _needs(needs) {
    SetValidatingSubViewModel(&needs.Counter);
}

double BuilderPassInfoViewModel::GetSecondsToEnd() const {
    return (_end - PalvoTime::UtcNow()).TotalSeconds();
}

void BuilderPassInfoViewModel::OnOpened() {
    _visit.Renew();
    _needs.Pass.FindEnd().Then(&_visit, [this](DateTime end) {
        _end = end;
        OnPropertyChanged("SecondsToEnd");
        SetIsOwned(end > PalvoTime::UtcNow());
        _needs.Timers.Until(&_visit, end).Then(&_visit, [this] { SetIsOwned(false); });
    });
    _needs.Pass.FindOffer()
        .Then(this,
              [this](const Ref<PurchasableItem>& offer) {
                  SetRuneRewardAmount(RunesIn(offer->SubscriptionDailyRewards));
                  SetDescription(QString::fromStdString(offer->Description));
                  return _needs.Store.GetProduct(offer->InAppPurchaseType);
              })
        .Then(this,
              [this](const ProductInfo& product) {
                  SetLocalizedPrice(QString::fromStdString(product.LocalizedPriceString));
              })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BuilderPassInfoViewModel.OnOpened() - The pass has no price");
        });
}

void BuilderPassInfoViewModel::OnCloseButtonPressed() { _needs.Navigator.Back(); }

void BuilderPassInfoViewModel::OnBuyButtonPressed() {
    _needs.Pass.Buy().Then(
        this,
        [this] {
            if (_needs.Navigator.IsOn("BuilderPassInfo")) OnCloseButtonPressed();
        },
        [](const std::exception&) {}); // the player knows
}

} // namespace Palvo

#include "moc_BuilderPassInfoViewModel.cpp"

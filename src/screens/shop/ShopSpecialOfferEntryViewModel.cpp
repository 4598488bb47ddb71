/*
 * Fills the entry of a real-money package from its record, and asks the store for the price, which
 * arrives later. ShowPurchases can be called again with a newer record, but it renews only the
 * count: the title, the end and the contents stay with the record given first.
 */
#include "screens/shop/ShopSpecialOfferEntryViewModel.h"

#include "foundation/PalvoTime.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"
#include "screens/shop/ShopRecords.h"
#include "stores/shop/IInAppPurchaseProvider.h"

namespace Palvo {

ShopSpecialOfferEntryViewModel::ShopSpecialOfferEntryViewModel(const Ref<PurchasableItem>& offer,
                                                               const Needs& needs)
    : _needs(needs), _offer(offer) {
    SetPurchaseId(int(offer->PurchaseId));
    SetValueBadge(offer->ValueBadge);
    SetHasEnd(offer->EndAt.has_value());
    SetTitle(QString::fromStdString(offer->Title));
    // Only the first skin is kept; without one Skin stays -1.
    if (!offer->PurchasedBaseSkins.empty()) SetSkin(int(offer->PurchasedBaseSkins[0]));
    ShowPurchases(*offer);
    needs.Store.GetProduct(offer->InAppPurchaseType)
        .Then(this,
              [this](const ProductInfo& product) {
                  SetCostText(QString::fromStdString(product.LocalizedPriceString));
              })
        .Catch(this, [](const std::exception&) {}); // the store is asked again at the next visit
}

void ShopSpecialOfferEntryViewModel::ShowPurchases(const PurchasableItem& offer) {
    SetPurchasesLeft(offer.MaxPurchasesAllowed - int(offer.TotalPurchasedCount));
}

ViewModelList* ShopSpecialOfferEntryViewModel::ContentsForView() {
    // Built at the first read and then kept. An offer without lines is worked out again at each
    // read, as its count stays 0.
    if (_contents.Count() == 0) _contents.Set(LinesOf(*_offer));
    return &_contents.Shown();
}

double ShopSpecialOfferEntryViewModel::GetSecondsLeft() const {
    // 0 also stands for an offer without an end, so HasEnd tells the two apart. Past the end the
    // value is negative.
    return _offer->EndAt ? (*_offer->EndAt - PalvoTime::UtcNow()).TotalSeconds() : 0;
}

void ShopSpecialOfferEntryViewModel::OnPurchaseButtonClicked() {
    _needs.Popup.SetupFromPurchasableItem(_offer);
}

void ShopSpecialOfferEntryViewModel::OnInfoButtonClicked() {
    _needs.Dialogs.DisplayAlert(_offer->Title, _offer->Description, false, false);
}

} // namespace Palvo

#include "moc_ShopSpecialOfferEntryViewModel.cpp"

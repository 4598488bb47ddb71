#pragma once

#include "engine/views/ViewModel.h"

#include "core/Ref.h" // not first: moc trips over <compare>
#include "screens/shop/SpecialOfferEntryViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct PurchasableItem;
}

namespace Palvo {

class IDialogService;
class IInAppPurchaseProvider;
class InAppPurchaseShopPopupSpecialOfferViewModel;

// A package for real money.
class ShopSpecialOfferEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PurchaseId, 0)
    QUIET_PROPERTY(int, Skin, -1) // a BuildingSkinEnum, if it holds one
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(QString, CostText) // in the store's own words
    QUIET_PROPERTY(int, ValueBadge, 0)
    QUIET_PROPERTY(int, PurchasesLeft, 0)
    QUIET_PROPERTY(bool, HasEnd, false)
    COMPUTED(double, SecondsLeft)                                            // of one that has an end
    Q_PROPERTY(Palvo::ViewModelList* Contents READ ContentsForView CONSTANT) // made for offers in sight
public:
    struct Needs {
        IInAppPurchaseProvider& Store;
        InAppPurchaseShopPopupSpecialOfferViewModel& Popup;
        IDialogService& Dialogs;
    };
    ShopSpecialOfferEntryViewModel(const Ref<PurchasableItem>& offer, const Needs& needs);

    const Ref<PurchasableItem>& Offer() const { return _offer; }
    void ShowPurchases(const PurchasableItem& offer);

    Q_INVOKABLE void OnPurchaseButtonClicked();
    Q_INVOKABLE void OnInfoButtonClicked();

private:
    ViewModelList* ContentsForView();

    const Needs _needs;
    const Ref<PurchasableItem> _offer;
    OwnedRows<SpecialOfferEntryViewModel> _contents{this};
};

} // namespace Palvo

#include "screens/shop/InAppPurchaseEntryViewModel.h"

#include "api/records/shop/Shop.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ShopRecords.h"
#include "stores/shop/IInAppPurchaseProvider.h"

#include <QRegularExpression>

#include <tuple>

namespace Palvo {

InAppPurchaseEntryViewModel::InAppPurchaseEntryViewModel(const ProductInfo& product, const Needs& needs)
    : _needs(needs) {
    SetInAppPurchaseType(int(product.ProductType));
    SetCostText(QString::fromStdString(product.LocalizedPriceString));
    if (product.PurchasableItem) SetAmount(RunesIn(product.PurchasableItem->PurchasedResources));
    // Stores add the name of the game in brackets.
    static const QRegularExpression inBrackets("\\(([^()]+)\\)");
    SetTitle(QString::fromStdString(product.LocalizedTitle).remove(inBrackets).trimmed());
}

bool InAppPurchaseEntryViewModel::IsLike(const InAppPurchaseEntryViewModel& other) const {
    const auto shown = [](const InAppPurchaseEntryViewModel& one) {
        return std::tuple(one.GetInAppPurchaseType(), one.GetTitle(), one.GetAmount(), one.GetCostText());
    };
    return shown(*this) == shown(other);
}

void InAppPurchaseEntryViewModel::OnPurchaseButtonClicked() {
    const auto type = InAppPurchaseTypeEnum(GetInAppPurchaseType());
    _needs.Counter.ServeForMoney([&store = _needs.Store, type] { return store.Purchase(type); })
        .Catch(nullptr, [](const std::exception&) {}); // the player knows
}

} // namespace Palvo

#include "moc_InAppPurchaseEntryViewModel.cpp"

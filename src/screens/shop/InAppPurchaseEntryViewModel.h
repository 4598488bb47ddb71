#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct ProductInfo;
}

namespace Palvo {

class IInAppPurchaseProvider;
class InAppPurchaseValidatingSubViewModel;

// Runes for real money.
class InAppPurchaseEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, InAppPurchaseType, 0)
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(int, Amount, 0)
    QUIET_PROPERTY(QString, CostText) // in the store's own words
public:
    struct Needs {
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
    };
    InAppPurchaseEntryViewModel(const ProductInfo& product, const Needs& needs);

    bool IsLike(const InAppPurchaseEntryViewModel& other) const;

    Q_INVOKABLE void OnPurchaseButtonClicked();

private:
    const Needs _needs;
};

} // namespace Palvo

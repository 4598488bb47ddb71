#pragma once

#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"

namespace Palvo {

class BuilderPass;
class IInAppPurchaseProvider;
class Navigator;

// Says what the builder pass is good for, and sells it.
class BuilderPassInfoViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, RuneRewardAmount, 0)
    QUIET_PROPERTY(QString, LocalizedPrice)
    QUIET_PROPERTY(QString, Description)
    PROPERTY(Palvo::InAppPurchaseValidatingSubViewModel*, ValidatingSubViewModel)
public:
    struct Needs {
        BuilderPass& Pass;
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
        Palvo::Navigator& Navigator;
    };
    explicit BuilderPassInfoViewModel(const Needs& needs);

    void OnOpened();
    Q_INVOKABLE void OnBuyButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    const Needs _needs;
};

} // namespace Palvo

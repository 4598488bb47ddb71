#pragma once

#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>

namespace Palvo::inline Communication::inline Protobuf {
enum class InAppPurchaseTypeEnum : int32_t;
}

namespace Palvo {

class IDialogService;
class IInAppPurchaseProvider;
class ISpecialOffersProvider;
class ITextProvider;
class Navigator;
struct SelectPurchasableItemsSignal;

// The offer of a bundle, in the shop.
class BuildABundleEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Price)
public:
    BuildABundleEntryViewModel(const QString& price, Navigator& navigator)
        : _valuePrice(price), _navigator(navigator) {}
    Q_INVOKABLE void OnBuildNowButtonPressed();

private:
    Navigator& _navigator;
};

// Something for a bundle: a choice, or a slot that takes one.
class BundleItemCardEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0) // none in an empty slot
    QUIET_PROPERTY(int, Count, 0)
public:
    BundleItemCardEntryViewModel(int itemType, int count, std::function<void()> click)
        : _valueItemType(itemType), _valueCount(count), _click(std::move(click)) {}

    bool IsEmpty() const { return GetItemType() == 0; }
    void Take(int itemType, int count) {
        SetItemType(itemType);
        SetCount(count);
    }
    Q_INVOKABLE void OnClicked() { _click(); } // chooses it, or empties the slot

private:
    const std::function<void()> _click;
};

// The bundle that the player puts together: three things of a list, for one price.
class BuildABundlePopupViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(BundleItemCardEntryViewModel, BundleItemCards)
    OWNED_ROWS(BundleItemCardEntryViewModel, SelectedItems) // three slots
    QUIET_PROPERTY(int, NextBundleItemIndex, 1)             // of the first empty slot, 4 without one
    QUIET_PROPERTY(QString, Price)
    QUIET_PROPERTY(bool, IsConfirming, false) // the player has a last look
    PROPERTY(Palvo::InAppPurchaseValidatingSubViewModel*, ValidatingSubViewModel)
public:
    struct Needs {
        ISpecialOffersProvider& SpecialOffers;
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        Palvo::Navigator& Navigator;
        SelectPurchasableItemsSignal& Selected;
    };
    explicit BuildABundlePopupViewModel(const Needs& needs);

    void OnOpened(); // with nothing chosen
    void SelectItem(int itemType, int count);

    Q_INVOKABLE void OnConfirmButtonPressed();
    Q_INVOKABLE void OnPurchaseButtonPressed();
    Q_INVOKABLE void OnBackToChoicesPressed() { SetIsConfirming(false); }
    Q_INVOKABLE void OnInfoButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void AskForPrice();
    void EmptySlots();
    void FindNextSlot();
    void ShowRefusal(const std::string& key, const std::string& builtIn);

    const Needs _needs;
    InAppPurchaseTypeEnum _type{};
};

} // namespace Palvo

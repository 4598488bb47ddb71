#pragma once

#include "core/Container.h"
#include "screens/shop/BuildABundle.h"
#include "screens/shop/InAppPurchaseEntryViewModel.h"
#include "screens/shop/InAppPurchaseShopChestPopupViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupRollRatesViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"
#include "screens/shop/ShopBuilderHutSpecialOfferEntryViewModel.h"
#include "screens/shop/ShopItemEntryViewModel.h"
#include "screens/shop/ShopSpecialOfferEntryViewModel.h"
#include "stores/Deadline.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo {

class GameStateSignal;
class IDailyRewardProvider;
class IDialogService;
class IShopSetupService;
class ISubscriptionProvider;
class ITextProvider;
class PromiseTimerRunner;
class ResourceBarsViewModel;

// The one place where the player buys: runes for real money, and for runes or money all the rest. Its shelves
// are filled when it opens, and again when new deals are due.
class InAppPurchaseShopViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(DailyDealEntryViewModel, DailyDealEntries)
    ROWS(SpecialOfferEntries)
    PROPERTY(Palvo::ShopBuilderHutSpecialOfferEntryViewModel*, ShopBuilderHutSpecialOfferEntry)
    OWNED_ROWS(BuildABundleEntryViewModel, BuildABundleEntries)
    OWNED_ROWS(InAppPurchaseEntryViewModel, ShopEntries)
    OWNED_ROWS(ShopChestEntryViewModel, ShopChestEntries)
    OWNED_ROWS(ShopResourcePurchaseViewModel, GoldOfferEntries)
    OWNED_ROWS(ShopResourcePurchaseViewModel, SpeedUpPackEntries)
    QUIET_PROPERTY(bool, IsForRunes, false)                        // that is what the player came for
    COMPUTED(double, SecondsLeft)                                  // until the deals change
    QUIET_PROPERTY(bool, IsRestocking, false)                      // they change now
    QUIET_PROPERTY(bool, IsStoreSilent, false)                     // the phone's store names no prices
    PROPERTY(Palvo::AlertIconViewModel*, FreshDealHeaderAlertIcon) // lit by guides
    PROPERTY(Palvo::InAppPurchaseShopPopupSpecialOfferViewModel*, PopupSpecialOfferViewModel)
    PROPERTY(Palvo::InAppPurchaseShopChestPopupViewModel*, ShopChestPopupViewModel)
    PROPERTY(Palvo::InAppPurchaseShopPopupRollRatesViewModel*, PopupRollRatesViewModel)
    PROPERTY(Palvo::InAppPurchaseValidatingSubViewModel*, ValidatingSubViewModel)
public:
    struct Needs {
        ShopItemEntryViewModel::Needs Items;
        IInAppPurchaseProvider& Store;
        ISpecialOffersProvider& SpecialOffers;
        ISubscriptionProvider& Subscriptions;
        IDailyRewardProvider& DailyRewards;
        IShopSetupService& ShopSetup;
        InAppPurchaseShopPopupRollRatesViewModel& RollRates;
        InAppPurchaseValidatingSubViewModel& Counter;
        ShopBuilderHutSpecialOfferEntryViewModel::Needs Pass;
        Palvo::Navigator& Navigator;
        GameStateSignal& GameState;
        ResourceBarsViewModel& ResourceBars;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        PromiseTimerRunner& Timers;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit InAppPurchaseShopViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();

    Q_INVOKABLE void OnRetryButtonPressed() { SetupInAppPurchasables(); }
    Q_INVOKABLE void OnSpecialOffersInfoButtonClicked();
    Q_INVOKABLE void OnDailyDealsInfoButtonClicked();
    Q_INVOKABLE void OnRunesInfoButtonClicked();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Initialize();
    void ShowResetTime(DateTime time);
    void Restock();
    void SetupInAppPurchasables();
    void SetupSpecialOffers();
    void ShowOffers(const std::vector<Ref<PurchasableItem>>& offers);
    void ShowBuilderPass(const Ref<PurchasableItem>& offer);
    void ShowThoseOnSale();
    void ShowInfo(const std::string& topic, const std::string& title, const std::string& body);
    template <class Row> void Fill(const Promise<std::vector<Ref<ShopItem>>>& items, OwnedRows<Row>& rows);

    const Needs _needs;
    const Owned<AlertIconViewModel> _freshDealArrow;
    std::vector<Owned<ShopSpecialOfferEntryViewModel>> _offers; // those that are sold out as well
    Owned<ShopBuilderHutSpecialOfferEntryViewModel> _builderPass;
    DateTime _resetsAt;
    Deadline _newDeals{_needs.Timers, TimeSpan::FromSeconds(10)};
    Scope _visit, _filling, _pricing, _offering; // the latest answer of each kind counts
};

} // namespace Palvo

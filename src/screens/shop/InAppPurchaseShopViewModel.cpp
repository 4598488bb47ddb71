#include "screens/shop/InAppPurchaseShopViewModel.h"

#include "api/records/events/Achievements.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/shop/BuilderPass.h"
#include "screens/shop/InAppPurchaseShopChestPopupViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupRollRatesViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ShopRecords.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/IShopSetupService.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "ui/Texts.h"
#include "ui/TutorialArrow.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr InAppPurchaseTypeEnum RunePacks[] = {
    InAppPurchaseTypeEnum::HandfulOfRunes, InAppPurchaseTypeEnum::BagOfRunes,
    InAppPurchaseTypeEnum::BucketOfRunes,  InAppPurchaseTypeEnum::BoxOfRunes,
    InAppPurchaseTypeEnum::ChestOfRunes,   InAppPurchaseTypeEnum::BankOfRunes};

} // namespace

InAppPurchaseShopViewModel::InAppPurchaseShopViewModel(const Needs& needs)
    : _needs(needs), _freshDealArrow(MakeTutorialArrow(needs.AlertIcons)) {
    SetFreshDealHeaderAlertIcon(_freshDealArrow.get());
    SetPopupSpecialOfferViewModel(&needs.Items.OfferPopup);
    SetShopChestPopupViewModel(&needs.Items.ChestPopup);
    SetPopupRollRatesViewModel(&needs.RollRates);
    SetValidatingSubViewModel(&needs.Counter);
    needs.SpecialOffers.OnSpecialOfferUpdated.Subscribe(this, [this](const Ref<PurchasableItem>& offer) {
        for (const Owned<ShopSpecialOfferEntryViewModel>& entry : _offers)
            if (entry->Offer()->PurchaseId == offer->PurchaseId) entry->ShowPurchases(*offer);
        ShowThoseOnSale();
    });
    // After a purchase as well, which may unlock another offer.
    needs.Subscriptions.OnSubscriptionUpdated.Subscribe(this, [this] { SetupSpecialOffers(); });
    needs.ResourceBars.OnRuneIconPressedAction.Subscribe(this, [this] {
        SetIsForRunes(false); // somebody who is here may have looked elsewhere
        SetIsForRunes(true);
        _needs.Navigator.Open("InAppPurchaseShop");
    });
}

void InAppPurchaseShopViewModel::OnOpened() {
    _needs.Items.OfferPopup.OnShopOpened();
    _needs.Items.ChestPopup.OnCancelButtonClicked();
    SetIsRestocking(false);
    _visit.Renew();
    _needs.Items.Shop.OnShopResetTimeUpdated.Subscribe(&_visit,
                                                       [this](DateTime time) { ShowResetTime(time); });
    Initialize();
}

void InAppPurchaseShopViewModel::OnClosed() {
    _visit.Renew();
    _newDeals.Cancel();
    SetIsForRunes(false);
}

void InAppPurchaseShopViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

// The shelves

void InAppPurchaseShopViewModel::Initialize() {
    IShopProvider& shop = _needs.Items.Shop;
    _filling.Renew();
    shop.GetShopResetTime().Then(&_visit, [this](DateTime time) { ShowResetTime(time); });
    Fill(shop.GetDailyDeals(), DailyDealEntries());
    Fill(shop.GetLootCrates(), ShopChestEntries());
    Fill(shop.GetGoldOffers(), GoldOfferEntries());
    Fill(shop.GetSpeedUpPacks(), SpeedUpPackEntries());
    SetupInAppPurchasables();
    SetupSpecialOffers();
}

// What is on offer as before keeps its card: to make all of them anew takes two frames.
template <class Row>
void InAppPurchaseShopViewModel::Fill(const Promise<std::vector<Ref<ShopItem>>>& items,
                                      OwnedRows<Row>& rows) {
    items.Then(&_filling, [this, &rows](const std::vector<Ref<ShopItem>>& onOffer) {
        std::vector<Owned<Row>> filled, shown = rows.Take();
        for (const Ref<ShopItem>& item : onOffer) {
            if (!IsOnSale(*item)) continue;
            const auto same = std::ranges::find_if(
                shown, [&item](const Owned<Row>& row) { return row && row->Item() == item; });
            filled.push_back(same == shown.end() ? MakeOwned<Row>(item, _needs.Items) : std::move(*same));
        }
        rows.Set(std::move(filled));
    });
}

double InAppPurchaseShopViewModel::GetSecondsLeft() const {
    return (_resetsAt - PalvoTime::UtcNow()).TotalSeconds();
}

void InAppPurchaseShopViewModel::ShowResetTime(DateTime time) {
    _resetsAt = time;
    OnPropertyChanged("SecondsLeft");
    if (time > DateTime()) _newDeals.AskForNext(time, [this] { Restock(); });
}

// Nothing is sold at the prices of before.
void InAppPurchaseShopViewModel::Restock() {
    SetIsRestocking(true);
    _needs.Items.OfferPopup.OnShopRestocked();
    _needs.Items.ChestPopup.OnCancelButtonClicked();
    _needs.ShopSetup.Setup()
        .Catch(&_visit,
               [](const std::exception& error) {
                   Log::Exception(error, "InAppPurchaseShopViewModel.Restock() Failed!");
               })
        .Then(&_visit, [this] {
            SetIsRestocking(false);
            Initialize();
        });
}

// For real money

void InAppPurchaseShopViewModel::SetupInAppPurchasables() {
    _pricing.Renew();
    std::vector<Promise<ProductInfo>> products;
    for (const InAppPurchaseTypeEnum type : RunePacks)
        products.push_back(
            _needs.Store.GetProduct(type).Catch(&_pricing, [type](const std::exception& error) {
                Log::Exception(error, "InAppPurchaseShopViewModel.SetupInAppPurchasables() - Failed to get " +
                                          ToString(type) + "!");
                return ProductInfo();
            }));
    All(products).Then(&_pricing, [this](const std::vector<ProductInfo>& packs) {
        std::vector<Owned<InAppPurchaseEntryViewModel>> entries;
        for (const ProductInfo& pack : packs)
            if (!pack.LocalizedPriceString.empty())
                entries.push_back(MakeOwned<InAppPurchaseEntryViewModel>(
                    pack, InAppPurchaseEntryViewModel::Needs{_needs.Store, _needs.Counter}));
        SetIsStoreSilent(entries.empty());
        const auto isSame = [](const auto& one, const auto& other) { return one->IsLike(*other); };
        if (!std::ranges::equal(entries, ShopEntries(), isSame)) ShopEntries().Set(std::move(entries));
    });
}

void InAppPurchaseShopViewModel::SetupSpecialOffers() {
    _offering.Renew();
    _needs.SpecialOffers.GetAllSpecialOffers().Then(
        &_offering, [this](const std::vector<Ref<PurchasableItem>>& offers) { ShowOffers(offers); });
}

void InAppPurchaseShopViewModel::ShowOffers(const std::vector<Ref<PurchasableItem>>& offers) {
    std::vector<Owned<ShopSpecialOfferEntryViewModel>> entries;
    Ref<PurchasableItem> pass, bundle;
    for (const Ref<PurchasableItem>& offer : offers) {
        if (!IsOnSale(*offer)) continue;
        if (offer->PurchaseId == PurchaseIdEnum::SubscriptionBuilder)
            pass = offer;
        else if (offer->PurchaseId == PurchaseIdEnum::BundleBuilderOne)
            bundle = offer;
        else if (const auto same = std::ranges::find_if(_offers,
                                                        [&offer](const auto& entry) {
                                                            return entry && entry->Offer() == offer &&
                                                                   !entry->GetCostText().isEmpty();
                                                        });
                 same != _offers.end())
            entries.push_back(std::move(*same));
        else
            entries.push_back(MakeOwned<ShopSpecialOfferEntryViewModel>(
                offer, ShopSpecialOfferEntryViewModel::Needs{_needs.Store, _needs.Items.OfferPopup,
                                                             _needs.Dialogs}));
    }
    std::swap(_offers, entries);
    ShowThoseOnSale();
    ShowBuilderPass(pass);
    // The card dealer has no table to put a bundle together.
    if (!bundle || _needs.GameState.CurrentState() == GameState::CardDealerView)
        return BuildABundleEntries().Clear();
    _needs.Store.GetProduct(bundle->InAppPurchaseType)
        .Then(&_offering,
              [this](const ProductInfo& product) {
                  std::vector<Owned<BuildABundleEntryViewModel>> entries;
                  entries.push_back(MakeOwned<BuildABundleEntryViewModel>(
                      QString::fromStdString(product.LocalizedPriceString), _needs.Navigator));
                  BuildABundleEntries().Set(std::move(entries));
              })
        .Catch(&_offering, [](const std::exception& error) {
            Log::Exception(error,
                           "InAppPurchaseShopViewModel.SetupSpecialOffers failed to get product info for "
                           "bundle builder");
        });
}

void InAppPurchaseShopViewModel::ShowThoseOnSale() {
    QList<ViewModel*> onSale;
    for (const Owned<ShopSpecialOfferEntryViewModel>& entry : _offers)
        if (entry->GetPurchasesLeft() > 0) onSale.append(entry.get());
    SpecialOfferEntries().Set(onSale);
}

// Those who have it find its runes here, the others its price.
void InAppPurchaseShopViewModel::ShowBuilderPass(const Ref<PurchasableItem>& offer) {
    _needs.Pass.Pass.FindEnd().Then(&_offering, [this, offer](DateTime end) {
        const bool isOwned = end > PalvoTime::UtcNow();
        auto entry = MakeOwned<ShopBuilderHutSpecialOfferEntryViewModel>(_needs.Pass);
        ShopBuilderHutSpecialOfferEntryViewModel* shown = offer || isOwned ? entry.get() : nullptr;
        std::swap(_builderPass, entry);
        SetShopBuilderHutSpecialOfferEntry(shown);
        if (offer) {
            shown->SetRuneRewardAmount(RunesIn(offer->SubscriptionDailyRewards));
            _needs.Store.GetProduct(offer->InAppPurchaseType)
                .Then(&_offering, [shown](const ProductInfo& product) {
                    shown->SetCostText(QString::fromStdString(product.LocalizedPriceString));
                });
        }
        if (!isOwned) return;
        shown->SetEnd(end);
        shown->SetIsOwned(true);
        _needs.Timers.Until(&_offering, end).Then(&_offering, [shown] { shown->SetIsOwned(false); });
        shown->SetCanCollectAt(DateTime::MaxValue());
        _needs.DailyRewards.GetDailyRewardData(RewardTypeEnum::BuilderPass)
            .Then(&_offering, [shown](const Ref<DailyRewardData>& reward) {
                if (!reward) return;
                shown->SetRuneRewardAmount(RunesIn(reward->ResourceRewards));
                shown->SetCanCollectAt(reward->CanCollectAt);
            });
    });
}

// What it is all about

void InAppPurchaseShopViewModel::ShowInfo(const std::string& topic, const std::string& title,
                                          const std::string& body) {
    GetTextsOr(_needs.Texts, this, {"Shop.Info." + topic + ".Title", "Shop.Info." + topic + ".Body"},
               {title, body})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

void InAppPurchaseShopViewModel::OnSpecialOffersInfoButtonClicked() {
    ShowInfo("SpecialOffers", "Special Offers", "Discounted Offers and Special Passes.");
}
void InAppPurchaseShopViewModel::OnDailyDealsInfoButtonClicked() {
    ShowInfo("DailyDeals", "Daily Deals",
             "Rotating selection of deals for the day. Deals refresh every 2 hours.");
}
void InAppPurchaseShopViewModel::OnRunesInfoButtonClicked() {
    ShowInfo("Runes", "Runes", "Purchase Runes as a special currency.");
}

} // namespace Palvo

#include "moc_InAppPurchaseShopViewModel.cpp"

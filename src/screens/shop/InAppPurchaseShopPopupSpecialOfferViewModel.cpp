#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"

#include "api/records/shop/Shop.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "screens/Navigator.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ReadyAd.h"
#include "screens/shop/ShopRecords.h"
#include "screens/shop/SkinFitting.h"
#include "stores/Lists.h"
#include "stores/PaidCommand.h"
#include "stores/base/SetSkinPreviewSignal.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/ILootCrateItemProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/ISpecialOffersProvider.h"

namespace Palvo {

using Popup = InAppPurchaseShopPopupSpecialOfferViewModel;

Popup::InAppPurchaseShopPopupSpecialOfferViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {}

// What is on show

void Popup::SetupFromPurchasableItem(const Ref<PurchasableItem>& offer) {
    _asking.Renew();
    _offer = offer;
    _shopItem = nullptr;
    SetIsForMoney(true);
    SetTitle(QString::fromStdString(offer->Title));
    SetDescription(QString::fromStdString(offer->Description));
    SetCostText("");
    _needs.Store.GetProduct(offer->InAppPurchaseType).Then(&_asking, [this](const ProductInfo& product) {
        SetCostText(QString::fromStdString(product.LocalizedPriceString));
    });
    SetItemCostType(0);
    SetItemCostAmount(0);
    SetCanAfford(true); // the phone's store knows better
    SetIsWaiting(false);
    SetIsAdWatchRequired(false);
    SetShowTimer(offer->EndAt.has_value());
    OfferEntries().Set(LinesOf(*offer));
    EndAt(offer->EndAt.value_or(DateTime()));
    Open(offer->MaxPurchasesAllowed, int(offer->TotalPurchasedCount));
}

void Popup::SetupFromShopItem(const Ref<ShopItem>& item, bool expires) {
    _asking.Renew();
    _offer = nullptr;
    _shopItem = item;
    SetIsForMoney(false);
    SetItemType(int(item->ItemType));
    SetItemAmount(int(item->ItemCount));
    SetIsPack(item->ItemType >= ItemTypeEnum::HandfulOfGold && item->ItemType <= ItemTypeEnum::CrateOfStone);
    const bool isFree = item->ItemCost.empty();
    SetItemCostType(isFree ? int(ItemTypeEnum::Rune) : int(item->ItemCost[0].ResourceType));
    SetItemCostAmount(isFree ? 0 : item->ItemCost[0].ResourceValue);
    SetIsWaiting(true);
    _needs.Inventory.CanAfford(PriceOf(*item)).Then(&_asking, [this](bool canAfford) {
        SetCanAfford(canAfford);
        SetIsWaiting(false);
    });
    SetIsAdWatchRequired(item->IsAdWatchRequired);
    SetShowTimer(expires);
    OfferEntries().Clear();
    EndAt(DateTime());
    _needs.Shop.GetShopResetTime().Then(&_asking, [this](DateTime resetsAt) { EndAt(resetsAt); });
    Open(1, item->LastPurchasedAt ? 1 : 0);
}

void Popup::Open(int maxPurchases, int purchases) {
    SetMaxPurchasesAllowed(maxPurchases);
    SetTotalPurchasedCount(purchases);
    for (const char* name : {"IsFullyBought", "SecondsLeft"}) OnPropertyChanged(name);
    if (IsOver()) return TellThatItIsOver();
    SetIsActive(true);
    if (GetIsAdWatchRequired() && !GetIsFullyBought()) LookForAd();
}

bool Popup::GetIsFullyBought() const { return GetTotalPurchasedCount() >= GetMaxPurchasesAllowed(); }
double Popup::GetSecondsLeft() const { return (_endAt - PalvoTime::UtcNow()).TotalSeconds(); }
bool Popup::IsOver() const { return _endAt > DateTime() && _endAt <= PalvoTime::UtcNow(); }

void Popup::TellThatItIsOver() {
    SetIsActive(false);
    if (_offer)
        _needs.Notices.Show("SpecialOffer.Expired", "Special Offer is expired!");
    else if (GetShowTimer())
        _needs.Notices.Show("DailyDeal.Expired", "Daily Deal is expired!");
    else
        _needs.Notices.Show("Shop.NewPrices", "The shop has new prices. Have another look!");
}

void Popup::EndAt(DateTime end) {
    _endAt = end;
    OnPropertyChanged("SecondsLeft");
    if (end == DateTime()) return;
    _needs.Timers.Until(&_asking, end).Then(&_asking, [this] {
        if (GetIsActive()) TellThatItIsOver();
    });
}

void Popup::OnShopOpened() {
    if (!std::exchange(_isTryingOn, false)) SetIsActive(false);
}

void Popup::OnShopRestocked() {
    if (_shopItem && GetIsActive()) TellThatItIsOver();
}

void Popup::OnTryOnPressed(int skin) {
    _isTryingOn = true;
    const bool isAtDealer = _needs.GameState.CurrentState() == GameState::CardDealerView;
    _needs.SetSkinPreviewSignal.Fire(BuildingSkinEnum(skin),
                                     isAtDealer ? SetSkinPreviewStopPreviewIntent::CardDealerShop
                                                : SetSkinPreviewStopPreviewIntent::BaseViewShop);
}

// The purchase

void Popup::OnPurchaseButtonPressed() {
    if (!GetIsActive() || GetIsWaiting()) return; // a second tap, or one that is too early
    if (IsOver()) return TellThatItIsOver();
    if (!GetCanAfford()) return _needs.Notices.Show("CannotAfford", "Cannot afford!");
    if (!_needs.Counter.GetIsAllowedToPurchaseRune())
        return _needs.Notices.Show("Your last purchase is still on its way.");
    _offer ? BuyOffer() : BuyShopItem();
}

void Popup::BuyOffer() {
    SetIsActive(false);
    _needs.Counter
        .ServeForMoney([this, type = _offer->InAppPurchaseType] {
            return _needs.SpecialOffers.PurchaseSpecialOffer(type);
        })
        .Then(
            this,
            [this, offer = _offer, here = _needs.Navigator.Here()] {
                // Who has gone on finds it in the bag.
                if (!offer->PurchasedBaseSkins.empty() && !here.IsLeft())
                    _needs.Fitting.Offer(offer->PurchasedBaseSkins[0], true);
            },
            [](const std::exception&) {}); // the player knows
}

void Popup::BuyShopItem() {
    const bool isForAd = GetIsAdWatchRequired();
    if (GetShowTimer() && GetIsFullyBought()) return;
    if (isForAd && IsAdExpected()) return;
    SetIsActive(false);
    _needs.Counter.Serve([this, id = _shopItem->ItemId, isForAd] { return GetShopItem(id, isForAd); })
        .Then(this,
              [this, here = _needs.Navigator.Here()](const Ref<ShopItemPurchase>& purchase) {
                  AttributionEvents::Log("ShopPurchase");
                  _needs.Counter.SetThanks(true);
                  OpenCrate(purchase, here);
              })
        .Catch(this,
               [this](const std::exception_ptr& error) {
                   // Whatever was shown too early is taken back.
                   _needs.Inventory.Setup();
                   _needs.Shop.Setup();
                   std::rethrow_exception(error);
               })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [](const AdNotWatchedException&) {})
        .Catch(this, [](const StillUnderWayException&) {})
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Exception(error, "InAppPurchaseShopPopupSpecialOfferViewModel.OnPurchaseButtonPressed() "
                                  "IShopProvider.Purchase() Failed!");
            _needs.Notices.ShowReason(error);
        });
}

Promise<Ref<ShopItemPurchase>> Popup::GetShopItem(const std::string& itemId, bool isForAd) {
    if (!isForAd) return _needs.Shop.Purchase(itemId);
    return FindReadyAd(_needs.Ads, _needs.Notices, this)
        .Then(this, [this, itemId] { return _needs.Shop.Purchase(itemId); })
        .Then(this,
              [this, here = _needs.Ads.Here()](const Ref<ShopItemPurchase>& purchase) {
                  // Without an ad it went through before.
                  return (purchase->AdInstanceId.empty() ? Promise<>::Resolved()
                                                         : _needs.Ads.ShowAd(purchase->AdInstanceId, here))
                      .Then(this, [this, purchase] { return purchase; });
              })
        .Then(this, [this, itemId](const Ref<ShopItemPurchase>& purchase) {
            _needs.Inventory.Setup();
            if (!purchase->AdInstanceId.empty())
                _needs.Achievements.Setup(); // no answer tells that it counts
            return IsDealBought(itemId).Then(this, [purchase](bool isBought) {
                if (!isBought) throw UserCanceledException(); // the player hears of it when it is
                return purchase;
            });
        });
}

// The server hears of an ad from its network.
Promise<bool> Popup::IsDealBought(const std::string& itemId) {
    return _needs.Shop.Setup()
        .Then(this, [this] { return _needs.Shop.GetDailyDeals(); })
        .Then(
            this,
            [itemId](const IShopProvider::ShopItems& deals) {
                const Ref<ShopItem>* deal = FindBy(deals, &ShopItem::ItemId, itemId);
                return deal && (*deal)->LastPurchasedAt;
            },
            [](const std::exception&) { return false; });
}

void Popup::OpenCrate(const Ref<ShopItemPurchase>& purchase, const PlayerPlace& here) {
    const Ref<GeneratedLootCrateItem> crate = purchase ? purchase->GeneratedLootCrateItem : nullptr;
    if (!crate || (crate->Items.empty() && crate->Resources.empty())) return;
    if (here.IsLeft()) return _needs.Notices.Show("Your prize lies in your bag!");
    _needs.Crates.SetLootCrateBuildingType(TileEntityTypeEnum(crate->LootCrateType));
    _needs.Crates.SetLootCrateItem(crate);
    _needs.Navigator.Open("ShopLootCrate");
}

} // namespace Palvo

#include "moc_InAppPurchaseShopPopupSpecialOfferViewModel.cpp"

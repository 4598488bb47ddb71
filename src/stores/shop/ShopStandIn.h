#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Shop.h"
#include "stores/Lists.h"
#include "stores/StandIn.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/IShopSetupService.h"
#include "stores/shop/ISubscriptionProvider.h"

namespace Palvo {

class ShopStandIn final : public IShopProvider, private Store {
public:
    ShopStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<DateTime> GetShopResetTime() override {
        return WhenSetup([this] { return _resetTime; });
    }
    void SetShopResetTime(DateTime newResetTime) override {
        _resetTime = newResetTime;
        OnShopResetTimeUpdated.Raise(newResetTime);
    }
    Promise<ShopItems> GetDailyDeals() override { return Ask(&ShopRetrieve::DailyDeals); }
    Promise<ShopItems> GetLootCrates() override { return Ask(&ShopRetrieve::LootCrates); }
    Promise<ShopItems> GetSpeedUpPacks() override { return Ask(&ShopRetrieve::SpeedUpPacks); }
    Promise<ShopItems> GetGoldOffers() override { return Ask(&ShopRetrieve::GoldOffers); }
    Promise<ShopItems> GetStoneOffers() override { return Ask(&ShopRetrieve::StoneOffers); }
    Promise<ShopItems> GetWoodOffers() override { return Ask(&ShopRetrieve::WoodOffers); }
    Promise<Ref<ShopItemPurchase>> Purchase(const std::string&) override { return NotAvailable(); }
    Promise<LootCrateTypeSettings> GetLootCrateTypeSettings(uint32_t, ItemTypeEnum) override {
        return NotAvailable();
    }
    Promise<> Setup() override {
        return Reload([this] { return _api.Shop.Get(); },
                      [this](const Ref<ShopRetrieve>& shop) { Setup(shop); });
    }
    void Setup(const Ref<ShopRetrieve>& shopRetrieve) override {
        _shop = shopRetrieve;
        _resetTime = _shop->ShopResetsAt;
        FinishSetup();
    }

private:
    Promise<ShopItems> Ask(ShopItems ShopRetrieve::*list) {
        return WhenSetup([this, list] { return _shop.get()->*list; });
    }
    IApiClientPlayer& _api;
    Ref<ShopRetrieve> _shop;
    DateTime _resetTime;
};

class SubscriptionStandIn final : public ISubscriptionProvider, private Store {
public:
    SubscriptionStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<> Setup() override {
        return Refresh([this] { return _api.Shop.SpecialOffers.Get(); },
                       [this](const Ref<SpecialOffersRetrieve>& offers) { Setup(offers->Subscriptions); });
    }
    void Setup(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) override {
        _items = subscriptionItems;
        FinishSetup();
    }
    void UpdateSubscriptions(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) override {
        _items = Merged(_items, subscriptionItems, &SubscriptionItem::SubscriptionType);
        for (const Ref<SubscriptionItem>& item : subscriptionItems)
            OnSubscriptionUpdated.Raise(item->SubscriptionType);
    }
    Promise<bool> HasSubscription(SubscriptionTypeEnum subscriptionType) override {
        return WhenSetup([this, subscriptionType] { return Find(subscriptionType) != nullptr; });
    }
    Promise<Ref<SubscriptionItem>> GetSubscriptionItem(SubscriptionTypeEnum subscriptionType) override {
        return WhenSetup([this, subscriptionType] {
            const Ref<SubscriptionItem>* item = Find(subscriptionType);
            if (!item) throw Error("There is no such subscription");
            return *item;
        });
    }

private:
    const Ref<SubscriptionItem>* Find(SubscriptionTypeEnum type) const {
        return FindBy(_items, &SubscriptionItem::SubscriptionType, type);
    }
    IApiClientPlayer& _api;
    std::vector<Ref<SubscriptionItem>> _items;
};

class ShopSetupStandIn final : public IShopSetupService {
public:
    ShopSetupStandIn(IShopProvider& shop, ISubscriptionProvider& subscriptions)
        : _shop(shop), _subscriptions(subscriptions) {}
    Promise<> Setup() override { return All({_shop.Setup(), _subscriptions.Setup()}); }

private:
    IShopProvider& _shop;
    ISubscriptionProvider& _subscriptions;
};

class NewFeatureStandIn final : public INewFeaturePopupProvider, private Store {
public:
    NewFeatureStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<bool> HasNewFeaturePopup() override {
        return WhenSetup([this] { return _popup != nullptr; });
    }
    Promise<Ref<NewFeaturePopup>> GetLatestNewFeaturePopup() override {
        return WhenSetup([this] { return std::exchange(_popup, nullptr); });
    }
    Promise<> Setup() override {
        return Refresh([this] { return _api.Get(); },
                       [this](const Ref<PlayerRetrieve>& player) { Setup(player->LatestNewFeature); });
    }
    void Setup(const Ref<NewFeaturePopup>& newFeaturePopup) override {
        _popup = newFeaturePopup;
        FinishSetup();
    }

private:
    IApiClientPlayer& _api;
    Ref<NewFeaturePopup> _popup;
};

} // namespace Palvo

#include "stores/shop/ShopSetupServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float SecondsUntilNextTry = 60;

// It shows itself as empty, and due to be filled soon.
Ref<ShopRetrieve> EmptyShop() {
    const auto shop = std::make_shared<ShopRetrieve>();
    shop->ShopResetsAt = PalvoTime::UtcNow() + TimeSpan::FromSeconds(SecondsUntilNextTry);
    return shop;
}

} // namespace

ShopSetupServiceBridge::ShopSetupServiceBridge(const Needs& needs) : Store(needs.Timers), _needs(needs) {
    ForgetSetupAfter(_needs.LogoutSignal);
    _needs.LogoutSignal.Subscribe(this, [this] {
        _nextTry.Renew();
        _latest = {};
    });
    // What was asked for before a purchase does not know of it.
    _needs.Subscriptions.OnSubscriptionUpdated.Subscribe(this, [this] { NoteChange(); });
}

Promise<> ShopSetupServiceBridge::Setup() {
    return Refresh([this] { return Fetch(); }, [this](const Answers& answers) { HandOut(answers); });
}

Promise<ShopSetupServiceBridge::Answers> ShopSetupServiceBridge::Fetch() {
    const auto answers = std::make_shared<Answers>();
    const auto logged = [](const char* name) {
        return [name](const std::exception_ptr& error) { Log::Exception(error, name); };
    };
    return All({_needs.Api.Shop.Get()
                    .Then(this, [answers](const Ref<ShopRetrieve>& shop) { answers->Shop = shop; })
                    .Catch(this, logged("ShopSetupServiceBridge.Setup IApiClient.Player.Purchase.Get() "
                                        "Failed!")),
                _needs.Api.Shop.SpecialOffers.Get()
                    .Then(this,
                          [answers](const Ref<SpecialOffersRetrieve>& offers) { answers->Offers = offers; })
                    .Catch(this, logged("ShopSetupServiceBridge.Setup IApiClient.Player.Purchase."
                                        "SpecialOffers.Get() Failed!"))})
        .Then(this, [answers] {
            if (!answers->Shop && !answers->Offers)
                throw Error("Special offer retrieve and shop retrieve failed");
            return *answers;
        });
}

void ShopSetupServiceBridge::HandOut(const Answers& answers) {
    Answers news = answers;
    if (!news.Shop && !_latest.Shop) news.Shop = EmptyShop();
    if (!news.Offers && !_latest.Offers) news.Offers = std::make_shared<SpecialOffersRetrieve>();
    if (news.Shop) _latest.Shop = news.Shop;
    if (news.Offers) _latest.Offers = news.Offers;

    PurchasableItemsCollection catalogue;
    for (const auto& [type, offer] : _latest.Offers->SpecialOffers) catalogue.push_back(offer);
    for (const Ref<PurchasableItem>& item : _latest.Shop->PurchasableItems)
        if (std::ranges::find(catalogue, item) == catalogue.end()) catalogue.push_back(item);

    if (news.Shop) _needs.Shop.Setup(news.Shop);
    _needs.InAppPurchases.Setup(catalogue);
    if (news.Offers) {
        _needs.SpecialOffers.Setup(news.Offers);
        _needs.Subscriptions.Setup(news.Offers->Subscriptions);
    }
    FinishSetup();

    _nextTry.Renew();
    if (!answers.Shop || !answers.Offers)
        _timers.Wait(&_nextTry, SecondsUntilNextTry).Then(this, [this] { Setup(); });
}

} // namespace Palvo

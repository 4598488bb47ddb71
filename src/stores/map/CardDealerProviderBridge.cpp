#include "stores/map/CardDealerProviderBridge.h"

#include "api/contracts/IApiClientTile.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/MapSignals.h"

#include <algorithm>

namespace Palvo {
namespace {

const TimeSpan longestWait = TimeSpan::FromSeconds(10); // for a draw that is still under way
constexpr float shortestDraw = 1;                       // in seconds, so that the cards are seen to turn
constexpr size_t cardsOfPack = 5;

// One that is used up is no new one.
bool WasOwned(const std::vector<InventoryItem>& before, InventoryItemTypeEnum type) {
    const InventoryItem* owned = FindBy(before, &InventoryItem::ItemType, type);
    return owned && (owned->Count > 0 || owned->CurrentLevel > 1);
}

} // namespace

CardDealerProviderBridge::CardDealerProviderBridge(const Needs& needs) : _needs(needs) {
    needs.BaseInfo.Subscribe(this, [this](const Ref<BaseInfo>& info) {
        // Whoever tries a skin on comes back to the same dealer.
        if (info->EntryIntent != EntryIntentEnum::SkinPreview) _dealer = info;
    });
}

Promise<Ref<CardDealerRetrieve>> CardDealerProviderBridge::GetCardDealer() {
    return _needs.Timers
        .Until(this,
               [this, end = PalvoTime::UtcNow() + longestWait] {
                   return (_dealer && !_draws.IsUnderWay()) || PalvoTime::UtcNow() >= end;
               })
        .Then(this, [this] {
            if (!_dealer) throw Error("Received no base id!");
            return Read(*_dealer);
        });
}

Promise<Ref<CardDealerRetrieve>> CardDealerProviderBridge::Read(const BaseInfo& dealer) {
    return _needs.Api.Parcel.CardDealer.Get(dealer.TileX, dealer.TileY, dealer.ParcelID, dealer.BaseID)
        .Then(this, [this](const Ref<CardDealerRetrieve>& answer) {
            _freeAt = answer->NextReset;
            return answer;
        });
}

Promise<CardDraw> CardDealerProviderBridge::BuyCard() { return Draw(CardDrawTypeEnum::SingleDrawDefault); }
Promise<CardDraw> CardDealerProviderBridge::BuyMultiCard() {
    return Draw(CardDrawTypeEnum::MultiDrawDefault);
}

// One after another, wherever the dealers stand: what the player has gained tells of the last draw only.
Promise<CardDraw> CardDealerProviderBridge::Draw(CardDrawTypeEnum type) {
    if (!_dealer) return Promise<CardDraw>::Rejected(Error("Received no base id!"));
    const auto pay = [this, type](const Before& before) {
        return Pay(*before.Dealer, type).Then(this, [owned = before.Owned](const Purchase& purchase) {
            return Drawn{purchase, owned};
        });
    };
    const auto findOut = [this](const Before& before) {
        return FindCards(before).Then(this, [owned = before.Owned](const std::optional<Purchase>& found) {
            return found ? std::optional(Drawn{*found, owned}) : std::nullopt;
        });
    };
    const auto drawn = _draws.RunNoting(
        this, "cards", [this] { return Note(); }, pay, findOut, ToString(type));
    if (IsStillUnderWay(drawn.Failure())) return Promise<CardDraw>::Rejected(drawn.Failure());
    const auto draw = drawn.Then(this, [this, type](const Drawn& cards) {
        return Describe(cards, type == CardDrawTypeEnum::MultiDrawDefault ? cardsOfPack : 1);
    });
    draw.Catch(this, [](const std::exception&) {}); // whoever asked hears of it a moment later
    return _needs.Timers.Wait(this, shortestDraw).Then(this, [draw] { return draw; });
}

Promise<CardDealerProviderBridge::Before> CardDealerProviderBridge::Note() {
    const Before before{_dealer, _freeAt, {}, nullptr};
    return _needs.Inventory.GetInventoryItems().Then(this, [this, before](const Items& owned) {
        return NoteBelongings(this, _needs.Inventory).Then(this, [=](const AskForGains& askForGains) {
            return Before{before.Dealer, before.FreeAt, owned, askForGains};
        });
    });
}

Promise<CardDealerProviderBridge::Purchase> CardDealerProviderBridge::Pay(const BaseInfo& dealer,
                                                                          CardDrawTypeEnum type) {
    _needs.DrawCard.Fire();
    return _needs.Api.Parcel.CardDealer.Put(dealer.TileX, dealer.TileY, dealer.ParcelID, dealer.BaseID, type)
        .Then(this, [this, dealer](const Purchase& purchase) {
            if (purchase->CardsDrawn.empty()) throw UnreadableAnswerException("No cards drawn!");
            TakePrices(dealer, purchase);
            return purchase;
        });
}

void CardDealerProviderBridge::TakePrices(const BaseInfo& dealer, const Purchase& purchase) {
    _freeAt = purchase->NextReset;
    if (dealer.BaseID == _dealer->BaseID) // else the player visits another one
        RaiseLogged("CardDealerProviderBridge.OnPricesChanged failed!", OnPricesChanged, purchase);
}

Promise<std::optional<CardDealerProviderBridge::Purchase>>
CardDealerProviderBridge::FindCards(const Before& before) {
    using Found = std::optional<Purchase>;
    return before.FindGains().Then(this, [this, before](const Ref<GeneratedLootCrateItem>& gains) {
        Items cards = gains->Items;
        std::erase_if(cards,
                      [](const InventoryItem& item) { return !IsDefined(TroopTypeEnum(item.ItemType)); });
        if (cards.empty()) return Promise<Found>::Resolved(Found());
        return Read(*before.Dealer).Then(this, [=, this](const Ref<CardDealerRetrieve>& dealer) {
            // Cards come out of crates as well. Those of the dealer are paid for, or were the free one.
            return HasPaidNothing(gains->OriginalPlayerInventory, *dealer)
                .Then(this, [=, this](bool hasPaidNothing) -> Found {
                    if (hasPaidNothing && dealer->NextReset == before.FreeAt) return {};
                    const auto purchase = std::make_shared<CardDealerPurchase>(CardDealerPurchase{
                        dealer->NextReset, dealer->Cost, cards, dealer->AvailableCardPacks});
                    TakePrices(*before.Dealer, purchase);
                    return purchase;
                });
        });
    });
}

Promise<bool> CardDealerProviderBridge::HasPaidNothing(const std::vector<Resource>& before,
                                                       const CardDealerRetrieve& dealer) {
    std::vector<Resource> prices = dealer.Cost;
    for (const auto& [type, pack] : dealer.AvailableCardPacks)
        prices.insert(prices.end(), pack.ResourceCost.begin(), pack.ResourceCost.end());
    return _needs.Inventory.GetResourceItems().Then(this, [=](const std::vector<Resource>& now) {
        return std::ranges::all_of(prices, [&](const Resource& price) {
            const Resource* had = FindBy(before, &Resource::ResourceType, price.ResourceType);
            const Resource* has = FindBy(now, &Resource::ResourceType, price.ResourceType);
            return !had || !has || had->ResourceValue == has->ResourceValue;
        });
    });
}

Promise<CardDraw> CardDealerProviderBridge::Describe(const Drawn& drawn, size_t most) {
    std::vector<InventoryItemTypeEnum> types;
    for (const InventoryItem& card : drawn.Cards->CardsDrawn)
        types.insert(types.end(), most == 1 ? 1 : std::min<size_t>(card.Count, most), card.ItemType);
    if (types.empty()) throw Error("No cards drawn!"); // five of none
    types.resize(std::min(types.size(), most));
    std::vector<Promise<DrawnCard>> cards;
    for (size_t i = 0; i < types.size(); ++i) {
        const bool isFirst = std::find(types.begin(), types.end(), types[i]) == types.begin() + ptrdiff_t(i);
        cards.push_back(Describe(types[i], isFirst && !WasOwned(drawn.OwnedBefore, types[i])));
    }
    return All(cards);
}

// The card is the player's, whatever can be found out about it.
Promise<DrawnCard> CardDealerProviderBridge::Describe(InventoryItemTypeEnum type, bool isNew) {
    if (isNew) AttributionEvents::Log("NewCard." + ToString(type));
    _needs.Inventory.SetInventoryItemNew(type, false);
    const auto card = std::make_shared<DrawnCard>(DrawnCard{ItemTypeEnum(type), {}, isNew, 1, 0});
    return _needs.Inventory.GetItemRarity(type)
        .Then(this,
              [this, type, card](ItemRarityTypeEnum rarity) {
                  card->Rarity = rarity;
                  return _needs.Inventory.GetInventoryItem(type);
              })
        .Then(this,
              [this, type, card](const InventoryItem& owned) {
                  card->Count = int32_t(owned.Count);
                  return _needs.Army.GetTroopStat(TroopTypeEnum(type), owned.CurrentLevel + 1);
              })
        .Then(
            this, [card](const TroopUnit& next) { card->NextLevelCount = next.CardsRequiredForUpgrade; },
            [](const std::exception&) {}) // such as that its level is the highest
        .Then(this, [card] { return *card; });
}

} // namespace Palvo

#include "shop/Shop.h"
#include "player/Objectives.h"
#include "social/Inbox.h"
#include "world/Calendar.h"
#include "world/Catalogue.h"
#include "world/Figures.h"
#include "world/PlayerRoutes.h"
#include "world/World.h"

#include "protocol/enumerations/Notifications.h"

#include <algorithm>
#include <cstdlib>
#include <random>
#include <span>

namespace LocalServer {
namespace {

using Item = ItemTypeEnum;
using Offer = InAppPurchaseTypeEnum;

constexpr size_t DealsAtATime = 5;
const TimeSpan LifeOfDeals = TimeSpan::FromHours(2);
constexpr u32 FirstExtra = 1000; // the number of the first offer that is there for a trial only

struct Ware {
    std::string Id; // those of the crates and of gold are the numbers of their kinds
    Item Type;
    u32 Count;
    i32 Runes;    // 0 for a gift
    bool IsForAd; // which is watched first
    // Of a crate: how likely cards of a rarity are, and how few and many there can be.
    std::vector<std::pair<ItemRarityTypeEnum, std::vector<double>>> Cards;
};

// Something for real money.
struct Pack {
    InAppPurchaseTypeEnum Type;
    PurchaseIdEnum Id;
    std::string Title, Description, Price; // in dollars
    SpecialOfferTypeEnum Offer;
    SubscriptionTypeEnum Subscription;
    std::vector<std::pair<Item, i32>> Resources, Daily; // at once, and every day of a subscription
    std::vector<std::pair<Item, u32>> Items, Crates;
    std::vector<BuildingSkinEnum> Skins;
    std::vector<std::pair<Item, i32>> Choice; // of which the player takes some
    i32 Choose;
    i32 Most; // that a player can buy; 0 for any number
    Rhythm When;
};

struct ShopFigures {
    std::vector<Ware> Deals; // five at a time
    std::vector<Ware> Crates, Gold, SpeedUps;
    std::vector<std::pair<ItemRarityTypeEnum, std::vector<Item>>> Cards;
    std::vector<Pack> Packs;
};

const ShopFigures& Figures() {
    static const auto figures = ReadFigures<ShopFigures>("Shop");
    return figures;
}

// Things for runes

std::span<const Ware> DealsOf(const SavedShop& shop) {
    const std::span deals(Figures().Deals);
    return deals.subspan(DealsAtATime * (shop.Resets % (deals.size() / DealsAtATime)), DealsAtATime);
}

// With the deals that are on.
SavedShop& ShopToday(const Call& call) {
    SavedShop& shop = ShopOf(call.Player);
    if (shop.DealsEndAt > call.Now) return shop;
    if (shop.DealsEndAt > DateTime()) ++shop.Resets;
    shop.DealsEndAt = call.Now + LifeOfDeals;
    shop.BoughtAt.Clear();
    return shop;
}

std::vector<ShopItemProto> Shown(const SavedShop& shop, std::span<const Ware> wares) {
    std::vector<ShopItemProto> items;
    for (const Ware& ware : wares) {
        ShopItemProto& item = items.emplace_back();
        item.ItemId = ware.Id;
        item.ItemType = u32(ware.Type);
        item.ItemCount = ware.Count;
        item.IsAdWatchRequired = ware.IsForAd;
        if (ware.Runes > 0) item.ItemCost = {{u32(Item::Rune), ware.Runes, 0}};
        if (const DateTime* bought = shop.BoughtAt.Find(ware.Id)) item.LastPurchasedAt = *bought;
    }
    return items;
}

// What a crate holds for certain, at least; at most it is twice as much.
i32 WorthOf(const Ware& crate, u32 level) { return 20 * crate.Runes * i32(level); }

LootCrateSettingsProto CrateSettings() {
    LootCrateSettingsProto settings;
    for (u32 level = 1; level <= HighestLevel; ++level) {
        LootCrateLevelSettingsProto rates;
        for (const Ware& crate : Figures().Crates) {
            const i32 worth = WorthOf(crate, level);
            LootCrateTypeSettingsProto loot;
            for (const Item type : {Item::Gold, Item::Wood, Item::Stone})
                loot.ResourceLoots.push_back({u32(type), 1, worth, 2 * worth});
            for (const auto& [rarity, odds] : crate.Cards)
                loot.CardLoots.push_back({u32(rarity), odds[0], i32(odds[1]), i32(odds[2])});
            rates.LootCrateDropRates.Set(u32(crate.Type), loot);
        }
        settings.LevelSettings.Set(level, rates);
    }
    return settings;
}

void GiveItems(SavedPlayer& player, Item type, u32 count) { ItemOf(player, type).Count += count; }

i32 Between(i32 least, i32 most) {
    static std::minstd_rand chance{std::random_device()()};
    return std::uniform_int_distribution(least, most)(chance);
}

void RetrieveShop(Call& call, ShopRetrieveProtoResponse& response) {
    SavedShop& shop = ShopToday(call);
    response.ShopResetsAt = shop.DealsEndAt;
    response.DailyDeals = Shown(shop, DealsOf(shop));
    response.LootCrates = Shown(shop, Figures().Crates);
    response.GoldDeals = Shown(shop, Figures().Gold);
    response.SpeedupPacks = Shown(shop, Figures().SpeedUps);
    response.LootCrateSettings = CrateSettings();
    for (const PurchasableItemProto& item : PurchasableItems(call.Game, call.Player))
        if (!item.SpecialOfferType) response.PurchasableItems.push_back(item);
}

void BuyItem(Call& call, ShopItemPurchaseProtoResponse& response) {
    SavedShop& shop = ShopToday(call);
    const std::string id = call.From.Capture("item");
    const auto& [deals, crates, gold, speedUps, cards, packs] = Figures();
    for (const std::span<const Ware> wares :
         {DealsOf(shop), std::span(crates), std::span(gold), std::span(speedUps)}) {
        const auto ware = std::ranges::find(wares, id, &Ware::Id);
        if (ware == wares.end()) continue;
        const bool isDeal = wares.data() == DealsOf(shop).data();
        if (isDeal && shop.BoughtAt.Contains(id))
            throw Refusal(ErrorTypeEnum::ShopItemAlreadyPurchasedForTheDayException);
        if (ware->IsForAd) { // then the ad network tells when it is earned
            response.AdInstanceId = call.Game.NewId("ad");
            call.Player.Ads.push_back({*response.AdInstanceId, u32(AdTypeEnum::DailyDeal), id});
            return;
        }
        if (ware->Runes > 0)
            Pay(call.Player, {{u32(Item::Rune), ware->Runes, 0}},
                ErrorTypeEnum::InsufficientResourcesForShopItemPurchaseException);
        call.Game.Tell("Shop: " + call.Player.NickName + " gets " + id);
        shop.BoughtAt.Set(id, call.Now);
        if (isDeal) {
            GiveDeal(call.Player, id, call.Now);
        } else if (wares.data() == crates.data()) {
            response.GeneratedLootCrate = FillCrate(call.Player, ware->Type, call.Now);
            Unpack(call.Player, *response.GeneratedLootCrate, GiveAll);
        } else if (wares.data() == gold.data())
            GiveAll(call.Player, Item::Gold, i32(ware->Count));
        else
            GiveItems(call.Player, ware->Type, ware->Count);
        return;
    }
    throw Refusal(ErrorTypeEnum::InvalidRequestException);
}

// Things for money

template <class Count> map<u32, Count> CountsFrom(const std::vector<std::pair<Item, Count>>& amounts) {
    map<u32, Count> counts;
    for (const auto& [type, count] : amounts) counts.Set(u32(type), count);
    return counts;
}

PurchasableItemProto Sold(const Pack& pack) {
    PurchasableItemProto item;
    item.InAppPurchaseType = u32(pack.Type);
    item.PurchaseId = u32(pack.Id);
    item.AndroidProductId = item.IosProductId = "realms." + std::to_string(int(pack.Id));
    item.Title = pack.Title;
    item.Description = pack.Description;
    item.SpecialOfferType = u32(pack.Offer);
    item.SubscriptionType = u32(pack.Subscription);
    item.IsSubscription = pack.Subscription != SubscriptionTypeEnum::None;
    item.SubscriptionDailyRewards = ResourcesFrom(pack.Daily);
    item.PurchasedResources = ResourcesFrom(pack.Resources);
    item.PurchasedConsumables = CountsFrom(pack.Items);
    item.PurchasedLootCrates = CountsFrom(pack.Crates);
    for (const BuildingSkinEnum skin : pack.Skins) item.PurchasedBaseSkins.push_back(u32(skin));
    item.SelectableItems = CountsFrom(pack.Choice);
    item.MaxSelectableCount = pack.Choose;
    item.MaxPurchasesAllowed = pack.Most ? pack.Most : INT32_MAX;
    return item;
}

std::optional<PurchasableItemProto> Find(const World& world, const SavedPlayer& player,
                                         const std::string& productId) {
    for (const PurchasableItemProto& item : PurchasableItems(world, player))
        if (item.AndroidProductId == productId) return item;
    return std::nullopt;
}

bool IsOnSale(const PurchasableItemProto& item, DateTime now) {
    return item.StartAt <= now && (!item.EndAt || *item.EndAt > now);
}

void RetrieveOffers(Call& call, SpecialOffersRetrieveProtoResponse& response) {
    const SavedShop& shop = ShopOf(call.Player);
    for (const PurchasableItemProto& item : PurchasableItems(call.Game, call.Player))
        if (item.SpecialOfferType && IsOnSale(item, call.Now) &&
            item.TotalPurchasedCount < u32(item.MaxPurchasesAllowed))
            response.SpecialOffers.push_back(item);
    constexpr u32 winter = u32(PurchaseIdEnum::SeasonChristmas);
    if (std::ranges::count(response.SpecialOffers, winter, &PurchasableItemProto::PurchaseId) &&
        !std::ranges::count(shop.ShownOffers, winter))
        response.NewOffers.Set(u32(CallToActionTypeEnum::BaseView), u32(Offer::BundleOne));
    if (HasBuilderPass(call.Player, call.Now))
        response.Subscriptions = {
            {u32(SubscriptionTypeEnum::BuilderPass), true, shop.BuilderPassEndsAt, "Local"}};
}

void MarkAsShown(Call& call, PlayerRetrieveProtoResponse&) {
    ShopOf(call.Player).ShownOffers.push_back(u32(call.From.Number("purchase")));
}

} // namespace

GeneratedLootCrateItemProto FillCrate(SavedPlayer& player, Item type, DateTime now) {
    const auto& [deals, crates, gold, speedUps, cards, packs] = Figures();
    const auto found = std::ranges::find(crates, type, &Ware::Type);
    const Ware& kind = found == crates.end() ? crates[0] : *found;
    const i32 worth = WorthOf(kind, GreatHallLevel(player, now));
    GeneratedLootCrateItemProto crate;
    crate.LootCrateType = u32(type);
    for (const Item resource : {Item::Gold, Item::Wood, Item::Stone})
        crate.Resources.push_back({u32(resource), Between(worth, 2 * worth), 0});
    for (const auto& [rarity, odds] : kind.Cards) {
        if (Between(1, 1000) > i32(1000 * odds[0])) continue;
        crate.Items.push_back(ItemsOf(PickCard(player, rarity), u32(Between(i32(odds[1]), i32(odds[2])))));
    }
    return crate;
}

void Unpack(SavedPlayer& player, const GeneratedLootCrateItemProto& crate, decltype(Give)& give) {
    for (const ResourceProto& part : crate.Resources)
        give(player, Item(part.ResourceType), part.ResourceValue);
    for (const InventoryItemProto& part : crate.Items) GiveItems(player, Item(part.ItemType), part.Count);
}

const std::vector<std::pair<ItemRarityTypeEnum, std::vector<Item>>>& CardsByRarity() {
    return Figures().Cards;
}

std::optional<Item> TakeStackedCard(SavedPlayer& player) {
    if (player.StackedCards.empty()) return std::nullopt;
    const auto card = Item(player.StackedCards.front());
    player.StackedCards.erase(player.StackedCards.begin());
    return card;
}

Item PickCard(SavedPlayer& player, ItemRarityTypeEnum rarity) {
    if (const auto card = TakeStackedCard(player)) return *card;
    for (const auto& [kind, cards] : CardsByRarity())
        if (kind == rarity) return cards[size_t(Between(0, i32(cards.size()) - 1))];
    return Item::Axeman;
}

void GiveDeal(SavedPlayer& player, const std::string& id, DateTime now) {
    const auto deal = std::ranges::find(Figures().Deals, id, &Ware::Id);
    if (deal == Figures().Deals.end()) return;
    GiveItems(player, deal->Type, deal->Count);
    ShopOf(player).BoughtAt.Set(id, now);
    CountObjective(player, AchievementTypeEnum::ShopDeals1);
}

SavedShop& ShopOf(SavedPlayer& player) { return player.Shop ? *player.Shop : player.Shop.emplace(); }

bool HasBuilderPass(const SavedPlayer& player, DateTime now) {
    return player.Shop && player.Shop->BuilderPassEndsAt > now;
}

std::vector<PurchasableItemProto> PurchasableItems(const World& world, const SavedPlayer& player) {
    const SavedShop shop = player.Shop.value_or(SavedShop());
    std::vector<PurchasableItemProto> items;
    for (const Pack& pack : Figures().Packs) {
        PurchasableItemProto& item = items.emplace_back(Sold(pack));
        if (const u32* count = shop.PurchaseCounts.Find(item.PurchaseId)) item.TotalPurchasedCount = *count;
        Dates dates = DatesOf(world, pack.When, world.Now());
        if (pack.When.Days && shop.OffersEndAt > DateTime()) dates = {world.FirstDay(), shop.OffersEndAt};
        item.StartAt = dates.Begins;
        if (pack.When.Days) item.EndAt = dates.Ends;
    }
    const auto seasonal =
        std::ranges::find(Figures().Packs, SpecialOfferTypeEnum::SeasonalOffer, &Pack::Offer);
    for (u32 i = 0; i < shop.ExtraOffers; ++i) {
        PurchasableItemProto& item = items.emplace_back(Sold(*seasonal));
        item.InAppPurchaseType = item.PurchaseId = FirstExtra + i;
        item.Title = "Offer " + std::to_string(i + 1);
    }
    return items;
}

std::string PriceOf(const PurchasableItemProto& item) {
    const auto type = item.InAppPurchaseType < FirstExtra ? Offer(item.InAppPurchaseType) : Offer::BundleOne;
    const auto pack = std::ranges::find(Figures().Packs, type, &Pack::Type);
    return pack == Figures().Packs.end() ? "" : pack->Price;
}

std::optional<std::string> ReasonAgainst(const World& world, SavedPlayer& player, const Receipt& receipt) {
    const DateTime now = world.Now();
    const std::optional<PurchasableItemProto> item = Find(world, player, receipt.ProductId);
    if (!item) return "This is not for sale.";
    if (!IsOnSale(*item, now)) return "The offer has ended.";
    if (item->TotalPurchasedCount >= u32(item->MaxPurchasesAllowed)) return "You have bought it already.";
    if (item->IsSubscription && HasBuilderPass(player, now)) return "Your pass is still good.";
    const auto isOnOffer = [&](u32 type) { return item->SelectableItems.Contains(type); };
    if (item->MaxSelectableCount > 0 && (receipt.SelectedItems.size() != size_t(item->MaxSelectableCount) ||
                                         !std::ranges::all_of(receipt.SelectedItems, isOnOffer)))
        return "The bundle is not complete.";
    return std::nullopt;
}

bool Redeem(World& world, SavedPlayer& player, const Receipt& receipt) {
    const DateTime now = world.Now();
    SavedShop& shop = ShopOf(player);
    const std::optional<PurchasableItemProto> item = Find(world, player, receipt.ProductId);
    if (!item || std::ranges::find(shop.Receipts, receipt.Id) != shop.Receipts.end()) return false;
    shop.Receipts.push_back(receipt.Id);
    ++shop.PurchaseCounts[item->PurchaseId];
    for (const ResourceProto& part : item->PurchasedResources)
        GiveAll(player, Item(part.ResourceType), part.ResourceValue);
    for (const u32 skin : item->PurchasedBaseSkins)
        player.Resources.push_back({u32(Item::BaseSkin), i32(skin), i32(skin), {}});
    for (const auto* things : {&item->PurchasedConsumables, &item->PurchasedTroopCards})
        for (const auto& [type, count] : *things) GiveItems(player, Item(type), count);
    for (const auto& [type, count] : item->PurchasedLootCrates)
        for (u32 i = 0; i < count; ++i)
            SendCrate(world, player, item->Title.value_or(""), FillCrate(player, Item(type), now));
    for (const u32 type : receipt.SelectedItems)
        if (const i32* count = item->SelectableItems.Find(type)) GiveItems(player, Item(type), u32(*count));
    if (item->IsSubscription) shop.BuilderPassEndsAt = now + TimeSpan::FromDays(30);
    ++player.InventoryVersion;
    return true;
}

void ControlShop(SavedPlayer& player, const Arguments& wishes, DateTime now) {
    SavedShop& shop = ShopOf(player);
    const std::pair<const char*, DateTime*> deadlines[] = {
        {"pass", &shop.BuilderPassEndsAt}, {"offers", &shop.OffersEndAt}, {"deals", &shop.DealsEndAt}};
    for (const auto& [name, deadline] : deadlines)
        if (const auto wish = wishes.find(name); wish != wishes.end())
            *deadline = now + TimeSpan::FromSeconds(std::atof(wish->second.c_str()));
    if (const auto wish = wishes.find("extra"); wish != wishes.end())
        shop.ExtraOffers = u32(std::atoi(wish->second.c_str()));
}

void AddShopRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/shop", RetrieveShop);
    routes.On("PUT", "api/player/shop/items/{item}", BuyItem);
    routes.On("GET", "api/player/shop/specialOffers", RetrieveOffers);
    routes.On("PUT", "api/player/shop/specialOffers/{purchase}", MarkAsShown);
}

} // namespace LocalServer

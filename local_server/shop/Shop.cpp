#include "shop/Shop.h"
#include "world/Catalogue.h"
#include "world/PlayerRoutes.h"
#include "world/World.h"

#include "protocol/enumerations/Notifications.h"

#include <algorithm>
#include <cstdlib>
#include <span>

namespace LocalServer {
namespace {

using Item = ItemTypeEnum;
using Offer = InAppPurchaseTypeEnum;

const TimeSpan DealsLast = TimeSpan::FromHours(2);

// Things for runes

struct Ware {
    const char* Id;
    Item Type;
    u32 Count;
    i32 Runes;
};

// Three at a time.
const Ware deals[] = {
    {"DailyDeal1-1", Item::Archer, 5, 8},        {"DailyDeal1-2", Item::FireWood, 4, 6},
    {"DailyDeal1-3", Item::HealSpell, 2, 10},    {"DailyDeal2-1", Item::Raider, 3, 12},
    {"DailyDeal2-2", Item::CrystalHammer, 3, 9}, {"DailyDeal2-3", Item::SpeedupTimerRare, 2, 20},
};
// Those of the crates and of gold are the numbers of their kinds.
const Ware crates[] = {{"430", Item::RareShopCrate, 1, 25},
                       {"435", Item::EpicShopCrate, 1, 60},
                       {"9", Item::LegendaryLootCrate, 1, 140}};
const Ware gold[] = {{"321", Item::HandfulOfGold, 1000, 10},
                     {"322", Item::BucketOfGold, 5000, 45},
                     {"323", Item::ChestOfGold, 12000, 95}};
const Ware speedUps[] = {{"222", Item::SpeedupTimerUncommon, 5, 25}, {"224", Item::SpeedupTimerEpic, 3, 110}};

std::span<const Ware> DealsOf(const SavedShop& shop) {
    return std::span(deals).subspan(3 * (shop.Resets % (std::size(deals) / 3)), 3);
}

void CatchUp(SavedShop& shop, DateTime now) {
    if (shop.DealsEndAt > now) return;
    if (shop.DealsEndAt > DateTime()) ++shop.Resets;
    shop.DealsEndAt = now + DealsLast;
    shop.BoughtAt.Clear();
}

std::vector<ShopItemProto> Shown(const SavedShop& shop, std::span<const Ware> wares) {
    std::vector<ShopItemProto> items;
    for (const Ware& ware : wares) {
        ShopItemProto& item = items.emplace_back();
        item.ItemId = ware.Id;
        item.ItemType = u32(ware.Type);
        item.ItemCount = ware.Count;
        item.ItemCost = {{u32(Item::Rune), ware.Runes, 0}};
        if (const DateTime* bought = shop.BoughtAt.Find(ware.Id)) item.LastPurchasedAt = *bought;
    }
    return items;
}

LootCrateSettingsProto CrateSettings() {
    LootCrateSettingsProto settings;
    for (u32 level = 1; level <= HighestLevel; ++level) {
        LootCrateLevelSettingsProto rates;
        for (const Ware& crate : crates) {
            const i32 worth = 20 * crate.Runes * i32(level);
            LootCrateTypeSettingsProto loot;
            for (const Item type : {Item::Gold, Item::Wood, Item::Stone})
                loot.ResourceLoots.push_back({u32(type), 1, worth, 2 * worth});
            loot.CardLoots = {{u32(ItemRarityTypeEnum::Common), 0.7, 1, 4},
                              {u32(ItemRarityTypeEnum::Rare), 0.25, 1, 2},
                              {u32(ItemRarityTypeEnum::Epic), 0.05, 1, 1}};
            rates.LootCrateDropRates.Set(u32(crate.Type), loot);
        }
        settings.LevelSettings.Set(level, rates);
    }
    return settings;
}

void GiveItems(SavedPlayer& player, Item type, u32 count) { ItemOf(player, type).Count += count; }

void RetrieveShop(Call& call, ShopRetrieveProtoResponse& response) {
    SavedShop& shop = ShopOf(call.Player);
    CatchUp(shop, call.Now);
    response.ShopResetsAt = shop.DealsEndAt;
    response.DailyDeals = Shown(shop, DealsOf(shop));
    response.LootCrates = Shown(shop, crates);
    response.GoldDeals = Shown(shop, gold);
    response.SpeedupPacks = Shown(shop, speedUps);
    response.LootCrateSettings = CrateSettings();
    for (const PurchasableItemProto& item : PurchasableItems(call.Player, call.Now))
        if (!item.SpecialOfferType) response.PurchasableItems.push_back(item);
}

void BuyItem(Call& call, ShopItemPurchaseProtoResponse& response) {
    SavedShop& shop = ShopOf(call.Player);
    CatchUp(shop, call.Now);
    const std::string id = call.From.Capture("item");
    for (const std::span<const Ware> wares : {DealsOf(shop), std::span<const Ware>(crates),
                                              std::span<const Ware>(gold), std::span<const Ware>(speedUps)}) {
        const auto ware = std::ranges::find(wares, id, &Ware::Id);
        if (ware == wares.end()) continue;
        if (wares.data() == DealsOf(shop).data() && shop.BoughtAt.Contains(id))
            throw Refusal(ErrorTypeEnum::ShopItemAlreadyPurchasedForTheDayException);
        Pay(call.Player, {{u32(Item::Rune), ware->Runes, 0}},
            ErrorTypeEnum::InsufficientResourcesForShopItemPurchaseException);
        shop.BoughtAt.Set(id, call.Now);
        if (wares.data() == crates)
            response.GeneratedLootCrate = OpenCrate(call.Player, ware->Type, call.Now);
        else if (wares.data() == gold)
            Give(call.Player, Item::Gold, i32(ware->Count));
        else
            GiveItems(call.Player, ware->Type, ware->Count);
        return;
    }
    throw Refusal(ErrorTypeEnum::InvalidRequestException);
}

// Things for money

PurchasableItemProto Sold(Offer type, PurchaseIdEnum id, const char* title, const char* description) {
    PurchasableItemProto item;
    item.InAppPurchaseType = u32(type);
    item.PurchaseId = u32(id);
    item.AndroidProductId = item.IosProductId = "realms." + std::to_string(int(id));
    item.Title = title;
    item.Description = description;
    item.MaxPurchasesAllowed = INT32_MAX;
    return item;
}

PurchasableItemProto RunePack(Offer type, const char* title, i32 runes) {
    PurchasableItemProto item = Sold(type, PurchaseIdEnum(type), title, "");
    item.PurchasedResources = {{u32(Item::Rune), runes, 0}};
    return item;
}

std::vector<PurchasableItemProto> Packs() {
    std::vector<PurchasableItemProto> packs = {RunePack(Offer::HandfulOfRunes, "Handful of Runes", 100),
                                               RunePack(Offer::BagOfRunes, "Bag of Runes", 550),
                                               RunePack(Offer::BucketOfRunes, "Bucket of Runes", 1200),
                                               RunePack(Offer::BoxOfRunes, "Box of Runes", 2500),
                                               RunePack(Offer::ChestOfRunes, "Chest of Runes", 6500),
                                               RunePack(Offer::BankOfRunes, "Bank of Runes", 14000)};

    auto& pass = packs.emplace_back(Sold(Offer::SubscriptionBuilder, PurchaseIdEnum::SubscriptionBuilder,
                                         "Builder Pass", "A second builder, and runes every day."));
    pass.IsSubscription = true;
    pass.SubscriptionType = u32(SubscriptionTypeEnum::BuilderPass);
    pass.SubscriptionDailyRewards = {{u32(Item::Rune), 10, 0}};
    pass.SpecialOfferType = u32(SpecialOfferTypeEnum::BuilderPass);

    auto& winter = packs.emplace_back(Sold(Offer::BundleOne, PurchaseIdEnum::SeasonChristmas, "Winter Bundle",
                                           "Snow on every roof, and supplies for the season."));
    winter.PurchasedResources = {{u32(Item::Rune), 300, 0}, {u32(Item::Wood), 5000, 0}};
    winter.PurchasedBaseSkins = {u32(BuildingSkinEnum::Himalayan)};
    winter.PurchasedConsumables = {{u32(Item::SpeedupTimerRare), 5}};
    winter.PurchasedLootCrates = {{u32(Item::EpicShopCrate), 1}};
    winter.MaxPurchasesAllowed = 1;
    winter.SpecialOfferType = u32(SpecialOfferTypeEnum::SeasonalOffer);

    auto& own = packs.emplace_back(Sold(Offer::BundleTwelve, PurchaseIdEnum::BundleBuilderOne,
                                        "Your Own Bundle", "Three things of your choice."));
    own.SelectableItems = {{u32(Item::Archer), 10},   {u32(Item::Raider), 8},
                           {u32(Item::HealSpell), 5}, {u32(Item::SpeedupTimerEpic), 2},
                           {u32(Item::FireWood), 12}, {u32(Item::CrystalHammer), 10}};
    own.MaxSelectableCount = 3;
    own.SpecialOfferType = u32(SpecialOfferTypeEnum::BundleBuilder);
    return packs;
}

std::optional<PurchasableItemProto> Find(const SavedPlayer& player, const std::string& productId,
                                         DateTime now) {
    for (const PurchasableItemProto& item : PurchasableItems(player, now))
        if (item.AndroidProductId == productId) return item;
    return std::nullopt;
}

void RetrieveOffers(Call& call, SpecialOffersRetrieveProtoResponse& response) {
    const SavedShop& shop = ShopOf(call.Player);
    for (const PurchasableItemProto& item : PurchasableItems(call.Player, call.Now)) {
        const bool isOver = item.EndAt && *item.EndAt <= call.Now;
        if (item.SpecialOfferType && !isOver && item.TotalPurchasedCount < u32(item.MaxPurchasesAllowed))
            response.SpecialOffers.push_back(item);
    }
    if (std::ranges::find(shop.ShownOffers, u32(PurchaseIdEnum::SeasonChristmas)) == shop.ShownOffers.end())
        response.NewOffers.Set(u32(CallToActionTypeEnum::BaseView), u32(Offer::BundleOne));
    if (HasBuilderPass(call.Player, call.Now))
        response.Subscriptions = {
            {u32(SubscriptionTypeEnum::BuilderPass), true, shop.BuilderPassEndsAt, "Local"}};
}

void MarkAsShown(Call& call, PlayerRetrieveProtoResponse&) {
    ShopOf(call.Player).ShownOffers.push_back(u32(call.From.Number("purchase")));
}

} // namespace

GeneratedLootCrateItemProto OpenCrate(SavedPlayer& player, Item type, DateTime now) {
    const Ware* kind = std::ranges::find(crates, type, &Ware::Type);
    const i32 worth = 30 * (kind == std::end(crates) ? 10 : kind->Runes) * i32(GreatHallLevel(player, now));
    GeneratedLootCrateItemProto crate;
    crate.LootCrateType = u32(type);
    crate.Resources = {{u32(Item::Gold), worth, 0}, {u32(Item::Wood), worth / 2, 0}};
    crate.Items = {ItemsOf(Item::Archer, 2), ItemsOf(Item::FireWood, 1)};
    for (const ResourceProto& part : crate.Resources)
        Give(player, Item(part.ResourceType), part.ResourceValue);
    for (const InventoryItemProto& part : crate.Items) GiveItems(player, Item(part.ItemType), part.Count);
    return crate;
}

SavedShop& ShopOf(SavedPlayer& player) { return player.Shop ? *player.Shop : player.Shop.emplace(); }

bool HasBuilderPass(const SavedPlayer& player, DateTime now) {
    return player.Shop && player.Shop->BuilderPassEndsAt > now;
}

std::vector<PurchasableItemProto> PurchasableItems(const SavedPlayer& player, DateTime now) {
    const SavedShop shop = player.Shop.value_or(SavedShop());
    std::vector<PurchasableItemProto> items = Packs();
    for (PurchasableItemProto& item : items) {
        item.StartAt = now.Date();
        if (const u32* count = shop.PurchaseCounts.Find(item.PurchaseId)) item.TotalPurchasedCount = *count;
        if (item.SpecialOfferType == u32(SpecialOfferTypeEnum::SeasonalOffer))
            item.EndAt =
                shop.OffersEndAt > DateTime() ? shop.OffersEndAt : now.Date() + TimeSpan::FromDays(7);
    }
    return items;
}

std::string PriceOf(const PurchasableItemProto& item) {
    const std::pair<Offer, const char*> prices[] = {
        {Offer::HandfulOfRunes, "0.99"},      {Offer::BagOfRunes, "4.99"},    {Offer::BucketOfRunes, "9.99"},
        {Offer::BoxOfRunes, "19.99"},         {Offer::ChestOfRunes, "49.99"}, {Offer::BankOfRunes, "99.99"},
        {Offer::SubscriptionBuilder, "4.99"}, {Offer::BundleOne, "9.99"},     {Offer::BundleTwelve, "6.99"}};
    for (const auto& [type, price] : prices)
        if (u32(type) == item.InAppPurchaseType) return price;
    return "";
}

std::optional<std::string> ReasonAgainst(SavedPlayer& player, const Receipt& receipt, DateTime now) {
    const std::optional<PurchasableItemProto> item = Find(player, receipt.ProductId, now);
    if (!item) return "This is not for sale.";
    if (item->EndAt && *item->EndAt <= now) return "The offer has ended.";
    if (item->TotalPurchasedCount >= u32(item->MaxPurchasesAllowed)) return "You have bought it already.";
    if (item->IsSubscription && HasBuilderPass(player, now)) return "Your pass is still good.";
    const auto isOnOffer = [&](u32 type) { return item->SelectableItems.Contains(type); };
    if (item->MaxSelectableCount > 0 && (receipt.SelectedItems.size() != size_t(item->MaxSelectableCount) ||
                                         !std::ranges::all_of(receipt.SelectedItems, isOnOffer)))
        return "The bundle is not complete.";
    return std::nullopt;
}

bool Redeem(SavedPlayer& player, const Receipt& receipt, DateTime now) {
    SavedShop& shop = ShopOf(player);
    const std::optional<PurchasableItemProto> item = Find(player, receipt.ProductId, now);
    if (!item || std::ranges::find(shop.Receipts, receipt.Id) != shop.Receipts.end()) return false;
    shop.Receipts.push_back(receipt.Id);
    ++shop.PurchaseCounts[item->PurchaseId];
    for (const ResourceProto& part : item->PurchasedResources)
        Give(player, Item(part.ResourceType), part.ResourceValue);
    for (const u32 skin : item->PurchasedBaseSkins)
        player.Resources.push_back({u32(Item::BaseSkin), i32(skin), i32(skin), {}});
    for (const auto* things : {&item->PurchasedConsumables, &item->PurchasedTroopCards})
        for (const auto& [type, count] : *things) GiveItems(player, Item(type), count);
    for (const auto& [type, count] : item->PurchasedLootCrates)
        for (u32 i = 0; i < count; ++i) OpenCrate(player, Item(type), now);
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
}

void AddShopRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/shop", RetrieveShop);
    routes.On("PUT", "api/player/shop/items/{item}", BuyItem);
    routes.On("GET", "api/player/shop/specialOffers", RetrieveOffers);
    routes.On("PUT", "api/player/shop/specialOffers/{purchase}", MarkAsShown);
}

} // namespace LocalServer

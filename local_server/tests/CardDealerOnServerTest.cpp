#include "map/DealerRoutes.h"
#include "map/Inhabitants.h"
#include "tests/ClientOnServer.h"

#include "api/records/map/MapBuildings.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/ICardDealerProvider.h"

namespace LocalServer {
namespace {

struct CardDealerOnServerTest : ClientOnServer {
    ICardDealerProvider& Provider = Services.Resolve<ICardDealerProvider>();
    IPlayerInventory& Inventory = Services.Resolve<IPlayerInventory>();
    std::string Dealer;

    CardDealerOnServerTest() {
        SavedTile& tile = TileAt(Game, Player.TileX, Player.TileY);
        const SavedThing& dealer = PutThing(Game, tile, TileEntityTypeEnum::CardDealer, 1);
        Dealer = dealer.Id;
        MapEntity entity;
        entity.EntityId = dealer.Id;
        entity.Location = {float(tile.X), float(tile.Y)};
        entity.ParcelId = dealer.ParcelId;
        Services.Resolve<BaseInfoSignal>().Fire(BaseInfoOf(entity, EntryIntentEnum::EnemyBaseView));
        // Whoever tries a skin on looks at their own base, and comes back to her.
        Services.Resolve<BaseInfoSignal>().Fire(BaseInfoOf(MapEntitySummary(), EntryIntentEnum::SkinPreview));
        Player.FreeCardAt = Time.Utc + TimeSpan::FromHours(1);
    }
    // What the player reads of the cards, such as "Dragon new, Axeman 10/12", or why there are none.
    std::string Draw(bool five, const std::string& stacked) {
        ControlDealer(Player, {{"cards", stacked}}, Time.Utc);
        const Promise<CardDraw> draw = five ? Provider.BuyMultiCard() : Provider.BuyCard();
        Pass(0.5f);
        EXPECT_TRUE(draw.IsPending()); // so that the cards are seen to turn
        Pass(12);
        if (draw.IsRejected()) return MessageOf(draw.Failure());
        if (draw.IsPending()) return "pending";
        std::string cards;
        for (const DrawnCard& card : draw.Value()) {
            if (!cards.empty()) cards += ", ";
            cards += ToString(card.Type) + (card.IsNew ? " new" : " " + std::to_string(card.Count));
        }
        return cards;
    }
    // Item by item, what the client shows is what the server knows.
    void ExpectSameInventory() {
        for (const InventoryItemProto& item : Player.Items) {
            const auto shown = Inventory.GetInventoryItem(InventoryItemTypeEnum(item.ItemType));
            Pass(1);
            if (item.Count > 0) EXPECT_EQ(shown.Value().Count, item.Count) << item.ItemType;
        }
        const auto gold = Inventory.GetResourceItem(ResourceItemTypeEnum::Gold);
        Pass(1);
        EXPECT_EQ(gold.Value().ResourceValue, AmountOf(Player, ItemTypeEnum::Gold));
    }
};

TEST_F(CardDealerOnServerTest, DrawsOneCardOrFive) {
    const auto dealer = Provider.GetCardDealer();
    Pass(1);
    EXPECT_EQ(dealer.Value()->AvailableCardPacks.At(0).ResourceCost.at(0).ResourceValue, 300);
    EXPECT_FALSE(dealer.Value()->BuildingExpiresAt);

    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    EXPECT_EQ(Draw(false, "Axeman"), "Axeman 10");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold - 300);
    EXPECT_EQ(Draw(true, "Dragon,Axeman,Dragon,Archer,Archer"),
              "Dragon new, Axeman 11, Dragon 2, Archer 6, Archer 6");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold - 300 - 1350);
    EXPECT_EQ(Draw(false, "Dragon"), "Dragon 3");
    Player.FreeCardAt = Time.Utc;
    EXPECT_EQ(Draw(false, "Ram"), "Ram 2");
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold - 600 - 1350);
    ExpectSameInventory();
}

TEST_F(CardDealerOnServerTest, NobodyPaysForNothingWhateverTheConnectionDoes) {
    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    Line = Connection::LosesRequests;
    EXPECT_THAT(Draw(false, "Axeman"), testing::Not(testing::HasSubstr("Axeman")));
    Line = Connection::Works;
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold);
    ExpectSameInventory();

    // A card whose answer is lost has been paid for.
    Inventory.GetInventoryItems();
    Pass(0.25f);
    Line = Connection::LosesAnswers;
    int32_t price = 0; // of the next one
    Provider.OnPricesChanged.Subscribe(nullptr, [&price](const Ref<CardDealerPurchase>& told) {
        price = told->AvailableCardPacks.At(0).ResourceCost.at(0).ResourceValue;
    });
    const auto first = Provider.BuyCard(), second = Provider.BuyCard();
    Pass(0.5f);
    Line = Connection::Works;
    Pass(12);
    EXPECT_EQ(first.Value().at(0).Type, ItemTypeEnum::Axeman);
    EXPECT_EQ(price, 300);
    EXPECT_TRUE(second.IsRejected());
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold - 300);
    ExpectSameInventory();

    Give(Player, ItemTypeEnum::Gold, -AmountOf(Player, ItemTypeEnum::Gold) + 299);
    ++Player.InventoryVersion;
    EXPECT_THAT(Draw(false, "Axeman"), testing::HasSubstr("InsufficientResourcesForCardDraw"));
    RemoveThing(TileAt(Game, Player.TileX, Player.TileY), Dealer);
    Give(Player, ItemTypeEnum::Gold, 5000);
    EXPECT_THAT(Draw(false, "Axeman"), testing::HasSubstr("BuyCardFromNonCardDealer"));
    ExpectSameInventory();
}

} // namespace
} // namespace LocalServer

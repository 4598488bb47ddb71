#include "api/records/army/Army.h"
#include "api/records/map/MapBuildings.h"
#include "core/Container.h"
#include "core/Frames.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/empire/houses/PrizeWheelViewModel.h"
#include "modules/empire/houses/SummoningTreeViewModel.h"
#include "modules/empire/houses/TradingHutViewModel.h"
#include "screens/army/Armory.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/empire/IBattleStarShipmentProvider.h"
#include "stores/empire/ISummoningTreeService.h"
#include "stores/inventory/ITradingService.h"
#include "stores/tests/FakeAds.h"
#include "stores/tests/FakePlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"

#include <cmath>

namespace Palvo {
namespace {

struct FakePort : IBattleStarShipmentProvider {
    Promise<Ref<PrizeWheelTransaction>> Spin;
    AdInstance Bonus;
    int Spins = 0, Bonuses = 0;

    Promise<Ref<BattleStarShipment>> GetCurrentBattleStarShipment() override { return {}; }
    Promise<Ref<PrizeWheelTransaction>> CollectBattleStarShipmentReward() override { return ++Spins, Spin; }
    Promise<Ref<AdInstance>> GetBonus(const std::string&) override { return ++Bonuses, Answered(Bonus); }
};

struct Purse : FakePlayerInventory {
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Promise<std::vector<InventoryItem>>::Resolved(std::vector<InventoryItem>());
    }
    Promise<std::vector<Resource>> GetResourceItems() override {
        return Promise<std::vector<Resource>>::Resolved(
            std::vector<Resource>{{ResourceItemTypeEnum::Wood, 250}});
    }
};

struct HousesTest : StoreFixture {
    Palvo::Frames Frames;
    FakePort Port;
    FakeAds Ads;
    Purse Inventory;
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeScreenHost City{GameState::EmpireCityView};
    ErrorNotices Notices{Texts, Dialogs};
    ArmyProviderBridge Army{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    Palvo::Armory Armory{Army, Inventory, Spells};

    PrizeWheelViewModel::Needs WheelNeeds() {
        return {Port, Ads, Ads, Inventory, Sounds, SoundService, Notices, City.Navigator, Frames};
    }
    static Ref<BattleStarShipment> FullShip(int prizes = 8) {
        const auto ship = std::make_shared<BattleStarShipment>();
        ship->HasClaimableReward = true;
        for (int i = 0; i < prizes; ++i)
            ship->PrizeWheel.push_back({100 + i, {{ResourceItemTypeEnum::Gold, 10 * (i + 1)}}, {}});
        return ship;
    }
    static Ref<PrizeWheelTransaction> Won(int prize, int spins = 1) {
        return std::make_shared<PrizeWheelTransaction>(PrizeWheelTransaction{prize, "wheel-1", spins, 2, {}});
    }
};

TEST_F(HousesTest, TheWheelStopsWhereTheServerSays) {
    PrizeWheelViewModel wheel(WheelNeeds());
    for (int spin = 0; spin < 50; ++spin) {
        const int slot = spin * 5 % 8;
        wheel.Setup(FullShip());
        wheel.SetIsActive(true);
        Port.Spin = {};
        wheel.OnSpinButtonPressed();
        wheel.OnSpinButtonPressed(); // nothing is asked for twice
        ASSERT_EQ(Port.Spins, spin + 1);
        Port.Spin.Resolve(Won(100 + slot));
        for (int frame = 0; frame < 100 && !wheel.GetIsPrizeShown(); ++frame) Frames.Advance(0.1f);
        ASSERT_TRUE(wheel.GetIsPrizeShown());
        EXPECT_EQ(std::fmod(wheel.GetAngle(), 360), slot * 45);
        EXPECT_EQ(wheel.GetPrizeCount(), 10 * (slot + 1));
        wheel.OnClaimButtonPressed();
        wheel.OnCloseButtonPressed();
    }
}

TEST_F(HousesTest, AnAdPaysForOneMoreSpin) {
    PrizeWheelViewModel wheel(WheelNeeds());
    wheel.Setup(FullShip());
    wheel.SetIsActive(true);
    wheel.Setup(FullShip(3)); // the next ship waits until the wheel is closed
    Port.Spin.Resolve(Won(103));
    Port.Bonus.PrizeWheelTransaction = Won(106, 2);
    for (const int prize : {40, 70}) {
        wheel.OnSpinButtonPressed();
        for (int frame = 0; frame < 100; ++frame) Frames.Advance(0.1f);
        EXPECT_EQ(wheel.GetPrizeCount(), prize);
        EXPECT_TRUE(wheel.GetRequiresAd());
        Ads.OnAdClosedHandler.Raise(); // ... somewhere else
        wheel.OnClaimButtonPressed();
    }
    EXPECT_EQ(Port.Spins, 1);
    EXPECT_EQ(Port.Bonuses, 1);
    EXPECT_FALSE(wheel.GetIsActive());
    EXPECT_EQ(wheel.GetPrizes().size(), 8);
    EXPECT_EQ(wheel.GetPrizes()[3].toList()[1], 0);

    // What is not on the wheel is the player's all the same, and nothing hangs.
    wheel.SetIsActive(true);
    Port.Spin = Promise<Ref<PrizeWheelTransaction>>::Resolved(Won(7));
    wheel.OnSpinButtonPressed();
    EXPECT_TRUE(wheel.GetCanSpin());
    EXPECT_FALSE(wheel.GetIsPrizeShown());
}

// ... which the ship tells, as it now is.
TEST_F(HousesTest, ASpinWhoseAnswerAndPrizeWereLostClosesTheWheel) {
    PrizeWheelViewModel wheel(WheelNeeds());
    wheel.Setup(FullShip());
    wheel.SetIsActive(true);
    Ref<BattleStarShipment> shown;
    wheel.OnShipmentChanged.Subscribe(nullptr, [&](const Ref<BattleStarShipment>& ship) { shown = ship; });
    const auto next = std::make_shared<BattleStarShipment>();
    Port.Spin.Resolve(std::make_shared<PrizeWheelTransaction>(PrizeWheelTransaction{0, "", 1, 1, next}));
    wheel.OnSpinButtonPressed();
    EXPECT_FALSE(wheel.GetIsActive());
    EXPECT_EQ(shown, next);
    EXPECT_EQ(Dialogs.LastMessage, "");
}

TEST_F(HousesTest, AWheelThatWasLeftDoesNotTurn) {
    PrizeWheelViewModel wheel(WheelNeeds());
    wheel.Setup(FullShip());
    for (const bool hasAnswered : {false, true}) {
        wheel.SetIsActive(true);
        wheel.OnSpinButtonPressed();
        EXPECT_TRUE(City.Navigator.IsKept());
        if (hasAnswered) Port.Spin.Resolve(Won(103));
        const double angle = wheel.GetAngle();
        wheel.SetIsActive(false);
        if (!hasAnswered) std::exchange(Port.Spin, {}).Resolve(Won(103));
        for (int frame = 0; frame < 100; ++frame) Frames.Advance(0.1f);
        EXPECT_EQ(wheel.GetAngle(), angle);
        EXPECT_TRUE(wheel.GetCanSpin());
        EXPECT_FALSE(wheel.GetIsPrizeShown());
    }
}

struct FakeTrades : ITradingService {
    DateTime SpecialEndsAt;
    int32_t SpecialPrice = 50;
    std::vector<int32_t> Amounts;
    Promise<Ref<TradeTransaction>> Answer;

    Promise<> Setup() override { return {}; }
    Promise<std::vector<TradeOffer>> GetAllTradeoffers() override {
        return Promise<std::vector<TradeOffer>>::Resolved(std::vector<TradeOffer>{
            {ItemTypeEnum::Wood, 100, ItemTypeEnum::Stone, 10, false},
            {ItemTypeEnum::Wood, SpecialPrice, ItemTypeEnum::Gold, 10, true},
            {ItemTypeEnum::Wood, 0, ItemTypeEnum::Rune, 10, false}}); // nothing is had for nothing
    }
    Promise<TradeOffer> GetSpecialTradeOffer() override { return {}; }
    Promise<DateTime> GetTradeOfferExpiration() override {
        return Promise<DateTime>::Resolved(SpecialEndsAt);
    }
    Promise<Ref<TradeTransaction>> Trade(ItemTypeEnum, int32_t amount, ItemTypeEnum) override {
        Orders.Begin("");
        Amounts.push_back(amount);
        return Answer.Finally(nullptr, [this] { Orders.End(""); });
    }
    Promise<Ref<AdInstance>> GetBonus(const std::string&) override { return {}; }
};

TEST_F(HousesTest, TheHutTradesWhatThePlayerHas) {
    FakeTrades trades;
    trades.SpecialEndsAt = In(60);
    TradingHutViewModel hut(
        {trades, City.Navigator, Timers, {Armory, Notices, {Ads, Inventory, Ads, Notices}}});
    hut.OnOpened();
    ASSERT_EQ(hut.Wares().Count(), 3u);
    EXPECT_TRUE(hut.Wares()[0].GetIsSpecial()); // it stands first
    EXPECT_FALSE(hut.Wares()[2].GetCanCraft());
    EXPECT_EQ(ViewFaults(hut), "");

    hut.Wares()[1].OnTradeButtonPressed();
    for (int press = 0; press < 3; ++press) hut.GetAmount()->OnIncrementAmountButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Cannot trade more resources than what you own!");
    hut.GetAmount()->OnTradeButtonPressed();
    hut.GetAmount()->OnTradeButtonPressed();
    EXPECT_EQ(trades.Amounts, std::vector{20});
    trades.Answer.Reject(Error("refused"));
    EXPECT_EQ(Dialogs.LastMessage, "Trade unable to be completed!");
    EXPECT_FALSE(hut.GetBonus()->GetIsAdPopupVisible());

    hut.Wares()[0].OnTradeButtonPressed(); // it ends before the player has chosen how much
    Time.Advance(61);
    hut.GetAmount()->OnTradeButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Special Offer is Expired");
    EXPECT_EQ(trades.Amounts.size(), 1u);

    trades.SpecialEndsAt = In(86400);
    trades.SpecialPrice = 40;
    Timers.Tick();
    EXPECT_EQ(hut.Wares()[0].Ware().Cost[0].Count, 40); // the next one, without coming back
    EXPECT_GT(hut.Wares()[0].GetSecondsLeft(), 0);
}

struct FakeTree : ISummoningTreeService {
    Promise<> Sent;
    int Donations = 0;
    SummoningTreeRetrieve Tree;
    Promise<Ref<SummoningTreeRetrieve>> RetrieveRequest() override { return Answered(Tree); }
    Promise<> DonateTroops(const OrderedMap<TroopTypeEnum, int32_t>&, const std::string& request) override {
        Gifts.Begin(request);
        ++Donations;
        return Sent.Finally(nullptr, [this, request] { Gifts.End(request); });
    }
};

TEST_F(HousesTest, TroopsAreGivenAsFarAsThereIsRoom) {
    const auto army = std::make_shared<Palvo::Army>();
    for (const auto& [type, space] : {std::pair(TroopTypeEnum::Axeman, 1u), {TroopTypeEnum::Ram, 3u}}) {
        TroopUnit unit;
        unit.ArmySpace = space;
        army->TroopStats[type].Set(1, unit);
        for (int i = 0; i < 3; ++i) {
            army->AvailableTroopUnits.push_back(std::make_shared<BarrackUnit>());
            army->AvailableTroopUnits.back()->UnitType = type;
        }
    }
    Army.Setup(army);
    FakeTree tree;
    SummoningTreeDonateViewModel donate({tree, Army, Armory, Notices, Texts, City.Navigator});
    donate.Setup(std::make_shared<TroopSummonRequest>(
        TroopSummonRequest{.Id = "request", .CurrentArmySpace = 8, .TotalArmySpace = 10}));
    EXPECT_EQ(ViewFaults(donate), "");
    donate.OnDonateButtonPressed(); // nobody goes
    donate.SelectTroop(int(TroopTypeEnum::Ram), true);
    EXPECT_EQ(donate.GetDonatedArmySpace(), 8);
    for (int press = 0; press < 3; ++press) donate.SelectTroop(int(TroopTypeEnum::Axeman), true);
    EXPECT_EQ(donate.GetDonatedArmySpace(), 10);
    EXPECT_EQ(Dialogs.LastMessage, "Cannot donate more troops!");
    donate.SelectTroop(int(TroopTypeEnum::Axeman), false);
    EXPECT_EQ(donate.GetSelectedTroops()[0].toList()[1], 1);
    donate.OnDonateButtonPressed();
    donate.OnDonateButtonPressed();
    EXPECT_EQ(tree.Donations, 1);
    // They are still on their way when the player looks again.
    for (const char* request : {"other", "request"}) {
        donate.OnClosed();
        donate.Setup(std::make_shared<TroopSummonRequest>(
            TroopSummonRequest{.Id = request, .CurrentArmySpace = 8, .TotalArmySpace = 10}));
        EXPECT_EQ(donate.GetIsSending(), std::string(request) == "request");
    }
    tree.Sent.Reject(Error("refused"));
    EXPECT_EQ(Dialogs.LastMessage, "Unable to donate troops! Try again later.");
    EXPECT_FALSE(donate.GetIsSending());
    // Two of three are picked, and all but one leave with another gift.
    for (int press = 0; press < 2; ++press) donate.SelectTroop(int(TroopTypeEnum::Axeman), true);
    Army.ReSetupAvailableBarrackUnits({army->AvailableTroopUnits.front()});
    EXPECT_EQ(donate.GetDonatedArmySpace(), 9);
    EXPECT_TRUE(donate.GetAvailableTroops().isEmpty());
    // Something went through after all: these troops only if there are more now.
    for (const int32_t given : {8, 9}) {
        tree.Tree.TroopSummonRequests = {std::make_shared<TroopSummonRequest>(
            TroopSummonRequest{.Id = "request", .CurrentArmySpace = given, .TotalArmySpace = 10})};
        CommandNews::Instance().DoneAfterAll.Raise();
        EXPECT_EQ(donate.GetSelectedTroops().isEmpty(), given == 9);
    }
}

} // namespace
} // namespace Palvo

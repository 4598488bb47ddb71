#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/Resource.h"
#include "api/records/map/MapBuildings.h"
#include "api/tests/ApiFakes.h"
#include "core/Frames.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/dealer/BuyCardScreen.h"
#include "modules/dealer/CardDealerExpirationTimer.h"
#include "modules/dealer/CardDealerTutorial.h"
#include "modules/dealer/PurchasedCardViewModel.h"
#include "modules/dealer/TutorialCardDealerProvider.h"
#include "screens/army/NewUnitDiscoveredViewModel.h"
#include "screens/tests/BindModuleServices.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

using State = CardDealerState;

// Its screens alone.
struct PlainDealer final : ModuleMachine<State> {
    PlainDealer(CardDealerStateSignal& signal, Parts& parts)
        : ModuleMachine(GameState::CardDealerView, State::BuyCard, signal, parts) {}
};

struct Dealer : ICardDealerProvider {
    Promise<CardDraw> Draw;
    int Pressed = 0;
    Promise<Ref<CardDealerRetrieve>> GetCardDealer() override { return {}; }
    Promise<CardDraw> BuyCard() override { return ++Pressed, Draw = {}; }
    Promise<CardDraw> BuyMultiCard() override { return BuyCard(); }
};

struct Purse : FakePlayerInventory {
    int Gold = 1000;
    Promise<std::vector<Resource>> GetResourceItems() override {
        return Promise<std::vector<Resource>>::Resolved(
            std::vector{Resource{ResourceItemTypeEnum::Gold, Gold}});
    }
    Promise<bool> CanAfford(const std::vector<Resource>& cost) override {
        return Gold < 0 ? Promise<bool>::Rejected(Error("The inventory is unknown"))
                        : Promise<bool>::Resolved(Gold >= cost[0].ResourceValue);
    }
};

struct CardDealerTest : StoreFixture {
    Frames Loop;
    Scene World{Loop};
    Dealer Seller;
    Purse Inventory;
    FakeGreatHall GreatHall;
    FakeAlertIcons Alerts;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeTutorial Tutorial;
    FakeRequestInfo Manifest;
    Container Services;
    MainUIViewModel& Main = World.Add("Main").Add<MainUIViewModel>();
    PlainDealer* Machine;
    BuyCardViewModel* Shop;

    CardDealerTest() {
        const auto bind = [this]<class T>(T& instance) { Services.Bind<T>().ToInstance(instance); };
        bind.operator()<ICardDealerProvider>(Seller);
        bind.operator()<IPlayerInventory>(Inventory);
        bind.operator()<IGreatHallProvider>(GreatHall);
        bind.operator()<IAlertIconService>(Alerts);
        bind.operator()<ITextProvider>(Texts);
        bind.operator()<IDialogService>(Dialogs);
        bind.operator()<ITutorialService>(Tutorial);
        bind.operator()<IRequestInfoService>(Manifest);
        bind.operator()<ITime>(Time);
        bind.operator()<Frames>(Loop);
        bind.operator()<PromiseTimerRunner>(Timers);
        bind.operator()<MainUIViewModel>(Main);
        bind.operator()<IApiClientPlayer>(Api);
        bind.operator()<LogoutSignal>(Logout);
        BindModuleServices(Services);
        Services.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
        Services.Bind<ICountLerpController>().To<TickableCountLerpController>();
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        Services.BindEach<GoldValueSignal, StoneValueSignal, WoodValueSignal, RuneValueSignal,
                          UpdatedActiveBoostsSignal, ResourcesCollectedSignal, ResourceBarsPopupSubViewModel,
                          ResourceBarsViewModel, ErrorNotices, CardDealerStateSignal, DealerGreeting,
                          CardDealerExpirationTimer, PurchasedCardViewModel, NewUnitDiscoveredViewModel,
                          BuyCardViewModel::Needs, BuyCardViewModel, TutorialCardDealerProvider,
                          TutorialBuyCardViewModel, ModuleParts<State>>();
        Services.Bind<IModuleScreen<State>>().To<BuyCardScreen>();
        Services.Bind<TutorialSteps<State>>().To<CardDealerTutorial>();
        Machine = &World.Add("Dealer").Add<PlainDealer>(Services);
        Shop = &Services.Resolve<BuyCardViewModel>();
        Services.Resolve<GameStateSignal>().Fire(GameState::CardDealerView);
        Machine->SetToInit();
    }
    ~CardDealerTest() override { World.Clear(); }

    void Frame(float seconds) {
        for (; seconds > 0; seconds -= 0.25f) {
            Pass(0.25f);
            Loop.Advance(0.25f);
        }
    }
    CardDealerRetrieve Prices(double secondsToFreeCard) {
        CardDealerRetrieve dealer;
        dealer.NextReset = In(secondsToFreeCard);
        dealer.AvailableCardPacks = {{0, {1, {{ResourceItemTypeEnum::Gold, 300}}, 0}},
                                     {1, {5, {{ResourceItemTypeEnum::Gold, 1200}}, 4}}};
        return dealer;
    }
    static DrawnCard Card(ItemTypeEnum type, bool isNew = false) {
        return {type, ItemRarityTypeEnum::Legendary, isNew, 4, 5};
    }
};

TEST_F(CardDealerTest, IsLeftWithItsScreen) {
    auto& modules = Services.Resolve<GameStateSignal>();
    auto& screens = Services.Resolve<CardDealerStateSignal>();
    const PlayerPlace table = modules.Here();
    screens.Fire(State::InAppPurchaseShop);
    EXPECT_TRUE(table.IsLeft()); // whichever signal was asked
    const PlayerPlace shop = screens.Here();
    modules.Fire(GameState::MappingView);
    Machine->SetToNone();
    EXPECT_TRUE(shop.IsLeft());
    screens.Fire(State::BuyCard); // what comes late
    EXPECT_EQ(screens.CurrentState(), State::None);
}

TEST_F(CardDealerTest, SellsWhatThePlayerCanPayFor) {
    GreatHall.Level = 3;
    Shop->Setup(Prices(60));
    Shop->Tick();
    EXPECT_EQ(Shop->GetCountdownText(), "1m 1s");
    EXPECT_TRUE(Shop->GetCanAffordCardCost());
    EXPECT_FALSE(Shop->GetCanAffordCardPackCost());
    EXPECT_EQ(ViewFaults(*Shop), "");
    Shop->OnDrawMultiCardButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Unlock this feature at Great Hall 4!");
    GreatHall.Level = 4;
    Shop->Setup(Prices(60));
    Shop->OnDrawMultiCardButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "You cannot afford this");
    Inventory.Gold = -1; // nobody can say
    Shop->OnDrawCardButtonClicked();
    EXPECT_EQ(Dialogs.LastMessage, "Cannot draw a card at the moment. Try again later");
    EXPECT_TRUE(Shop->GetCanClickEitherButton());
    EXPECT_EQ(Seller.Pressed, 0);

    Inventory.Gold = 0;
    Frame(60);
    Shop->Tick();
    EXPECT_EQ(Shop->GetCardPrice(), 0);
    EXPECT_EQ(Shop->GetCountdownText(), "");
    Shop->OnDrawCardButtonClicked();
    EXPECT_EQ(Seller.Pressed, 1);

    // It was drawn, though the player has heard of a failure.
    Seller.Draw.Reject(Error("No answer"));
    const CardDealerRetrieve now = Prices(60);
    Seller.OnPricesChanged.Raise(std::make_shared<CardDealerPurchase>(
        CardDealerPurchase{now.NextReset, {}, {}, now.AvailableCardPacks}));
    Shop->Tick();
    EXPECT_EQ(Shop->GetCardPrice(), 300);

    // Another dealer gives nothing away, today or ever.
    for (const DateTime never : {DateTime(), DateTime::MaxValue()}) {
        CardDealerRetrieve dealer = Prices(0);
        dealer.NextReset = never;
        Shop->Setup(dealer);
        Shop->Tick();
        EXPECT_EQ(Shop->GetCardPrice(), 300);
        EXPECT_EQ(Shop->GetCountdownText(), "");
    }
}

TEST_F(CardDealerTest, ADrawEndsWhateverBecomesOfIt) {
    GreatHall.Level = 4;
    Shop->Setup(Prices(60));
    Shop->OnDrawCardButtonClicked();
    Shop->OnDrawCardButtonClicked();
    EXPECT_EQ(Seller.Pressed, 1);
    EXPECT_FALSE(Shop->GetIsMenuShown());
    EXPECT_EQ(ViewFaults(*Shop), "");
    Seller.Draw.Reject(Error("Gone"));
    EXPECT_TRUE(Shop->GetIsMenuShown());
    const int told = Dialogs.Count;
    Shop->OnDrawCardButtonClicked();
    Seller.Draw.Reject(StillUnderWayException()); // from an earlier visit
    EXPECT_TRUE(Shop->GetIsMenuShown());
    EXPECT_TRUE(Shop->GetCanClickEitherButton());
    EXPECT_EQ(Dialogs.Count, told);

    // The player has some of these: the bar grows, and makes room for the next draw.
    auto& purchased = Services.Resolve<PurchasedCardViewModel>();
    Shop->OnDrawCardButtonClicked();
    Seller.Draw.Resolve(CardDraw{Card(ItemTypeEnum::Dragon)});
    EXPECT_TRUE(Shop->Cards()[0].GetIsItsTurn());
    Frame(3.5f);
    EXPECT_EQ(purchased.GetCurrentOutOfMaxCount(), "3/5");
    EXPECT_EQ(ViewFaults(purchased), "");
    Frame(1);
    EXPECT_EQ(purchased.GetCurrentOutOfMaxCount(), "4/5");
    Frame(3);
    EXPECT_EQ(Services.Resolve<CardDealerStateSignal>().CurrentState(), State::CardDealerPostAnimationClear);

    // The first of a kind has a page of its own.
    auto& newUnit = Services.Resolve<NewUnitDiscoveredViewModel>();
    Shop->OnDrawCardButtonClicked();
    Seller.Draw.Resolve(CardDraw{Card(ItemTypeEnum::Dragon, true)});
    EXPECT_TRUE(Main.GetActiveViews().contains(&newUnit));
    EXPECT_EQ(ViewFaults(newUnit), "");
    newUnit.OnClicked(); // it has not turned yet
    EXPECT_TRUE(Main.GetActiveViews().contains(&newUnit));
    EXPECT_FALSE(Shop->GetIsMenuShown()); // it would be seen until the page is there
    Frame(6);
    EXPECT_TRUE(Shop->GetIsMenuShown());
    newUnit.OnClicked();
    EXPECT_FALSE(Main.GetActiveViews().contains(&newUnit));

    // Of a pack that is short of cards all are shown, one after another.
    Inventory.Gold = 5000;
    Shop->OnDrawMultiCardButtonPressed();
    EXPECT_EQ(Shop->Cards().Count(), 5u);
    Seller.Draw.Resolve(CardDraw{Card(ItemTypeEnum::Dragon), Card(ItemTypeEnum::Ram, true)});
    EXPECT_EQ(Shop->Cards().Count(), 2u);
    EXPECT_FALSE(Shop->Cards()[1].GetIsItsTurn());
    Shop->OnCardsTapped();
    EXPECT_TRUE(Shop->Cards()[1].GetIsItsTurn());
    Frame(2);
    EXPECT_TRUE(Shop->GetIsMenuShown());

    // Whoever leaves meanwhile finds her as ever.
    Shop->OnDrawCardButtonClicked();
    Shop->Leave();
    Seller.Draw.Resolve(CardDraw{Card(ItemTypeEnum::Dragon)});
    EXPECT_TRUE(Shop->GetCanClickEitherButton());
    EXPECT_EQ(Shop->Cards().Count(), 0u);
}

TEST_F(CardDealerTest, TellsOnceThatASummonedDealerLeaves) {
    auto& timer = Services.Resolve<CardDealerExpirationTimer>();
    auto& game = Services.Resolve<GameStateSignal>();
    timer.SetupExpireTimer(In(60));
    timer.SetupExpireTimer(In(10)); // her prices have been read again
    Shop->SetCanClickEitherButton(false);
    Frame(11);
    EXPECT_EQ(Dialogs.Count, 0) << "A card was paid for and not shown";
    Shop->SetCanClickEitherButton(true);
    Frame(1);
    timer.SetupExpireTimer(In(-1));
    Frame(60);
    EXPECT_EQ(Dialogs.Count, 1);
    EXPECT_EQ(Dialogs.LastTitle, "Time's Up!");
    Dialogs.Closed.Resolve();
    EXPECT_EQ(Machine->CurrentState(), State::None);
    EXPECT_EQ(game.CurrentState(), GameState::CardDealerView);
    Frame(1.25f);
    EXPECT_EQ(game.CurrentState(), GameState::MappingView);
}

TEST_F(CardDealerTest, GivesAnAxemanAwayInTheTutorial) {
    Tutorial.IsRunning = true;
    Tutorial.Current->Module = GameState::CardDealerView;
    Machine->SetToNone();
    Machine->SetToInit();
    const auto ask = [this](State step) {
        const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
        Tutorial.Wanted = uint32_t(step);
        Tutorial.OnTutorialWantsSubState.Raise(watcher);
        Frame(0.5f);
        EXPECT_FALSE(watcher->IsDoneChangingToWantedState());
        return watcher;
    };
    const auto free = ask(State::TutorialDrawFreeCard);
    auto& shop = Services.Resolve<TutorialBuyCardViewModel>();
    shop.OnMappingButtonClicked();
    EXPECT_EQ(Dialogs.LastMessage, "Please draw a card.");
    shop.OnDrawCardButtonClicked();
    Frame(6);
    Services.Resolve<NewUnitDiscoveredViewModel>().OnClicked();
    Frame(1);
    EXPECT_TRUE(free->IsDoneChangingToWantedState());
    EXPECT_EQ(Seller.Pressed, 0);

    const auto axeman = ask(State::TutorialReceivedFirstAxeman);
    Frame(5);
    EXPECT_TRUE(axeman->IsDoneChangingToWantedState());
    EXPECT_EQ(Machine->CurrentState(), State::TutorialDynamic);
}

} // namespace
} // namespace Palvo

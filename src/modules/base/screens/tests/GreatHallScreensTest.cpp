#include "api/records/base/ParcelBase.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
#include "engine/tools/ViewCheck.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/overlays/bubbles/CitizenResourceCollectionBubbleViewModel.h"
#include "modules/base/overlays/bubbles/ResourceCollectionBubbleViewModel.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "modules/base/screens/great_hall/GreatHallAlertViewModel.h"
#include "modules/base/screens/great_hall/InstallGreatHall.h"
#include "modules/base/screens/great_hall/TaxCollectionAlertViewModel.h"
#include "modules/base/screens/great_hall/TownHallViewModel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/toolkit/ButtonLock.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {
namespace {

using Stock = ResourceItemTypeEnum;

// What the base earns, and how the player collects it.
struct GreatHallScreensTest : BuildingsFixture {
    GreatHallInfo Hall;
    int Requests = 0;
    Promise<Ref<CollectResourcesProduced>> Collected;
    std::string States;

    GreatHallScreensTest() {
        Declare<OnLocalResourcesCollectedSignal, OnCitizenClaimedStart, HideResourceCollectionBubbleSignal,
                ButtonLock, ErrorNotices, EventSoundHandler>();
        InstallGreatHall(Services);
        Services.Resolve<BaseViewStateSignal>().Subscribe(
            nullptr, [this](BaseViewState state) { States += ToString(state) + " "; });
        Api.Inventory.Head = [] { return Promise<std::string>::Resolved(""); };
        Api.Base.Resources.Put = [this](ItemTypeEnum) {
            ++Requests;
            return Collected = {};
        };
        Hall.GreatHallLevel = 3;
        Hall.CitizenTaxRate = 60;
        Hall.TaxMaxDuration = 8;
        Hall.TaxReserve = 50;
        Hall.TaxLastCollectedAt = In(0);
        Hall.NextCitizenAvailableAt = In(1);
        Services.Resolve<IGreatHallProvider>().Setup(Hall);
        Services.Resolve<IPlayerInventory>();
        Services.Resolve<UpdatePlayerInventoryETagSignal>().Fire(""); // it is current
        Own({{Stock::Gold, 980, 1000}, {Stock::Stone, 10, 1000}, {Stock::Citizen, 4, 8}});
    }
    void Own(std::vector<Resource> resources) {
        Inventory inventory;
        inventory.Resources = std::move(resources);
        Services.Resolve<IPlayerInventory>().Setup(inventory);
    }
    template <class T> T& BubbleOver(GridPosition cell) {
        return *At(cell).SceneObject().FindBelow<T>(Including::Inactive);
    }
};

TEST_F(GreatHallScreensTest, TheHallGivesWhatTheStoreCanHold) {
    auto& page = Services.Resolve<TownHallViewModel>();
    const auto taxes = [&] {
        page.Tick();
        Frame(0.3f);
        Frame(0.3f);
        return page.GetTaxAmount();
    };
    // Three hours, of which two were boosted.
    GreatHallInfo boosted = Hall;
    boosted.TaxLastCollectedAt = boosted.TaxBoostStartedAt = In(-3 * 3600);
    boosted.NextTaxBoostAvailableAt = In(-3600);
    for (const auto& [multiplier, hours] : {std::pair(0u, 3), {2u, 5}}) {
        boosted.TaxBoostMultiplier = multiplier;
        Services.Resolve<IGreatHallProvider>().Setup(boosted);
        EXPECT_EQ(taxes(), 50 + hours * 60);
    }
    Services.Resolve<IGreatHallProvider>().Setup(Hall);
    EXPECT_EQ(taxes(), 50);
    EXPECT_TRUE(page.GetCanCollectTax());
    page.OnCollectButtonPressed();
    page.OnCollectButtonPressed(); // the first is not done yet
    EXPECT_EQ(taxes(), 30);
    EXPECT_EQ(Requests, 1);
    Collected.Reject(Error("The server is off"));
    EXPECT_EQ(Dialogs.LastMessage, "There was no answer. Please try again.");
    EXPECT_EQ(taxes(), 50);
    // Their greeting takes them as well.
    auto& greeting = Services.Resolve<TaxCollectionAlertViewModel>();
    greeting.Setup(50);
    SoundService.Played.clear();
    greeting.CollectTaxes();
    Frame(0.3f);
    Frame(0.3f);
    EXPECT_EQ(greeting.GetGoldAmount(), 30);
    EXPECT_EQ(Requests, 2);
    Own({{Stock::Gold, 1000, 1000}, {Stock::Citizen, 8, 8}});
    greeting.CollectTaxes();
    EXPECT_EQ(SoundService.Played, std::vector<std::string>{"GoldCollectSound"}) << "nothing more came";
    EXPECT_EQ(Dialogs.LastMessage, "Resources full. Upgrade your treasury to increase gold capacity.");
    EXPECT_EQ(Requests, 2);
    EXPECT_FALSE(page.GetCanCollectTax());
    EXPECT_FALSE(greeting.GetIsBoosted());
    PlayerProduction production;
    production.ActiveResourceBoosts = {std::make_shared<ResourceBoostItem>(ResourceBoostItem{
        Stock::Gold, In(3600), 2, BuffOperatorEnum::Multiplier, ItemTypeEnum::AdBoostTaxProduction})};
    Services.Resolve<IPlayerProduction>().Setup(production);
    greeting.Setup(50);
    EXPECT_TRUE(greeting.GetIsBoosted());
    Services.Resolve<IGreatHallProvider>().SetTaxReserve(1); // after a raid
    EXPECT_EQ(greeting.GetGoldAmount(), 1);

    // No citizen comes without a home.
    page.OnClaimCitizenButtonPressed();
    EXPECT_EQ(States, "GreatHallAlert ");
    auto& alert = Services.Resolve<GreatHallAlertViewModel>();
    EXPECT_TRUE(alert.GetCantGenerateCitizens());
    EXPECT_EQ(page.GetTimeUntilNextCitizenText(), "STOPPED!");
    for (ViewModel* screen : {(ViewModel*)&page, (ViewModel*)&alert, (ViewModel*)&greeting})
        EXPECT_EQ(ViewFaults(*screen), "");
}

TEST_F(GreatHallScreensTest, TaxesOnTheirWayAreNotOfferedAgain) {
    Stand(Type::CenterTower, {1, 1})->ResourceReserve = {Stock::Gold, 50};
    Show();
    Own({{Stock::Gold, 10, 1000}});
    const auto& bubble = BubbleOver<ResourceCollectionBubbleViewModel>({1, 1});
    EXPECT_TRUE(bubble.GetIsActive());
    auto& greeting = Services.Resolve<TaxCollectionAlertViewModel>();
    greeting.Setup(50);
    greeting.CollectTaxes();
    Frame(1);
    EXPECT_FALSE(bubble.GetIsActive());
    Collected.Reject(Error("The server is off"));
    Frame(1);
    EXPECT_TRUE(bubble.GetIsActive());
}

TEST_F(GreatHallScreensTest, ACitizenIsWelcomedToTheEndOrNot) {
    Stand(Type::House, {1, 1});
    Stand(Type::House, {5, 5});
    Show();
    auto& bubble = BubbleOver<CitizenResourceCollectionBubbleViewModel>({1, 1});
    const auto& other = BubbleOver<CitizenResourceCollectionBubbleViewModel>({5, 5});
    EXPECT_FALSE(bubble.GetIsActive());
    Frame(3);
    EXPECT_TRUE(bubble.GetIsActive() && other.GetIsActive());

    Promise<Ref<ClaimCitizenInfo>> claimed;
    Api.Citizen.Put = [&] { return claimed; };
    auto& lock = Services.Resolve<ButtonLock>();
    auto& screen = Services.Resolve<CitizenCollectionViewModel>();
    bubble.OnCollectButtonPressed();
    EXPECT_FALSE(bubble.GetIsActive() || other.GetIsActive());
    EXPECT_TRUE(lock.IsLocked());
    Frame(3);
    lock.Tick();
    EXPECT_FALSE(lock.IsLocked()) << "Nobody is kept by an answer that does not come";
    claimed.Reject(Error("The server is off"));
    Frame();
    EXPECT_TRUE(bubble.GetIsActive() && other.GetIsActive() && !lock.IsLocked());
    EXPECT_EQ(Dialogs.LastMessage, "Failed to create new citizen!");

    for (const bool waits : {true, false}) {
        States.clear();
        ClaimCitizenInfo info;
        info.UpdatedGreatHall = std::make_shared<ParcelBuilding>();
        info.NextCitizenAvailableAt = In(-5);
        info.TaxProductionRate = Services.Resolve<IGreatHallProvider>().GetCitizenTaxRate().Value() + 15;
        claimed = Answered(info);
        bubble.OnCollectButtonPressed();
        EXPECT_EQ(States, "CitizenCollection ");
        EXPECT_TRUE(lock.IsLocked());
        screen.OnOpened();
        Frame(1.2f);
        Frame(0.8f);
        EXPECT_EQ(screen.GetCitizenCountShown(), 5);
        EXPECT_EQ(screen.GetTaxRateShown(), int(info.TaxProductionRate));
        EXPECT_EQ(screen.GetTaxIncreaseString(), "+15");
        if (waits) {
            screen.OnContinuePressed();
            Frame(0.4f);
        }
        screen.OnClosed();
        EXPECT_EQ(States, waits ? "CitizenCollection PlayerBaseView " : "CitizenCollection ");
        EXPECT_FALSE(lock.IsLocked());
    }
    claimed = Promise<Ref<ClaimCitizenInfo>>::Rejected(HTTPErrorException(0, "No answer"));
    Api.Get = [] { return Promise<Ref<PlayerRetrieve>>::Rejected(HTTPErrorException(0, "No answer")); };
    bubble.OnCollectButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "There was no answer. You will hear if this went through.");
    EXPECT_EQ(ViewFaults(screen), "");
    EXPECT_EQ(ViewFaults(bubble), "");
}

TEST_F(GreatHallScreensTest, OneTapEmptiesAllQuarries) {
    Know(Type::StoneQuarry);
    for (const GridPosition cell : {GridPosition(1, 1), GridPosition(5, 5)})
        Stand(Type::StoneQuarry, cell)->ResourceReserve = {Stock::Stone, 30, 100};
    Show();
    auto& bubble = BubbleOver<ResourceCollectionBubbleViewModel>({1, 1});
    const auto& other = BubbleOver<ResourceCollectionBubbleViewModel>({5, 5});
    const auto shown = [&] {
        Frame();
        return int(bubble.GetIsActive()) + int(other.GetIsActive());
    };
    EXPECT_EQ(shown(), 2);
    bubble.OnCollectButtonPressed();
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(Requests, 1);
    EXPECT_EQ(other.GetCollectionAmount(), 30);
    Collected.Reject(Error("The server is off"));
    EXPECT_EQ(shown(), 2);

    Own({{Stock::Stone, 1000, 1000}});
    bubble.OnCollectButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Resources full. Upgrade your Stone Storage to increase stone capacity.");
    EXPECT_EQ(shown(), 1);
    EXPECT_EQ(Requests, 1);
    Own({{Stock::Stone, 800, 1000}});
    EXPECT_EQ(shown(), 2);
    EXPECT_EQ(ViewFaults(bubble), "");

    // An hour with a boost.
    At({1, 1}).ParcelBuilding()->ReservesLastCalculatedAt = In(-3600);
    At({1, 1}).ParcelBuilding()->ResourceProduction.Set(1, {Stock::Stone, 40, 1000});
    PlayerProduction production;
    production.StoneProductionRate = 40;
    production.ActiveResourceBoosts = {std::make_shared<ResourceBoostItem>(ResourceBoostItem{
        Stock::Stone, In(3600), 2, BuffOperatorEnum::Multiplier, ItemTypeEnum::AdBoostStoneProduction})};
    Services.Resolve<IPlayerProduction>().Setup(production);
    bubble.OnCollectButtonPressed();
    EXPECT_EQ(bubble.GetCollectionAmount(), 30 + 80);

    // The quarry has no more room.
    Own({{Stock::Stone, 0, 50000}});
    At({1, 1}).ParcelBuilding()->ReservesLastCalculatedAt = In(-360000);
    bubble.OnCollectButtonPressed();
    EXPECT_EQ(bubble.GetCollectionAmount(), 1000);
}

} // namespace
} // namespace Palvo

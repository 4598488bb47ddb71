#include "api/records/base/Pets.h"
#include "api/records/inventory/Inventory.h"
#include "modules/base/screens/pet_lair/PetAvailableViewModel.h"
#include "modules/base/screens/pet_lair/PetBaseRechargeViewModel.h"
#include "modules/base/screens/pet_lair/PetInfoViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "screens/Navigator.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "stores/shop/IAdLoadVerificationService.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

using Item = InventoryItemTypeEnum;
constexpr auto Cookie = Item(ItemTypeEnum::Kibble);

// A pet of the lair that a test plays.
struct FakePets final : IPetService {
    PetStatus Pet;
    uint32_t Highest = 3;
    std::string Asked;
    StatusPromise Answer = Answered(PetStatus());

    StatusPromise At(uint32_t level) {
        if (level > Highest) return StatusPromise::Rejected(NoStatsForLevelException({}, level));
        PetStatus status = Pet;
        status.UnlockItemCost = {{Cookie, level}};
        status.UpgradeRequiredItems = {{Item::TrainingScroll, 2 * level}};
        status.RechargeItemCost = {{Item::RechargeToken, level}};
        status.Hp = int32_t(100 * level);
        return Answered(status);
    }
    Promise<PetTypeEnum> GetEquippedPet() override {
        return Promise<PetTypeEnum>::Resolved(PetTypeEnum::PetAlpha);
    }
    StatusPromise GetPetStatus(PetTypeEnum) override { return At(Pet.CurrentLevel); }
    StatusPromise GetPetStatus(PetTypeEnum, uint32_t level) override { return At(level); }
    StatusPromise GetMaxLevelPetStatus(PetTypeEnum) override { return At(Highest); }
    StatusPromise Do(const std::string& command) {
        if (!Commands.Begin(command)) return StatusPromise::Rejected(StillUnderWayException());
        Asked += command + " ";
        return Answer.Finally(nullptr, [this, command] { Commands.End(command); });
    }
    StatusPromise UnlockPet(PetTypeEnum) override { return Do("UnlockPet"); }
    StatusPromise StartFetch(PetTypeEnum) override { return Answer; }
    StatusPromise Recharge(PetTypeEnum) override { return Do("Recharge"); }
    StatusPromise FreeRecharge(PetTypeEnum) override { return Asked += "free ", Answer; }
    StatusPromise Feed(PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>& fed) override {
        Asked += ToString(fed.begin()->first) + " ";
        if (!Answer.IsRejected()) ++Pet.ItemsFed[InventoryItemTypeEnum(fed.begin()->first)];
        return Answer;
    }
    StatusPromise Upgrade(PetTypeEnum) override { return Do("Upgrade"); }
    Promise<Ref<GeneratedLootCrateItem>> RetrieveFetchRewards(PetTypeEnum) override { return {}; }
    StatusPromise ClaimFetchRewards(PetTypeEnum) override { return Answer; }
};

struct PetLairTest : ScreensFixture {
    FakePets Pets;

    PetLairTest() {
        Pets.Pet.CurrentLevel = 1;
        Own({}, {{Cookie, 2}, {Item::TrainingScroll, 4}, {Item::RechargeToken, 1}});
    }
    template <class T> void Open(T& screen) {
        if constexpr (requires { screen.OnOpened(); }) screen.OnOpened();
        EXPECT_EQ(ViewFaults(screen), "");
        States.clear();
    }
    IPlayerInventory& Inventory = Services.Resolve<IPlayerInventory>();
    ErrorNotices Notices{Texts, Dialogs};
};

TEST_F(PetLairTest, APetEatsAndEvolves) {
    PetAvailableViewModel lair(
        {StateSignal(), Inventory, Pets, Services.Resolve<PetStatusUpdatedSignal>(), Notices});
    Open(lair);
    EXPECT_FALSE(lair.GetIsLoading());
    lair.OnEvolveButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Need to feed your pet more before it can evolve!");
    lair.OnFeedButtonPressed();
    Pets.Answer = IPetService::StatusPromise::Rejected(Error("The server is off"));
    lair.OnFeedButtonPressed(); // is taken back
    EXPECT_EQ(lair.GetAmountFed(), 1);
    EXPECT_EQ(lair.GetFedPercentage(), 0.5f);
    Pets.Answer = Answered(PetStatus());
    lair.OnFeedButtonPressed();
    EXPECT_TRUE(lair.GetIsReadyToEvolve());
    StateSignal().SetCurrentState(BaseViewState::PetAvailable);
    lair.OnEvolveButtonPressed();
    EXPECT_EQ(Pets.Asked, "Kibble Kibble Kibble Upgrade ");
    EXPECT_EQ(States, "ShowPetEvolveCutscene ");

    Pets.Answer = IPetService::StatusPromise::Rejected(
        ApiResponseException(ErrorTypeEnum::LairAtInsufficientLevelForPetUpgradeException));
    lair.OnEvolveButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Upgrade your Pet Lair to evolve your Pet further!");
    Own({}, {{Item::TrainingScroll, 3}});
    lair.OnEvolveButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Need more Book of Training to evolve your pet!");

    Pets.Pet.CurrentLevel = Pets.Highest;
    lair.OnOpened();
    EXPECT_TRUE(lair.GetIsMaxLevel());
    lair.OnFeedButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Your pet is at max level!");
}

TEST_F(PetLairTest, ATiredPetWakesForAToken) {
    Pets.Pet.ActiveAt = In(90);
    struct Host : IScreenHost {
        std::string Screen, Left;
        GameState Module() const override { return GameState::BaseView; }
        bool Open(std::string_view) override { return false; }
        void GoBack() override {}
        void GoHome() override { Left = Screen; }
        std::string CurrentScreen() const override { return Screen; }
    } host;
    GameStateSignal module;
    module.SetCurrentState(GameState::BaseView);
    Navigator navigator(module);
    navigator.Add(host);
    PetBaseRechargeViewModel recharge({navigator, Inventory, Pets, Services.Resolve<IAdProvider>(),
                                       Services.Resolve<IAdLoadVerificationService>(), Notices});
    Open(recharge);
    EXPECT_NEAR(recharge.GetReadyAt(), 90, 1);
    EXPECT_TRUE(recharge.GetWaitingForAd());
    recharge.OnRechargeFreePressed();
    EXPECT_EQ(Dialogs.LastMessage, "Waiting on ad");
    for (int i = 0; i < 20; ++i) Pass(1);
    EXPECT_TRUE(recharge.GetAdNotFound());
    recharge.OnRechargeFreePressed();
    EXPECT_EQ(Dialogs.LastMessage, "Ad not ready!");
    for (const bool waits : {false, true}) { // for the answer
        Pets.Answer = {};
        host.Screen = "PetRecharge";
        recharge.OnRechargeNowPressed();
        recharge.OnRechargeNowPressed();
        if (!waits) host.Screen = "Barracks";
        Pets.Answer.Resolve(std::make_shared<PetStatus>());
        EXPECT_EQ(std::exchange(Pets.Asked, "") + host.Left, waits ? "Recharge PetRecharge" : "Recharge ");
    }
    recharge.SetIsWatching(true); // an ad has woken it, and the answer is on its way
    recharge.OnRechargeNowPressed();
    EXPECT_EQ(Pets.Asked, "");
    recharge.SetIsWatching(false);
    Pets.Pet.CurrentLevel = 2;
    recharge.OnOpened();
    recharge.OnRechargeNowPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Not enough RechargeToken");
}

TEST_F(PetLairTest, TellsThatNobodyHasAnswered) {
    GameStateSignal module;
    Navigator navigator(module);
    PetAvailableViewModel lair(
        {StateSignal(), Inventory, Pets, Services.Resolve<PetStatusUpdatedSignal>(), Notices});
    PetBaseRechargeViewModel recharge({navigator, Inventory, Pets, Services.Resolve<IAdProvider>(),
                                       Services.Resolve<IAdLoadVerificationService>(), Notices});
    PetLairLockedViewModel locked(StateSignal(), Pets, Notices);
    Open(lair);
    Open(recharge);
    Pets.Answer = IPetService::StatusPromise::Rejected(InDoubtException("No answer"));
    const std::function<void()> presses[] = {[&] { lair.OnFeedButtonPressed(); },
                                             [&] {
                                                 lair.SetAmountFed(lair.GetFoodRequired());
                                                 lair.OnEvolveButtonPressed();
                                             },
                                             [&] { recharge.OnRechargeNowPressed(); },
                                             [&] { locked.OnUnlockButtonPressed(); }};
    for (const auto& press : presses) {
        Dialogs.LastMessage.clear();
        press();
        EXPECT_EQ(Dialogs.LastMessage, "There was no answer. You will hear if this went through.");
    }
}

TEST_F(PetLairTest, TellsOfThePetAndLetsOneIn) {
    PetInfoViewModel info(StateSignal(), Pets);
    Open(info);
    EXPECT_NEAR(info.GetHitPointPercentage(), 1 / 3.f, 0.01f);
    PetLairLockedViewModel locked(StateSignal(), Pets, Notices);
    Open(locked);
    Pets.Answer = {};
    locked.OnUnlockButtonPressed();
    locked.OnUnlockButtonPressed();
    EXPECT_EQ(Pets.Asked, "UnlockPet ");
    Pets.Answer.Resolve(std::make_shared<PetStatus>());
    EXPECT_EQ(States, ""); // the player has left
    StateSignal().SetCurrentState(BaseViewState::PetLairLocked);
    locked.OnUnlockButtonPressed();
    StateSignal().SetCurrentState(BaseViewState::PetLairLocked);
    CommandNews::Instance().DoneAfterAll.Raise();
    EXPECT_EQ(States, "PetAvailable PetAvailable ");
}

} // namespace
} // namespace Palvo

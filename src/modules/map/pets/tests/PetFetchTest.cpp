#include "api/records/base/Pets.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Owned.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/map/pets/PetFetchScreens.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct Fox : IPetService {
    StatusPromise Sent, Claimed;
    int Trips = 0;
    GeneratedLootCrateItem Brought;

    static StatusPromise Known() { return Answered(PetStatus{.CurrentLevel = 3}); }
    Promise<PetTypeEnum> GetEquippedPet() override { return Promise<PetTypeEnum>::Resolved(PetTypeEnum()); }
    StatusPromise GetPetStatus(PetTypeEnum) override { return Known(); }
    StatusPromise GetPetStatus(PetTypeEnum, uint32_t) override { return Known(); }
    StatusPromise GetMaxLevelPetStatus(PetTypeEnum) override { return Known(); }
    StatusPromise UnlockPet(PetTypeEnum) override { return {}; }
    StatusPromise Do(const std::string& command, const StatusPromise& answer) {
        if (!Commands.Begin(command)) return StatusPromise::Rejected(StillUnderWayException());
        return answer.Finally(nullptr, [this, command] { Commands.End(command); });
    }
    StatusPromise StartFetch(PetTypeEnum) override { return ++Trips, Do("StartFetch", Sent); }
    StatusPromise Recharge(PetTypeEnum) override { return {}; }
    StatusPromise FreeRecharge(PetTypeEnum) override { return {}; }
    StatusPromise Feed(PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>&) override { return {}; }
    StatusPromise Upgrade(PetTypeEnum) override { return {}; }
    Promise<Ref<GeneratedLootCrateItem>> RetrieveFetchRewards(PetTypeEnum) override {
        return Answered(Brought);
    }
    StatusPromise ClaimFetchRewards(PetTypeEnum) override { return Do("ClaimFetchRewards", Claimed); }
};

struct PetFetchTest : StoreFixture {
    Fox Pets;
    MappingStateSignal Signal;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    ErrorNotices Notices{Texts, Dialogs};
    PetStatusUpdatedSignal Updated;

    void Tell(bool hasSomething) { Updated.Fire(Answered(PetStatus{.IsFetchRewardPending = hasSomething})); }
};

TEST_F(PetFetchTest, ATiredPetStaysAndTheReasonIsTold) {
    const auto page = MakeOwned<PetGoFetchViewModel>(Pets, Updated, Signal, Notices);
    page->OnOpened();
    EXPECT_EQ(page->GetPetLevel(), 3);
    EXPECT_EQ(ViewFaults(*page), "");
    page->OnGoFetchPressed();
    page->OnGoFetchPressed();
    EXPECT_EQ(Pets.Trips, 1);
    Pets.Sent.Reject(ApiResponseException(ErrorTypeEnum::StartingFetchWhilePetRechargingException));
    EXPECT_EQ(Dialogs.LastMessage, "Cannot Fetch while your pet is resting!");
    EXPECT_NE(Signal.CurrentState(), MappingState::Default);
}

// Whoever leaves meanwhile and comes back finds the button at rest. The page closes once the pet has left.
TEST_F(PetFetchTest, APetThatIsOnItsWayIsSentOnce) {
    const auto page = MakeOwned<PetGoFetchViewModel>(Pets, Updated, Signal, Notices);
    Signal.SetCurrentState(MappingState::PetGoFetch);
    page->OnGoFetchPressed();
    page->OnCloseButtonPressed();
    Signal.SetCurrentState(MappingState::PetGoFetch);
    page->OnOpened();
    EXPECT_TRUE(page->GetIsSending());
    page->OnGoFetchPressed();
    EXPECT_EQ(Pets.Trips, 1);
    Tell(true);
    EXPECT_EQ(Signal.CurrentState(), MappingState::Default);
    Pets.Sent.Reject(Error("No answer"));
    EXPECT_FALSE(page->GetIsSending());
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.") << "The player had left";
}

TEST_F(PetFetchTest, ShowsThreeThingsAndGoesOnOnceTheyAreTaken) {
    Pets.Brought.Resources = {{ResourceItemTypeEnum::Gold, 50}, {ResourceItemTypeEnum::Wood, 20}};
    Pets.Brought.Items = {{InventoryItemTypeEnum::FireWood, 2}, {InventoryItemTypeEnum::HealSpell, 1}};
    const auto page = MakeOwned<PetFetchRewardViewModel>(Pets, Updated, Signal, Notices);
    page->Setup();
    EXPECT_EQ(page->GetRewards().size(), 3);
    EXPECT_EQ(ViewFaults(*page), "");
    page->OnCollectButtonPressed();
    std::exchange(Pets.Claimed, {}).Reject(Error("No answer"));
    EXPECT_EQ(Dialogs.LastMessage, "Could not collect fetch rewards. Try again later!");
    page->OnCollectButtonPressed();
    Signal.SetCurrentState(MappingState::PetFetchReward);
    Tell(false);
    EXPECT_EQ(Signal.CurrentState(), MappingState::PetRecharge);
}

} // namespace
} // namespace Palvo

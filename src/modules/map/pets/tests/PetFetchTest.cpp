#include "api/records/base/Pets.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Owned.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/map/pets/PetFetchScreens.h"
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
    StatusPromise StartFetch(PetTypeEnum) override { return ++Trips, Sent; }
    StatusPromise Recharge(PetTypeEnum) override { return {}; }
    StatusPromise FreeRecharge(PetTypeEnum) override { return {}; }
    StatusPromise Feed(PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>&) override { return {}; }
    StatusPromise Upgrade(PetTypeEnum) override { return {}; }
    Promise<Ref<GeneratedLootCrateItem>> RetrieveFetchRewards(PetTypeEnum) override {
        return Answered(Brought);
    }
    StatusPromise ClaimFetchRewards(PetTypeEnum) override { return Claimed; }
};

struct PetFetchTest : StoreFixture {
    Fox Pets;
    MappingStateSignal Signal;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    ErrorNotices Notices{Texts, Dialogs};
};

TEST_F(PetFetchTest, ATiredPetStaysAndTheReasonIsTold) {
    const auto page = MakeOwned<PetGoFetchViewModel>(Pets, Signal, Notices);
    page->OnOpened();
    EXPECT_EQ(page->GetPetLevel(), 3);
    EXPECT_EQ(ViewFaults(*page), "");
    page->OnGoFetchPressed();
    page->OnGoFetchPressed();
    EXPECT_EQ(Pets.Trips, 1);
    Pets.Sent.Reject(ApiResponseException(ErrorTypeEnum::StartingFetchWhilePetRechargingException));
    EXPECT_EQ(Dialogs.LastMessage, "Cannot Fetch while your pet is resting!");
    EXPECT_FALSE(page->GetIsLoading());
    EXPECT_NE(Signal.CurrentState(), MappingState::Default);
}

TEST_F(PetFetchTest, ShowsThreeThingsAndGoesOnOnceTheyAreTaken) {
    Pets.Brought.Resources = {{ResourceItemTypeEnum::Gold, 50}, {ResourceItemTypeEnum::Wood, 20}};
    Pets.Brought.Items = {{InventoryItemTypeEnum::FireWood, 2}, {InventoryItemTypeEnum::HealSpell, 1}};
    const auto page = MakeOwned<PetFetchRewardViewModel>(Pets, Signal, Notices);
    page->Setup();
    EXPECT_EQ(page->GetRewards().size(), 3);
    EXPECT_EQ(ViewFaults(*page), "");
    page->OnCollectButtonPressed();
    std::exchange(Pets.Claimed, {}).Reject(Error("No answer"));
    EXPECT_EQ(Dialogs.LastMessage, "Could not collect fetch rewards. Try again later!");
    page->OnCollectButtonPressed();
    Pets.Claimed.Resolve(std::make_shared<PetStatus>());
    EXPECT_EQ(Signal.CurrentState(), MappingState::PetRecharge);
}

} // namespace
} // namespace Palvo

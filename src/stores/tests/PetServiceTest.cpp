#include "stores/base/PetServiceBridge.h"

#include "api/records/base/Pets.h"
#include "api/records/shop/Ads.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/shop/AdStandIn.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

constexpr PetTypeEnum Pet = PetTypeEnum::PetAlpha;

struct PetServiceTest : StoreFixture {
    struct : FakePlayerInventory {
        std::optional<InventoryItem> Owned;
        Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum) override {
            if (!Owned) return Promise<InventoryItem>::Rejected(Error("no pet"));
            return Promise<InventoryItem>::Resolved(*Owned);
        }
        bool IsSilent = false;
        Promise<> Setup() override {
            return IsSilent ? Promise<>::Rejected(HTTPErrorException(0, "No answer")) : Promise<>::Resolved();
        }
        using FakePlayerInventory::Setup;
    } Inventory;
    ArmyProviderBridge Army{Api, Logout, Timers};
    AdStandIn Ads{Api, Timers};
    PetStatusUpdatedSignal Updated;
    PetServiceBridge Pets{Api, Inventory, Army, Updated, Ads};
    std::vector<Promise<Ref<PetStatus>>> Heard;

    PetServiceTest() {
        const auto army = std::make_shared<Palvo::Army>();
        for (uint32_t level = 1; level <= 5; ++level)
            army->TroopStats[TroopTypeEnum(Pet)].Add(level, TroopUnit{.Hp = int32_t(100 * level)});
        Army.Setup(army);
        Inventory.Owned = InventoryItem{.ItemType = InventoryItemTypeEnum::PetAlpha, .CurrentLevel = 1};
        Inventory.Owned->ItemsFed.Add(ItemTypeEnum::FireWood, 3);
        Updated.Subscribe(nullptr,
                          [this](const Promise<Ref<PetStatus>>& status) { Heard.push_back(status); });
    }
};

TEST_F(PetServiceTest, MakesTheStatusOfItemAndFigures) {
    const Ref<PetStatus> own = Pets.GetPetStatus(Pet).Value();
    EXPECT_EQ(own->Hp, 100);
    EXPECT_EQ(own->ItemsFed.At(InventoryItemTypeEnum::FireWood), 3);
    EXPECT_EQ(Pets.GetPetStatus(Pet, 3).Value()->Hp, 300);
    EXPECT_EQ(Pets.GetMaxLevelPetStatus(Pet).Value()->CurrentLevel, 5u);
    EXPECT_TRUE(Pets.GetPetStatus(Pet, 6).IsRejected());
    Inventory.Owned.reset();
    EXPECT_EQ(Complaint(Pets.GetPetStatus(Pet)), "no pet");
}

TEST_F(PetServiceTest, QuickBitesMakeOneMeal) {
    std::string meals;
    Promise<> first;
    Api.Pets.Feed.Put = [&](PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>& food) {
        meals += std::to_string(food.At(ItemTypeEnum::Kibble)) + " ";
        return meals == "1 " ? first : Promise<>::Resolved();
    };
    std::vector<Promise<Ref<PetStatus>>> bites;
    for (int i = 0; i < 3; ++i) bites.push_back(Pets.Feed(Pet, {{ItemTypeEnum::Kibble, 1}}));
    EXPECT_EQ(meals, "1 ");
    first.Resolve();
    EXPECT_EQ(meals, "1 2 ");
    for (const auto& bite : bites) EXPECT_TRUE(bite.IsResolved());
}

TEST_F(PetServiceTest, GrowsOnceItHasEaten) {
    std::vector<Promise<>> meals;
    Api.Pets.Feed.Put = [&](PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>&) {
        return meals.emplace_back();
    };
    int upgrades = 0;
    Api.Pets.Upgrade.Put = [&](PetTypeEnum) {
        ++upgrades;
        Inventory.Owned->ItemsFed.Set(ItemTypeEnum::Kibble, 7); // by another device
        return Promise<>::Rejected(Error("refused"));
    };
    for (int i = 0; i < 2; ++i) Pets.Feed(Pet, {{ItemTypeEnum::Kibble, 1}});
    const auto grown = Pets.Upgrade(Pet);
    grown.Catch(nullptr, [](const std::exception&) {});
    for (size_t meal : {0, 1}) {
        EXPECT_EQ(upgrades, 0);
        meals.at(meal).Resolve();
    }
    EXPECT_EQ(upgrades, 1);
    EXPECT_EQ(Complaint(grown), "refused") << "What else has changed tells nothing";
}

TEST_F(PetServiceTest, AnnouncesWhatACommandHasChanged) {
    Api.Pets.Feed.Put = [&](PetTypeEnum, const OrderedMap<ItemTypeEnum, int32_t>&) {
        Inventory.Owned->ItemsFed.Set(ItemTypeEnum::FireWood, 4);
        return Promise<>::Resolved();
    };
    Api.Pets.Upgrade.Put = [](PetTypeEnum) { return Promise<>::Rejected(Error("refused")); };
    const Ref<PetStatus> fed = Pets.Feed(Pet, {}).Value();
    EXPECT_EQ(fed->ItemsFed.At(InventoryItemTypeEnum::FireWood), 4);
    ASSERT_EQ(Heard.size(), 1u);
    EXPECT_EQ(Heard[0].Value(), fed);
    EXPECT_EQ(Complaint(Pets.Upgrade(Pet)), "refused");
    Api.Pets.Upgrade.Put = [&](PetTypeEnum) {
        Inventory.Owned->CurrentLevel = 2;
        return Promise<>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Pets.Upgrade(Pet).Value()->CurrentLevel, 2u);
    Heard.resize(1);

    CreateAdInstanceProtoRequest request;
    Api.Ad.Post = [&](AdTypeEnum type, const CreateAdInstanceProtoRequest& asked) {
        EXPECT_EQ(type, AdTypeEnum::RechargePet);
        request = asked;
        return Answered(AdInstance());
    };
    EXPECT_EQ(Complaint(Pets.FreeRecharge(Pet)), "Ad not ready!");
    EXPECT_EQ(request.PetType, uint32_t(Pet));
    EXPECT_EQ(Heard.size(), 1u);
    Inventory.Owned->ActiveAt = Time.Utc + TimeSpan::FromSeconds(60);
    Api.Ad.Post = [&](AdTypeEnum, const CreateAdInstanceProtoRequest&) {
        Inventory.Owned->ActiveAt = Time.Utc;
        return Promise<Ref<AdInstance>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Pets.FreeRecharge(Pet).Value()->ActiveAt, Time.Utc);
    Inventory.Owned->ActiveAt = Time.Utc - TimeSpan::FromSeconds(60);
    CommandNews::Instance().DoneAfterAll.Raise(); // the server hears of the ad late
    EXPECT_EQ(Heard.back().Value()->ActiveAt, Inventory.Owned->ActiveAt);
}

// The server was silent when the pet was sent, and is asked again.
TEST_F(PetServiceTest, TellsOfAPetThatHasLeftAfterAll) {
    Inventory.IsSilent = true;
    Api.Pets.Fetch.Post = [&](PetTypeEnum) {
        EXPECT_TRUE(Pets.Commands.Has("StartFetch"));
        Inventory.Owned->IsFetchRewardPending = true;
        return Promise<>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Complaint(Pets.StartFetch(Pet)), "No answer");
    EXPECT_FALSE(Pets.Commands.HasAny());
    Inventory.IsSilent = false;
    EXPECT_EQ(Heard.size(), 0u);
    Pass(6);
    ASSERT_EQ(Heard.size(), 1u);
    EXPECT_TRUE(Heard[0].Value()->IsFetchRewardPending);
}

} // namespace
} // namespace Palvo

/*
 * Checks PlayerProfileBridge against faked pictures, inventory and notifications. The fixture sets
 * the profile up as Ada with picture 4 and 12 crowns and subscribes afterwards, so Heard holds
 * what a test changes, in order. A new name or picture is shown at once, and a refusal brings the
 * old one back, so listeners hear both.
 */
#include "stores/player/PlayerProfileBridge.h"

#include "api/records/inventory/Inventory.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/IProfilePicSpriteProvider.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct FakePictures : IProfilePicSpriteProvider {
    std::vector<int32_t> Ids = {4, 2, 7};
    Promise<std::vector<int32_t>> GetProfilePicIds() override {
        return Promise<std::vector<int32_t>>::Resolved(Ids);
    }
    Promise<Sprite> GetProfilePicSprite(int32_t id) override {
        if (!std::count(Ids.begin(), Ids.end(), id)) return Promise<Sprite>::Rejected(Error("no picture"));
        return Promise<Sprite>::Resolved(Sprite{std::to_string(id), ""});
    }
};

struct PlayerProfileTest : StoreFixture {
    struct : FakePlayerInventory {
        std::vector<Ref<InventoryItemStats>> Stats;
        Promise<Ref<AppliedInventoryItem>> Applied;
        Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() override {
            return Promise<std::vector<Ref<InventoryItemStats>>>::Resolved(Stats);
        }
        Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs&) override {
            // Hands out the promise that the test keeps, so the test decides when the item counts
            // as applied.
            return Applied;
        }
    } Inventory;
    FakePictures Pictures;
    FakeNotificationService Notifications;
    PlayerProfileBridge Profile{Api, Pictures, Inventory, Notifications, Timers, Logout};
    std::string Heard;

    PlayerProfileTest() {
        PlayerInfo info;
        info.Nickname = "Ada";
        info.Avatar = 4;
        info.TotalCrowns = 12;
        Profile.Setup(info);
        Profile.OnDisplayNameChanged.Subscribe(nullptr, [this](const std::string& n) { Heard += n + " "; });
        Profile.OnProfilePicChanged.Subscribe(
            nullptr, [this](const auto& picture) { Heard += std::to_string(picture.first) + " "; });
    }
};

TEST_F(PlayerProfileTest, TakesARefusedNameBack) {
    std::string sent;
    Promise<Ref<PlayerInfo>> answer;
    // The comma notes the name and then returns answer. Both are captured by reference, so
    // assigning a new promise to answer below serves the next request.
    Api.Profile.Nickname.Put = [&](const std::string& name) { return sent = name, answer; };
    const auto renamed = Profile.SetNickname("50%off");
    // The percent sign is left out of the request, while the name shown keeps it.
    EXPECT_EQ(sent, "50off");
    EXPECT_EQ(Profile.GetDisplayName().Value(), "50%off");
    answer.Reject(Error("taken"));
    EXPECT_EQ(Complaint(renamed), "taken");
    EXPECT_EQ(Heard, "50%off Ada ");
    EXPECT_TRUE(Profile.SetNickname("%").IsRejected());

    PlayerInfo updated;
    updated.ChangeUsernameCost = {{ResourceItemTypeEnum::Rune, 500}};
    // The first promise is settled and can't be used again. The cost in this answer replaces the
    // one the profile had.
    answer = Answered(updated);
    Profile.SetNickname("Bea");
    EXPECT_EQ(Profile.GetNicknameChangeCost().Value(), updated.ChangeUsernameCost);
}

TEST_F(PlayerProfileTest, WearsThePictureOfAnOwnedItem) {
    EXPECT_EQ(Complaint(Profile.SetProfilePic(7)),
              "PlayerProfileBridge.SetProfilePic InventoryItemStat is null!");
    // No item has skin 7 yet, so picture 7 is shown and then gives way to 4.
    EXPECT_EQ(Heard, "7 4 ");
    Inventory.Stats = {std::make_shared<InventoryItemStats>()};
    Inventory.Stats[0]->SkinType = 7;
    const auto worn = Profile.SetProfilePic(7);
    Inventory.Applied.Resolve(nullptr);
    EXPECT_TRUE(worn.IsResolved());
    EXPECT_EQ(Profile.GetProfilePic().Value().second.Name, "7");

    Pictures.Ids = {4, 2};
    // The worn 7 is no longer on offer; of 4 and 2 the profile falls back to 2, not to the first
    // listed.
    EXPECT_EQ(Profile.GetProfilePic().Value().first, 2);
    Pictures.Ids.clear();
    EXPECT_TRUE(Complaint(Profile.GetProfilePic()).starts_with("No profile ids!: "));
}

TEST_F(PlayerProfileTest, LetsAPlayerRenameForFreeWhoseNameWasRefused) {
    const auto rejected = std::make_shared<UsernameRejectedNotification>();
    rejected->IsOfflineNotification = true;
    Notifications.Send(rejected);
    // With IsOfflineNotification set, the refusal leaves the cost untouched; without it, the cost
    // becomes a single Rune entry with no amount given.
    EXPECT_TRUE(Profile.GetNicknameChangeCost().Value().empty());
    rejected->IsOfflineNotification = false;
    Notifications.Send(rejected);
    EXPECT_EQ(Profile.GetNicknameChangeCost().Value(), (std::vector<Resource>{{ResourceItemTypeEnum::Rune}}));
}

TEST_F(PlayerProfileTest, TellsOnlyOfNewCrowns) {
    Profile.OnTotalCrownsChanged.Subscribe(nullptr, [this](int32_t n) { Heard += std::to_string(n) + " "; });
    Api.Crowns.Get = [] { return Promise<int32_t>::Resolved(15); };
    // Equal to the 12 of the setup, so nobody is told; the 15 fetched next is heard once.
    Profile.SetTotalCrowns(12);
    Profile.UpdateTotalCrowns();
    EXPECT_EQ(Heard, "15 ");
}

} // namespace
} // namespace Palvo

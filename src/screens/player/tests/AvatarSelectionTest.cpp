/*
 * Tests the avatar selection screen against fakes for the profile, pictures, inventory and
 * settings. The fixture offers ten portraits and counts in Left how often the screen asks to be
 * left. A test adjusts the fakes, opens the screen, picks rows through Choose and compares the
 * list as the short text that Shown builds. Most fakes answer at once, while the change of avatar
 * stays pending until a test settles it, which exposes what happens before and after the answer.
 */
#include "screens/player/AvatarSelectionViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/IProfilePicSpriteProvider.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/Navigator.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

using Item = InventoryItemTypeEnum;

struct AvatarSelectionTest : StoreFixture {
    // By default the player wears portrait 2. Present can be replaced by an unsettled promise to
    // delay that answer.
    struct Profile : FakePlayerProfile {
        int Wanted = 0;
        Promise<> Changed;
        Promise<std::pair<int32_t, Sprite>> Present =
            Promise<std::pair<int32_t, Sprite>>::Resolved(std::pair(2, Sprite()));
        Promise<std::pair<int32_t, Sprite>> GetProfilePic() override { return Present; }
        // Notes the wanted id, then hands out Changed. Since Changed is still open, a test can
        // check what the screen does before the server has agreed.
        Promise<> SetProfilePic(int32_t id) override { return Wanted = id, Changed; }
    } Player;
    struct Pictures : IProfilePicSpriteProvider {
        std::vector<int32_t> Ids;
        Promise<std::vector<int32_t>> GetProfilePicIds() override {
            return Promise<std::vector<int32_t>>::Resolved(Ids);
        }
        // Nothing settles this promise, so the list has to be complete without any sprites.
        Promise<Sprite> GetProfilePicSprite(int32_t) override { return {}; }
    } Portraits;
    // Items is what the player holds, Stats what exists to be had. Both are read at each call, so
    // a test may alter them between two openings.
    struct Wardrobe : FakePlayerInventory {
        std::vector<InventoryItem> Items;
        std::vector<Ref<InventoryItemStats>> Stats;
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(Items);
        }
        Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() override {
            return Promise<std::vector<Ref<InventoryItemStats>>>::Resolved(Stats);
        }
    } Inventory;
    struct Visits : FakeSettings {
        DateTime Last;
        DateTime AvatarScreenLastVisitedAt() override { return Last; }
        void SetAvatarScreenLastVisitedAt(DateTime date) override { Last = date; }
    } Settings;
    FakeTutorial Tutorial;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    GameStateSignal Modules;
    Palvo::Navigator Navigator{Modules};
    // Declared after the fakes it refers to, so it is built after them and destroyed before them.
    Owned<AvatarSelectionViewModel> Screen =
        MakeOwned<AvatarSelectionViewModel>(AvatarSelectionViewModel::Needs{
            Player, Portraits, Inventory, Dialogs, Settings, Tutorial, Texts, Navigator});
    int Left = 0;

    AvatarSelectionTest() {
        Screen->ContinueEvent.Subscribe(nullptr, [this] { ++Left; });
        // Portraits 1 to 3 are free, and each of 4 to 10 costs as many tokens as its id.
        for (int id = 1; id <= 10; ++id) Offer(id, id <= 3 ? 0 : uint32_t(id));
        // Four tokens pay for portrait 4 but leave 5 one short. Portrait 6 is owned already,
        // whatever its price.
        Inventory.Items = {{Item::AvatarToken, 4}, {Item::AvatarSkin6, 1}};
    }
    void Offer(int id, uint32_t price) {
        const auto stats = std::make_shared<InventoryItemStats>();
        // Relies on the skins being consecutive in the enum: id 6 gives AvatarSkin1 + 5, which has
        // to be AvatarSkin6 to match the owned item.
        stats->ItemType = Item(int(Item::AvatarSkin1) + id - 1);
        stats->SkinType = id;
        stats->InventoryCategory = InventoryCategoryTypeEnum::AvatarSkins;
        stats->ReleasedAt = In(-100);
        // A free portrait has no cost entry at all, rather than one of zero.
        if (price) stats->InventoryItemCost = {{Item::AvatarToken, price}};
        Inventory.Stats.push_back(stats);
        Portraits.Ids.push_back(id);
    }
    // Writes each row as its id and one mark. The first state that applies wins, so a locked
    // portrait reads "L" even if it has a price as well, and one with none of these states is a
    // bare number.
    std::string Shown() {
        std::string text;
        for (const auto& entry : Screen->PortraitList())
            text += std::to_string(entry->GetPortraitID()) +
                    (entry->GetIsLocked()           ? "L"
                     : entry->GetIsFree()           ? "f"
                     : entry->GetShowPriceOverLay() ? "$"
                     : entry->GetIsOwned()          ? "o"
                                                    : "") +
                    " ";
        return text;
    }
    // Takes a row of the list, not a portrait id. Selection is allowed again first, because an
    // earlier choice blocks it while the platforms move.
    void Choose(int index) {
        Screen->CanSelect = true;
        Screen->PortraitList()[size_t(index)].OnPortraitPressed();
    }
};

TEST_F(AvatarSelectionTest, ListsTheCheapestFirstAndOffersOnlyWhatCanBeHad) {
    // Index 9 is portrait 10, which is now past its time.
    Inventory.Stats[9]->ExpiresAt = In(-1);
    // Index 6 is portrait 7. It keeps its stats, but without a picture it must not be listed.
    Portraits.Ids.erase(Portraits.Ids.begin() + 6); // without a picture
    // Puts the last visit before the release at In(-100), which makes the portraits new.
    Settings.Last = In(-200);
    Screen->Open();
    // Free ones lead, then the owned 6, then the rest by price. Portrait 4 shows its price
    // although the player could pay it.
    EXPECT_EQ(Shown(), "1f 2f 3f 6o 4$ 5$ 8$ 9$ ");
    EXPECT_TRUE(Screen->PortraitList()[0].GetIsNew());
    // Row 1 holds portrait 2, the one being worn.
    EXPECT_EQ(Screen->GetIndex(), 1);
    EXPECT_EQ(ViewFaults(*Screen), "");
    // Kept by address, to prove that a second opening updates the rows in place instead of
    // replacing them.
    const PortraitEntryViewModel& first = Screen->PortraitList()[0];
    Screen->Open();
    EXPECT_EQ(&Screen->PortraitList()[0], &first) << "It blinks";
    // The first opening moved the last visit past the release date.
    EXPECT_FALSE(first.GetIsNew());

    Inventory.Stats.clear();
    Screen->Open();
    EXPECT_EQ(Shown(), "2 "); // the one that the player wears
    Screen->Continue();
    EXPECT_EQ(Left, 1);
}

TEST_F(AvatarSelectionTest, APlayerPaysOnceTheyHaveEnoughTokens) {
    Screen->Open();
    // Row 5 is portrait 5, because the owned 6 sits before the priced ones at row 3.
    Choose(5);
    EXPECT_EQ(Screen->GetButtonText(), "5 UNLOCK");
    Screen->Continue();
    EXPECT_EQ(Dialogs.LastMessage,
              "You need 1 more Avatar Tokens to unlock this avatar. Find more by walking around!");
    EXPECT_EQ(Left, 0);
    Choose(4);
    Screen->OnRightArrowPressed(); // while the platforms move
    EXPECT_EQ(Screen->GetIndex(), 4);
    Screen->Continue();
    EXPECT_EQ(Player.Wanted, 4);
    // The screen is left while the change is still pending.
    EXPECT_EQ(Left, 1);
    // The refusal arrives after leaving, and the player must hear of it all the same.
    Player.Changed.Reject(Error("Refused"));
    EXPECT_EQ(Dialogs.LastMessage, "There was a problem changing your avatar!");
    // Cleared so that the next check proves a second request and does not just see the first.
    Player.Wanted = 0;
    Screen->Continue();
    EXPECT_EQ(Player.Wanted, 4); // which may work now
}

TEST_F(AvatarSelectionTest, KeepsAChoiceThatWasMadeBeforeTheAnswers) {
    Screen->Open();
    // Reopens with the worn portrait unknown, while the rows from the first opening are there to
    // choose from.
    Player.Present = {};
    Screen->Open();
    Choose(2);
    // The late answer points to row 1 and must not override the player's row 2.
    Player.Present.Resolve(std::pair(2, Sprite()));
    EXPECT_EQ(Screen->GetIndex(), 2);
}

TEST_F(AvatarSelectionTest, NewcomersChooseAmongTheFreeOnes) {
    Tutorial.IsRunning = true;
    Screen->Open();
    // During the tutorial whatever must be bought is locked, even portrait 4, which four tokens
    // would cover. The owned 6 stays open to choose.
    EXPECT_EQ(Shown(), "1 2 3 6 4L 5L 7L 8L 9L 10L ");
    EXPECT_TRUE(Screen->GetIsGuided());
    Choose(4);
    Screen->Continue();
    EXPECT_EQ(Dialogs.LastTitle, "Locked");
    Choose(0);
    Screen->Continue();
    EXPECT_EQ(Player.Wanted, 1);
    EXPECT_EQ(Left, 1);
}

TEST_F(AvatarSelectionTest, TheChosenOneStaysInSight) {
    Screen->Open();
    struct {
        int Index;
        double Position;
    } const steps[] = {{1, 0}, {4, 3. / 7}, {3, 2. / 7}, {7, 1}, {4, 3. / 7}, {5, 3. / 7}, {0, 0}};
    for (const auto& [index, position] : steps) {
        Choose(index);
        EXPECT_DOUBLE_EQ(Screen->GetScrollPosition(), position) << index;
    }
}

} // namespace
} // namespace Palvo

/*
 * Drives the outpost screen and its popups against fake stores, with time and answers under the
 * tests' control. A test puts outposts into Service.Own for the player's slots or answers through
 * Service.Foreign for somebody else's, opens the screen and presses its buttons. What was sent is
 * read from Service.Asked, and what the player was told from Dialogs.LastMessage. Promises such as
 * Donated or Shared are settled by hand, so that events can be placed before, between or after the
 * answers. A promise that has been settled must be replaced before it can stand for a new request.
 */
#include "modules/map/outposts/OutpostViewModel.h"
#include "modules/map/outposts/ShareOutpostPopupViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/social/Friends.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/IChannelEventService.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/map/tiles/tests/FakeTileEntities.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/map/MapSignals.h"
#include "stores/shop/LootCrateItemProvider.h"
#include "stores/tests/FakeAds.h"
#include "stores/tests/FakeFriends.h"
#include "stores/tests/FakeOutposts.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

// Subscribing does nothing here; the tests raise OnOutpostUpdated on the service themselves.
struct FakeChannels : IChannelEventService {
    void SubscribeTileChannel(const std::string&) override {}
    void StopTileChannel() override {}
    void SubscribeOutpostChannel(const std::string&) override {}
    void StopOutpostChannel() override {}
    void SubscribeEmpireChannel(const std::string&) override {}
    void StopEmpireChannel() override {}
    void SubscribeEmpireChatChannel(const std::string&) override {}
    void StopEmpireChatChannel() override {}
};

// A player with three tokens.
struct Tokens : FakePlayerInventory {
    Tokens() { Resources[ResourceItemTypeEnum::Token] = {ResourceItemTypeEnum::Token, 3}; }
    // Looks at the first cost alone and compares it with the tokens, whatever its resource type
    // is.
    Promise<bool> CanAfford(const std::vector<Resource>& cost) override {
        return Promise<bool>::Resolved(Resources.at(ResourceItemTypeEnum::Token).ResourceValue >=
                                       cost.at(0).ResourceValue);
    }
    // Two of the callers have a count above zero, which matches the two cards that the tier test
    // expects. The avatar token is there as an item that is no caller.
    Promise<std::vector<InventoryItem>> GetInventoryItems() override {
        return Promise<std::vector<InventoryItem>>::Resolved(
            std::vector<InventoryItem>{{InventoryItemTypeEnum::OutpostCommonCaller, 2},
                                       {InventoryItemTypeEnum::OutpostEpicCaller, 0},
                                       {InventoryItemTypeEnum::OutpostRareCaller, 1},
                                       {InventoryItemTypeEnum::AvatarToken, 9}});
    }
};

// The order of the members matters: they are built from top to bottom and destroyed in reverse.
// The view models keep references to the fakes, and Screen takes the three popups, so each has to
// stand below what it uses.
struct OutpostsTest : StoreFixture {
    FakeOutposts Service;
    Tokens Inventory;
    FakeAds Ads;
    FakeChannels Channels;
    FakeTileEntities OnMap;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeFriends Friends;
    LootCrateItemProvider Crates{Timers};
    UpdateOutpostCommandSignal Updates;
    FakeScreenHost Map;
    Container Services;
    ErrorNotices Notices{Texts, Dialogs};
    Owned<OutpostDonationPopupViewModel> Donation =
        MakeOwned<OutpostDonationPopupViewModel>(Service, Inventory, Notices);
    Owned<OutpostNoTokensPopupViewModel> NoTokens = MakeOwned<OutpostNoTokensPopupViewModel>(
        OutpostNoTokensPopupViewModel::Needs{Ads, Ads, Inventory, Service, Notices});
    // The comma expression binds the travel services before Travel is resolved from the same
    // container, all within one initializer.
    Owned<OutpostTypeSelectViewModel> TypeSelect =
        MakeOwned<OutpostTypeSelectViewModel>(OutpostTypeSelectViewModel::Needs{
            Inventory, Service, Ads, Ads, Notices, (BindTravel(Services), Services.Resolve<Travel>())});
    Owned<OutpostViewModel> Screen = MakeOwned<OutpostViewModel>(
        OutpostViewModel::Needs{Service, Crates, Channels, OnMap, Texts, Dialogs, Notices, Map.Navigator,
                                Updates, *Donation, *NoTokens, *TypeSelect});

    // The time left counts from the fixture's current time. The tier level is Rare in all of them,
    // so a level of 0 on the screen means that no outpost is shown.
    Ref<MapEntity> Outpost(const std::string& id, double secondsLeft, std::vector<uint32_t> tiers,
                           uint32_t tokens = 0) {
        const auto outpost = std::make_shared<MapEntity>();
        outpost->EntityId = id;
        outpost->BuildingExpiresAt = In(secondsLeft);
        outpost->OutpostTierLevel = OutpostTierLevelEnum::Rare;
        outpost->TokenCount = tokens;
        // Tiers count from 1, and a zero leaves a gap: {5, 0, 20} sets tiers 1 and 3 and has no
        // tier 2.
        for (uint32_t i = 0; i < tiers.size(); ++i)
            if (tiers[i]) outpost->TieredLoot.Set(i + 1, TierCrateStats{nullptr, tiers[i]});
        return outpost;
    }
    // Hands over nothing but the id, so the screen has to find out by itself whether it is one of
    // the player's slots. A test that wants the player's own outposts calls OnOpened directly.
    void Open(const std::string& id) {
        MapEntitySummary summary;
        summary.EntityId = id;
        Service.OutpostToShow = std::make_shared<MapEntitySummary>(summary);
        Screen->OnOpened();
    }
    // The kind of failure that carries an error type from the server, unlike a plain Error.
    Promise<> Refusal(ErrorTypeEnum type) { return Promise<>::Rejected(ApiResponseException(type)); }
};

// Each of the four places takes a quarter of the bar, and fewer tiers are moved to its end. With
// {5, 10, 20, 40}, 15 tokens are halfway from the second to the third: 2.5 / 4 = 0.625. With {10,
// 25}, the 10 stands in third place, so 5 tokens give 0.625 as well. No tokens give 0 although two
// places are unused, and 90 tokens stop at 1.
TEST_F(OutpostsTest, TheLastTierEndsTheBar) {
    // The last two cases have gaps. Tiers count up to the first one that is absent: {5, 0, 20}
    // shows just the 5, in the last place, and {0, 10, 20} shows none.
    struct {
        std::vector<uint32_t> Tiers;
        std::vector<int> Shown;
        uint32_t Tokens;
        double Fill;
    } const cases[] = {{{5, 10, 20, 40}, {5, 10, 20, 40}, 15, 0.625},
                       {{10, 25}, {0, 0, 10, 25}, 5, 0.625},
                       {{10, 25}, {0, 0, 10, 25}, 0, 0},
                       {{10, 25}, {0, 0, 10, 25}, 90, 1},
                       {{5, 0, 20}, {0, 0, 0, 5}, 0, 0},
                       {{0, 10, 20}, {0, 0, 0, 0}, 0, 0}};
    for (const auto& [tiers, shown, tokens, fill] : cases) {
        Service.Own.Set(1, Outpost("a", 60, tiers, tokens));
        Screen->OnOpened();
        EXPECT_EQ(
            (std::vector<int>{Screen->GetTierOneTokenRequirement(), Screen->GetTierTwoTokenRequirement(),
                              Screen->GetTierThreeTokenRequirement(), Screen->GetTierFourTokenRequirement()}),
            shown);
        EXPECT_DOUBLE_EQ(Screen->GetFill(), fill);
    }
    EXPECT_EQ(ViewFaults(*Screen), "");
}

TEST_F(OutpostsTest, AnOutpostOfSomebodyElseIsNoneOfThePlayersSlots) {
    Service.Own.Set(1, Outpost("own", 60, {10}));
    Open("foreign");
    // No slot is selected even before the outpost has arrived.
    EXPECT_EQ(Screen->GetSelectedSlot(), 0);
    // An update of the player's own slot must not appear on the screen that waits for a foreign
    // outpost: 2 tokens are expected, not 7.
    Service.OnOutpostUpdated.Raise(1, Outpost("own", 60, {10}, 7));
    Service.Foreign.Resolve(Outpost("foreign", 60, {10}, 2));
    EXPECT_EQ(Screen->GetCurrentTokenCount(), 2);
    EXPECT_FALSE(Screen->GetIsPlayers());

    // Another one is chosen while the first is still on its way.
    Service.Foreign = {};
    Open("slow");
    Open("own");
    // This answer comes after "own" was chosen and must be dropped, or the screen would show 5
    // tokens. The count is 0 because the 7 above came with an event and did not change
    // Service.Own.
    Service.Foreign.Resolve(Outpost("slow", 60, {10}, 5));
    EXPECT_EQ(Screen->GetSelectedSlot(), 1);
    EXPECT_EQ(Screen->GetCurrentTokenCount(), 0);

    // A collected one leaves an empty slot.
    Service.OnOutpostUpdated.Raise(1, nullptr);
    EXPECT_EQ(Screen->GetSelectedOutpostTierLevel(), 0);
    EXPECT_EQ(Screen->Slots()[0].GetOutpostTierLevel(), 0);
}

// The outpost has 8 of 10 tokens and the player has 3, so the third press is turned down: 2 are
// chosen and 1 is left.
TEST_F(OutpostsTest, GivesAsManyTokensAsThePlayerHasAndTheOutpostTakes) {
    Service.Own.Set(2, Outpost("a", 60, {10}, 8));
    Screen->OnOpened();
    EXPECT_EQ(Screen->GetSelectedSlot(), 2);
    Service.IsReloading = true; // which keeps nobody waiting
    Screen->OnDonateButtonPressed();
    ASSERT_TRUE(Donation->GetIsActive());
    Donation->OnConfirmButtonPressed(); // nothing is chosen
    for (int i = 0; i < 3; ++i) Donation->OnAdditionButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Outpost already at max level");
    EXPECT_EQ(Donation->GetSelectedTokenCount(), 2);
    EXPECT_EQ(Donation->GetOwnedTokenCount(), 1);
    EXPECT_EQ(ViewFaults(*Donation), "");
    Donation->OnConfirmButtonPressed();
    // The first request is still open, so this press sends nothing; Asked holds a single "a:2 ".
    Donation->OnConfirmButtonPressed();
    EXPECT_EQ(Service.Asked, "a:2 ");
    // A refusal closes the popup and gives the two chosen tokens back, which makes three again.
    Service.Donated.Reject(ApiResponseException(ErrorTypeEnum::InsufficientTokensForDonationException));
    EXPECT_EQ(Dialogs.LastMessage, "You do not have enough tokens to donate!");
    EXPECT_FALSE(Donation->GetIsActive());
    EXPECT_EQ(Donation->GetOwnedTokenCount(), 3);

    // The inventory hears of it before the popup does.
    Screen->OnDonateButtonPressed();
    for (int i = 0; i < 2; ++i) Donation->OnAdditionButtonPressed();
    Service.Donated = {};
    Donation->OnConfirmButtonPressed();
    // The inventory already reports 1 token, that is 3 - 2. The answer that follows must not take
    // the 2 away a second time.
    Resource& tokens = Inventory.Resources[ResourceItemTypeEnum::Token];
    tokens.ResourceValue = 1;
    Inventory.OnResourceItemsChanged.Raise({tokens});
    Service.Donated.Resolve(std::make_shared<OutpostTokenDonationTransaction>(nullptr, 2));
    EXPECT_EQ(Donation->GetOwnedTokenCount(), 1);

    // Nobody has to wait for the answer, which closes nothing that was opened since.
    Screen->OnDonateButtonPressed();
    Donation->OnAdditionButtonPressed();
    Service.Donated = {};
    Donation->OnConfirmButtonPressed();
    Donation->OnCloseButtonPressed();
    EXPECT_FALSE(Donation->GetIsActive());
    // Opened again while the earlier donation is unanswered. That answer may close just the popup
    // it was sent from.
    Screen->OnDonateButtonPressed();
    Service.Donated.Resolve(std::make_shared<OutpostTokenDonationTransaction>(nullptr, 2));
    EXPECT_TRUE(Donation->GetIsActive());

    // Without tokens, the donate button leads to the other popup.
    tokens.ResourceValue = 0;
    Inventory.OnResourceItemsChanged.Raise({tokens});
    Screen->OnDonateButtonPressed();
    EXPECT_TRUE(NoTokens->GetIsActive());
    EXPECT_EQ(ViewFaults(*NoTokens), "");
}

// The player chooses 3 for an outpost with 7 of 10. When others bring it to 8, one goes back and 2
// stay chosen; at 10, all three go back.
TEST_F(OutpostsTest, GivesNothingToAnOutpostThatOthersHaveFilledOrWhoseTimeIsOver) {
    Service.Own.Set(1, Outpost("a", 60, {10}, 7));
    Screen->OnOpened();
    Screen->OnDonateButtonPressed();
    for (int i = 0; i < 3; ++i) Donation->OnAdditionButtonPressed();
    for (const auto& [given, chosen] : {std::pair(8u, 2), {10u, 0}}) {
        Service.OnOutpostUpdated.Raise(1, Outpost("a", 60, {10}, given));
        EXPECT_EQ(Donation->GetSelectedTokenCount(), chosen);
        // The popup counts the chosen tokens in: 8 + 2 and 10 + 0 both show 10.
        EXPECT_EQ(Donation->GetCurrentTokenCount(), 10);
        EXPECT_EQ(Donation->GetOwnedTokenCount(), 3 - chosen);
    }
    Service.OnOutpostUpdated.Raise(1, Outpost("a", 60, {10}, 8));
    Donation->OnAdditionButtonPressed();
    // The outpost had 60 seconds. Its end is noticed at the confirm press, which closes the popup
    // without sending, and after that the popup does not open at all.
    Time.Advance(61);
    Donation->OnConfirmButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "This outpost is expired.");
    EXPECT_FALSE(Donation->GetIsActive());
    Screen->OnDonateButtonPressed();
    EXPECT_FALSE(Donation->GetIsActive());
    EXPECT_EQ(Service.Asked, "");
}

// Both failures leave no outpost on the screen, but only a refusal by the server turns IsPlayers
// off. A lost connection says nothing about the outpost itself.
TEST_F(OutpostsTest, OnlyTheServerCanSayThatAnOutpostIsGone) {
    for (const auto& [answer, isGone] :
         {std::pair(Promise<Ref<MapEntity>>::Rejected(Error("No connection")), false),
          {Promise<Ref<MapEntity>>::Rejected(ApiResponseException(ErrorTypeEnum::InvalidRequestException)),
           true}}) {
        Service.Foreign = answer;
        Open("foreign");
        EXPECT_EQ(Screen->GetSelectedOutpostTierLevel(), 0);
        EXPECT_EQ(Screen->GetIsPlayers(), !isGone);
    }
    Donation->OnInfoButtonPressed();
    EXPECT_NE(Dialogs.LastMessage.find("Tokens can be donated"), std::string::npos);
}

// The player's four slots are taken, so a fifth outpost is refused with a message before the
// donation popup opens.
TEST_F(OutpostsTest, FourAtATime) {
    for (uint32_t slot = 1; slot <= 4; ++slot)
        Service.Own.Set(slot, Outpost("own" + std::to_string(slot), 60, {10}));
    Service.Foreign.Resolve(Outpost("fifth", 60, {10}));
    Open("fifth");
    Screen->OnDonateButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Can only donate to 4 active Outposts!");
    EXPECT_FALSE(Donation->GetIsActive());
}

// The collect button does nothing while time is left. Afterwards it sends the slot's number, not
// the outpost's id.
TEST_F(OutpostsTest, CollectsTheLootOnceItsTimeIsOver) {
    Service.Own.Set(3, Outpost("a", 60, {10}));
    Screen->OnOpened();
    Screen->OnCollectButtonPressed();
    EXPECT_EQ(Service.Asked, "");
    Time.Advance(61);
    EXPECT_TRUE(Screen->GetCanCollect());
    Screen->OnCollectButtonPressed();
    EXPECT_EQ(Service.Asked, "collect 3");
    // The screen changes while the answer is still open, so a failure has to reach the player
    // through the crate.
    EXPECT_EQ(Map.CurrentScreen(), "OutpostLootCrateCollection");
    Service.Collected.Reject(Error("Refused"));
    const auto crate = Crates.GetLootCrateItem();
    Pass(0.1f);
    // The crate's promise fails with the reason that the service gave.
    EXPECT_EQ(Complaint(crate), "Refused");
}

// Slots() counts from 0 and slot numbers from 1, so index 3 claims slot 4.
TEST_F(OutpostsTest, ACardChoosesTheTierAndTheLandComesNext) {
    Screen->Slots()[3].OnClaimNewOutpostButtonPressed();
    ASSERT_EQ(TypeSelect->Cards().Count(), 2);
    EXPECT_EQ(ViewFaults(*TypeSelect), "");
    std::optional<MapEntryIntentEnum> wish;
    Services.Resolve<MapEntryIntentSignal>().Subscribe(nullptr,
                                                       [&](MapEntryIntentEnum screen) { wish = screen; });
    // The choice is left in the service for the land claim, and the signal says where to go next.
    TypeSelect->Cards()[0].OnButtonPressed();
    EXPECT_EQ(Service.SelectedOutpostTierLevel, OutpostTierLevelEnum::Rare);
    EXPECT_EQ(Service.SelectedSlotId, 4u);
    EXPECT_EQ(wish, MapEntryIntentEnum::GoToLandClaim);
}

// An outpost in none of the player's slots cannot be shared: the message comes at once and the
// share screen stays closed. The same press works for "own", which is in slot 1.
TEST_F(OutpostsTest, FriendsAreAskedForHelpAndRefusalsHaveTheirReasons) {
    for (const char* id : {"1", "2", "3"}) {
        Friends.All.push_back(std::make_shared<FriendItem>());
        Friends.All.back()->ItemId = id;
    }
    Service.Foreign.Resolve(Outpost("foreign", 60, {10}));
    Open("foreign");
    Screen->OnAskFriendsButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "You must donate to an Outpost before sharing!");
    Service.Own.Set(1, Outpost("own", 60, {10}));
    Open("own");
    Screen->OnAskFriendsButtonPressed();
    ASSERT_EQ(Map.CurrentScreen(), "ShareOutpost");

    // Reads the outpost from Screen when it opens, so Screen must already show "own".
    const auto share = MakeOwned<ShareOutpostPopupViewModel>(
        ShareOutpostPopupViewModel::Needs{Friends, Service, *Screen, Notices, Map.Navigator});
    share->OnOpened();
    EXPECT_EQ(ViewFaults(*share), "");
    struct {
        ErrorTypeEnum Reason;
        const char* Text;
    } const cases[] = {{ErrorTypeEnum::SharedOutpostAlreadySentToFriendException,
                        "Outpost previously shared with this player!"},
                       {ErrorTypeEnum::SharingExpiredOutpostException, "This outpost is expired."},
                       {ErrorTypeEnum::FriendNotFoundException, "Failed to share outpost! Try again."}};
    // Friend "2". The row is pressed again for each case, which works only because a failure
    // clears its sent mark. The third reason is not among the listed complaints and gets the
    // general text.
    auto& row = share->FriendsList()[1];
    for (const auto& [reason, text] : cases) {
        Service.Shared = Refusal(reason);
        row.OnInviteToOutpostPressed();
        EXPECT_EQ(Dialogs.LastMessage, text);
        EXPECT_FALSE(row.GetHasSent());
    }
    Service.Shared = Promise<>::Resolved();
    row.OnInviteToOutpostPressed();
    // Friend "1" leaves. The row of friend "2" moves up to index 0 and must still be marked as
    // sent.
    Friends.All.erase(Friends.All.begin());
    Friends.OnFriendsChanged.Raise(Friends.All);
    EXPECT_EQ(share->FriendsList().Count(), 2u);
    EXPECT_TRUE(share->FriendsList()[0].GetHasSent());

    Screen->OnOpened(); // and back to the same outpost
    EXPECT_EQ(Screen->GetSelectedSlot(), 1);
}

} // namespace
} // namespace Palvo

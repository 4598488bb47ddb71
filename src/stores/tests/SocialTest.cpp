/*
 * Plays the server for the friends list and a seasonal leaderboard, and checks what the player
 * sees while requests are open and after they end. The friends tests write each announced list and
 * each changed item into one string, so a single comparison covers the content and the order of
 * events. Accepting a request shows the friend first and settles the details with the answer.
 */
#include "stores/social/FriendsProvider.h"
#include "stores/social/LeaderboardProviders.h"

#include "api/records/inbox/Inbox.h"
#include "api/records/social/Friends.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/ISharingService.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/social/IFriendRequestAcceptedNotificationHandler.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct FriendsTest : StoreFixture {
    // Keeps the last message in one string, with the subject in front, instead of sharing it.
    struct : ISharingService {
        std::string Shared;
        void ShareMessage(const std::string& message, const std::string&,
                          const std::string& subject) override {
            Shared = subject + ": " + message;
        }
    } Sharing;
    FakeTextProvider Texts;
    IFriendRequestAcceptedNotificationHandler Accepted;
    FriendsProvider Friends{Api, Sharing, Texts, Accepted, Timers, Logout};
    std::string Heard; // the list after each change

    FriendsTest() {
        // The id "2" is there twice so that a removal can be seen to take both. Setup comes before
        // the subscriptions, which keeps this first list out of Heard.
        Friends.Setup({Friend("1", "Bea"), Friend("2", "Cleo"), Friend("2", "Cleo")});
        Friends.OnFriendsChanged.Subscribe(nullptr, [this](const IFriendsProvider::Friends& friends) {
            for (const Ref<FriendItem>& item : friends) Heard += item->ItemId + " ";
            Heard += "| ";
        });
        Friends.OnFriendItemChanged.Subscribe(
            nullptr, [this](const Ref<FriendItem>& item) { Heard += "changed " + item->ItemId + " "; });
    }
    static Ref<FriendItem> Friend(const std::string& id, const std::string& name) {
        return std::make_shared<FriendItem>(FriendItem{.ItemId = id, .UserName = name});
    }
    // A friend request whose sender is known by name and place only; until the server answers, the
    // id of the mail has to serve as the friend's id.
    static Ref<InboxItem> Request() {
        const auto item = std::make_shared<InboxItem>();
        item->InboxItemType = NotificationTypeEnum::FriendRequestRecieved;
        item->ItemId = "mail";
        item->FriendRequestData = std::make_shared<FriendRequestInboxItem>();
        item->FriendRequestData->PlayerUserName = "Dora";
        item->FriendRequestData->BaseTileLocation = "12,-7";
        return item;
    }
};

TEST_F(FriendsTest, ShowsAnAcceptedFriendAtOnceAndTakesARefusedOneBack) {
    Promise<Ref<FriendItem>> answer;
    Api.Inbox.FriendRequest.Put = [&](const std::string&, bool) { return answer; };
    Friends.HandleFriendRequest(Request(), true);
    // The friend can be found before the answer, with the text "12,-7" already turned into
    // coordinates.
    EXPECT_EQ(Friends.SearchFriends("Dora").Value()->BaseTileLocation, (Vector2{12, -7}));
    answer.Resolve(Friend("4", "Dora"));
    // The answer changes the id of the listed friend from "mail" to "4". The list keeps its
    // members, so only the item is announced.
    EXPECT_EQ(Heard, "1 2 2 mail | changed 4 ");

    Heard.clear();
    answer = {};
    const auto refused = Friends.HandleFriendRequest(Request(), true);
    answer.Reject(Error("full"));
    EXPECT_EQ(Complaint(refused), "full");
    // The refusal removes the new entry alone: friend 4 from the first request stays.
    EXPECT_EQ(Heard, "1 2 2 4 mail | 1 2 2 4 | ");

    const auto other = std::make_shared<InboxItem>();
    EXPECT_EQ(Complaint(Friends.HandleFriendRequest(other, true)),
              "FriendsProvider.HandleFriendRequest: InboxItem is not of type FriendRequestRecieved!");
}

TEST_F(FriendsTest, LooksForAFriendWhomTheAnswerLacks) {
    // The answer is a friend without an id. The provider then fetches the whole list and finds
    // Dora's entry in it, which gives the id "4".
    Api.Inbox.FriendRequest.Put = [](const std::string&, bool) { return Answered(FriendItem()); };
    Api.Friends.Get = [] {
        return Promise<IFriendsProvider::Friends>::Resolved(
            IFriendsProvider::Friends{Friend("1", "Bea"), Friend("4", "Dora")});
    };
    Friends.HandleFriendRequest(Request(), true);
    EXPECT_EQ(Heard, "1 2 2 mail | changed 4 ");
}

TEST_F(FriendsTest, FindsAndLosesFriends) {
    Api.Friends.Delete = [](const std::string&) { return Promise<>::Resolved(); };
    Friends.RemoveFriend("2");
    Accepted.OnFriendRequestAccepted.Raise(Friend("5", "Eve"));
    EXPECT_EQ(Heard, "1 | 1 5 | ");
    Api.Friends.Delete = [](const std::string&) {
        return Promise<>::Rejected(ApiResponseException(ErrorTypeEnum::FriendNotFoundException));
    };
    EXPECT_TRUE(Friends.RemoveFriend("5").IsResolved()); // the answer to the first request was lost
    EXPECT_EQ(Heard, "1 | 1 5 | 1 | ");
    // Bea is still in the list, but the search heeds upper and lower case and gives null.
    EXPECT_FALSE(Friends.SearchFriends("bea").Value());

    for (const auto type :
         {ErrorTypeEnum::PlayerMetaNotFoundException, ErrorTypeEnum::InvalidRequestException}) {
        Api.Friends.Search.Get = [type](const std::string&) {
            return Promise<std::vector<Ref<SearchedPlayerItem>>>::Rejected(ApiResponseException(type));
        };
        const auto found = Friends.SearchForPlayer("nobody");
        // That no such player exists is a result and resolves the promise; the other error is
        // passed on as a failure.
        EXPECT_EQ(found.IsResolved(), type == ErrorTypeEnum::PlayerMetaNotFoundException);
        found.Catch(nullptr, [](const std::exception&) {});
    }
}

TEST_F(FriendsTest, InvitesWithTheServersText) {
    Texts.Texts["FriendsList.Referral.Text3"] = "Come!";
    // The second value, "3", selects the text whose key ends in Text3. The link follows that text
    // on a line of its own.
    Api.Referral.Get = [] { return Answered(ReferralLinkRetrieve{"link", "3"}); };
    EXPECT_TRUE(Friends.SendReferralLink().IsResolved());
    EXPECT_EQ(Sharing.Shared, "Join me in Veyra Realms!: Come!\nlink");
}

TEST(Leaderboards, AskForTheirOwnBoards) {
    IApiClientLeaderboard api;
    api.Seasonal.Head = [](const std::string& event) {
        // Turns the length of the name into the date, which proves that the name has reached this
        // request: "harvest" has 7 letters.
        return Promise<DateTime>::Resolved(DateTime(int64_t(event.size())));
    };
    SeasonalLeaderboardProviderBridge seasonal(api);
    EXPECT_EQ(seasonal.GetLastUpdatedAt("harvest").Value(), DateTime(7));
}

} // namespace
} // namespace Palvo

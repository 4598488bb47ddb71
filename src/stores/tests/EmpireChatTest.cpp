#include "stores/empire/EmpireChatServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct EmpireChatTest : StoreFixture {
    IApiClientEmpires Empires;
    FakePlayerProfile Profile;
    EmpireServiceBridge Service{Empires, Api, Profile, Timers, Logout};
    EmpireChatServiceBridge Chat{Empires, Api, Service, Profile, Timers, Logout};
    std::string Asked;
    Promise<Ref<TopChatMessagesRetrieve>> Top;

    EmpireChatTest() {
        Empires.Chat.Messages.Top.Get = [this](const std::string& empire, bool) {
            Asked += "top:" + empire + " ";
            return Top;
        };
        Empires.Chat.Messages.Get = [this](const std::string&, int32_t first, int32_t last) {
            Asked += std::to_string(first) + "-" + std::to_string(last) + " ";
            return Answered(Page(first, last));
        };
    }
    // Every tenth message is by a bot.
    static ChatMessagesRetrieve Page(int32_t first, int32_t last) {
        ChatMessagesRetrieve page;
        for (int32_t id = first; id <= last; ++id) {
            page.ChatMessages.push_back(std::make_shared<ChatMessageItem>());
            page.ChatMessages.back()->Id = id;
            page.ChatMessages.back()->IsBot = id % 10 == 0;
        }
        return page;
    }
    static Ref<TopChatMessagesRetrieve> TopPage(int32_t first, int32_t last) {
        const auto top = std::make_shared<TopChatMessagesRetrieve>();
        top->TopMessageId = last;
        top->ChatMessagesRetrieve = std::make_shared<ChatMessagesRetrieve>(Page(first, last));
        return top;
    }
    void Use(const std::string& empire, bool isViewable = true) {
        Chat.Setup(PlayerEmpireInfo{.EmpireId = empire, .IsEmpireChatViewable = isViewable});
    }
    std::string TakeAsked() { return std::exchange(Asked, ""); }
};

TEST_F(EmpireChatTest, FillsWithOneRequestAndPagesBack) {
    const auto early = Chat.GetMessageIds();
    Use("");
    EXPECT_EQ(Complaint(early), "Player must be in empire to do this action");
    Service.Setup(PlayerEmpireInfo{.EmpireId = "home"});
    const auto ids = Chat.GetMessageIds();
    Top.Resolve(TopPage(111, 119));
    EXPECT_EQ(ids.Value().size(), 9u);
    EXPECT_EQ(TakeAsked(), "top:home ");

    EXPECT_EQ(Chat.GetMessages(112, 115).Value()->ChatMessages.size(), 4u);
    EXPECT_EQ(TakeAsked(), "");
    EXPECT_EQ(Chat.GetMessages(101, 119).Value()->ChatMessages.size(), 19u);
    EXPECT_EQ(TakeAsked(), "101-119 ");
    // What bots say is not kept.
    EXPECT_EQ(Chat.GetMessages(108, 112).Value()->ChatMessages.size(), 5u);
    EXPECT_EQ(TakeAsked(), "110-112 ");
    EXPECT_TRUE(Chat.GetMessages(5, 4).Value()->ChatMessages.empty());
}

TEST_F(EmpireChatTest, ShowsNothingOfAnotherEmpire) {
    Use("old");
    const auto late = std::exchange(Top, {});
    Use("new");
    late.Resolve(TopPage(1, 5));
    const auto ids = Chat.GetMessageIds();
    EXPECT_TRUE(ids.IsPending());
    Top.Resolve(TopPage(21, 22));
    EXPECT_EQ(ids.Value(), (std::vector{21, 22}));

    Promise<Ref<ChatMessagesRetrieve>> page;
    Empires.Chat.Messages.Get = [&](const std::string&, int32_t, int32_t) { return page; };
    const auto older = Chat.GetMessages(11, 13);
    Use("third");
    page.Resolve(std::make_shared<ChatMessagesRetrieve>(Page(11, 13)));
    EXPECT_EQ(older.Value()->ChatMessages.size(), 3u);
    EXPECT_EQ(Chat.GetMessageIds().Value(), (std::vector{21, 22}));
}

TEST_F(EmpireChatTest, AnswersWithoutItsServerAndCatchesUpLater) {
    Use("home");
    Top.Reject(Error("offline"));
    EXPECT_EQ(Chat.GetMessageIds().Value(), (std::vector{0}));
    EXPECT_EQ(Chat.GetMessages(3, 4).Value()->ChatMessages.size(), 2u);
    Top = Promise<Ref<TopChatMessagesRetrieve>>::Resolved(TopPage(1, 5));
    Pass(6);
    EXPECT_EQ(Chat.GetMessageIds().Value().size(), 5u);

    Use("home", false);
    EXPECT_EQ(Chat.GetMessageIds().Value(), (std::vector{5}));
    // Whoever waited at the gate then may have been let in since.
    EXPECT_EQ(Chat.GetMessages(1, 5).Value()->ChatMessages.size(), 5u);
}

TEST_F(EmpireChatTest, KeepsWhatThePlayerSays) {
    Use("home", false);
    Empires.Chat.Messages.Post = [](const std::string&, const std::string&) {
        return Answered(ChatMessageItem{.Id = 7});
    };
    EXPECT_EQ(Chat.AddNewMessage("Hello").Value()->Message, "Hello");
    EXPECT_EQ(Chat.GetMessageIds().Value(), (std::vector{7}));
}

TEST_F(EmpireChatTest, SaysNothingTwiceWhenNoAnswerComes) {
    Top.Resolve(TopPage(1, 5));
    Use("home");
    Top = {};
    Empires.Chat.Messages.Post = [](const std::string&, const std::string&) {
        return Promise<Ref<ChatMessageItem>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    const auto said = Chat.AddNewMessage("Hello");
    const auto unsaid = Chat.AddNewMessage("Bye");
    const auto top = TopPage(3, 8);
    for (const auto& [place, name, text] : {std::tuple(2, "Ada", "Hello"), // said before
                                            {3, "Bob", "Hello"},
                                            {4, "Ada", "Hello"},
                                            {5, "Bob", "Bye"}}) {
        top->ChatMessagesRetrieve->ChatMessages[size_t(place)]->Username = name;
        top->ChatMessagesRetrieve->ChatMessages[size_t(place)]->Message = text;
    }
    Top.Resolve(top);
    EXPECT_EQ(said.Value()->Id, 7);
    EXPECT_EQ(Complaint(unsaid), "No answer");
}

} // namespace
} // namespace Palvo

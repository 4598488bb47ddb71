#include "modules/empire/chat/EmpireChatCommandService.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"

#include "api/records/empire/Chat.h"
#include "core/Errors.h"
#include "engine/contracts/ITouchScreenKeyboard.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/empire/tests/CityFixture.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeEmpires.h"
#include "stores/tests/FakePlayerProfile.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

#include <map>

namespace Palvo {
namespace {

using Message = Ref<ChatMessageItem>;

struct FakeChat : IEmpireChatService {
    std::vector<Message> Said;
    std::map<std::string, Promise<Message>> Saying;
    int Requests = 0;
    bool Fails = false;

    void Say(const std::string& name, const std::string& text) {
        Said.push_back(std::make_shared<ChatMessageItem>(
            ChatMessageItem{.Id = int32_t(Said.size()) + 1, .Username = name, .Message = text}));
    }
    Promise<> Setup() override { return {}; }
    Promise<> Setup(const PlayerEmpireInfo&) override { return {}; }
    Promise<std::vector<int32_t>> GetMessageIds() override { return {}; }
    Promise<std::vector<int32_t>> GetScoutMessageIds() override { return {}; }
    Promise<std::vector<int32_t>> GetSummoningTreeLedgerMessageIds() override { return {}; }
    Promise<Ref<ChatMessagesRetrieve>> GetMessages(int32_t startId, int32_t endId) override {
        ++Requests;
        if (Fails) return Promise<Ref<ChatMessagesRetrieve>>::Rejected(Error("On purpose"));
        const auto page = std::make_shared<ChatMessagesRetrieve>();
        for (const Message& each : Said)
            if (each->Id >= startId && each->Id <= endId) page->ChatMessages.push_back(each);
        return Promise<Ref<ChatMessagesRetrieve>>::Resolved(page);
    }
    Promise<Ref<TopChatMessagesRetrieve>> GetTopMessages(bool) override { return {}; }
    Promise<Message> AddNewMessage(const std::string& message) override {
        const auto [said, isNew] = Saying.try_emplace(message);
        return isNew ? said->second : Promise<Message>::Rejected(StillUnderWayException());
    }
    Promise<Ref<ScoutMessagesRetrieve>> GetScoutMessages(int32_t, int32_t) override { return {}; }
    Promise<Ref<EmpireSummoningLedgerRetrieve>> GetSummoningTreeMessages(int32_t, int32_t) override {
        return {};
    }
};

struct FakeKeyboard : ITouchScreenKeyboard {
    std::string Text, Found; // written next, and there when it opened
    Promise<KeyboardResult> Open(const KeyboardOptions& options) override {
        Found = options.Text;
        return Promise<KeyboardResult>::Resolved(KeyboardResult{KeyboardResultType::Done, Text});
    }
    void CloseOpenKeyboard() override {}
};

struct Speaker : FakePlayerProfile {
    Promise<std::pair<int32_t, Sprite>> GetProfilePic() override {
        return Promise<std::pair<int32_t, Sprite>>::Resolved(std::pair<int32_t, Sprite>());
    }
};

TEST(EmpireDetailsChat, KeepsWhatThePlayerSaysUntilItIsSent) {
    FakeEmpires empires;
    FakeChat store;
    FakeAlertIcons alerts;
    Speaker profile;
    FakeKeyboard keyboard;
    FakeTextProvider texts;
    FakeDialogService dialogs;
    ErrorNotices notices(texts, dialogs);
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> icons(
        [&](std::vector<AlertTypeEnum> types) { return MakeOwned<AlertIconViewModel>(types, alerts); });
    EmpireDetailsChatViewModel chat({empires, store, alerts, profile, keyboard, notices, icons});
    chat.SetIsAllowedToChat(true);
    empires.OnPlayerEmpireIdChanged.Raise("home");
    const auto say = [&](const std::string& text) {
        keyboard.Text = text;
        chat.OnChatButtonClicked();
    };
    const auto shown = [&] {
        std::string all;
        for (const auto& row : chat.ChatEntries()) all += row->GetMessage().toStdString() + " ";
        return all;
    };
    say("Hello");
    say("Stone?");
    say("Hello"); // it is on its way
    EXPECT_EQ(shown(), "Stone? Hello ");
    chat.Reset(); // since the connection has returned
    EXPECT_EQ(shown(), "Stone? Hello ");

    // Others hear it before the answer comes, as the player does.
    store.Say("Bea", "Hi");
    store.Say("Ada", "Hello");
    chat.SetupChat("home", 2, false);
    EXPECT_EQ(shown(), "Stone? Hello Hi ");
    store.Saying["Hello"].Resolve(store.Said[1]);
    EXPECT_EQ(shown(), "Stone? Hello Hi ");

    say("Gold?");
    store.Saying["Gold?"].Reject(Error("No line"));
    store.Saying["Stone?"].Reject(Error("No line"));
    EXPECT_EQ(shown(), "Hello Hi ");
    EXPECT_EQ(dialogs.LastMessage, "This could not be saved. Please try again.");
    // Each text that could not be sent waits for another try, in the order in which they were written.
    for (const char* unsaid : {"Stone?", "Gold?", ""}) {
        say("Wood?");
        EXPECT_EQ(keyboard.Found, unsaid);
    }
    chat.SetOwnName("Ada"); // as soon as the page has opened
    say("Bye");
    store.Saying["Bye"].Reject(Error("No line"));
    store.Say("Ada", "Bye"); // it arrives all the same, and much later
    chat.SetupChat("home", 3, false);
    say("Wood?");
    EXPECT_EQ(keyboard.Found, "");
}

struct ChatTest : CityFixture {
    FakeChat Store;
    Speaker Player;
    FakeKeyboard Keyboard;
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> Icons{
        [this](std::vector<AlertTypeEnum> types) { return MakeOwned<AlertIconViewModel>(types, Alerts); }};
    EmpireDetailsChatViewModel Chat{
        {Get<IEmpireService>(), Store, Alerts, Player, Keyboard, Get<ErrorNotices>(), Icons}};
    EmpireChatCommandService Commands{Channels, Get<IEmpireService>(), Store, Chat, Timers};
};

TEST_F(ChatTest, FetchesTogetherWhatManySayAtOnce) {
    Get<IEmpireService>().Setup(Record);
    Commands.Initialize();
    for (int32_t id = 1; id <= 600; ++id) {
        Store.Say("Bea", "Hi");
        Channels.OnEmpireChatUpdatedCommand.Raise(id);
    }
    PassFrames(1.1f);
    EXPECT_EQ(Store.Requests, 2);
    EXPECT_EQ(Chat.ChatEntries().Count(), 500u);
    EXPECT_EQ(Chat.ChatEntries()[0].Id(), 600);
}

TEST_F(ChatTest, FetchesLaterWhatDidNotCome) {
    Get<IEmpireService>().Setup(Record);
    Commands.Initialize();
    Store.Say("Bea", "Hi");
    Store.Fails = true;
    Channels.OnEmpireChatUpdatedCommand.Raise(1);
    Store.Fails = false;
    PassFrames(6);
    EXPECT_EQ(Chat.ChatEntries().Count(), 1u);
}

} // namespace
} // namespace Palvo

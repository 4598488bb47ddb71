#include "ClientOnServer.h"

#include "../empire/Empires.h"
#include "../social/Friends.h"

#include "api/records/empire/Empire.h"
#include "engine/contracts/ITouchScreenKeyboard.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/chat/EmpireChatPopupViewModel.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "modules/empire/chat/InstallChat.h"
#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "modules/empire/creation/EmpireFlagSelectionViewModel.h"
#include "modules/empire/creation/InstallCreation.h"
#include "modules/empire/members/EmpireDetailsView.h"
#include "modules/empire/members/EmpireRevoltViewModel.h"
#include "modules/empire/members/InstallMembers.h"
#include "modules/empire/search/EmpireViewModel.h"
#include "modules/empire/search/EmpiresScreen.h"
#include "protocol/enumerations/Empires.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/tests/FakeEmpires.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"

namespace LocalServer {
namespace {

using testing::HasSubstr;

struct EmpireFakes {
    struct : IChannelEventService {
        std::string Empire, Chat;
        void SubscribeTileChannel(const std::string&) override {}
        void StopTileChannel() override {}
        void SubscribeOutpostChannel(const std::string&) override {}
        void StopOutpostChannel() override {}
        void SubscribeEmpireChannel(const std::string& name) override { Empire = name; }
        void StopEmpireChannel() override { Empire = ""; }
        void SubscribeEmpireChatChannel(const std::string& name) override { Chat = name; }
        void StopEmpireChatChannel() override { Chat = ""; }
    } Channels;
    struct : ITouchScreenKeyboard {
        Promise<KeyboardResult> Writing;
        Promise<KeyboardResult> Open(const KeyboardOptions&) override { return Writing = {}; }
        void CloseOpenKeyboard() override {}
    } Keyboard;
    FakeScreenHost Screens;

    void Install(Container& services) {
        services.Bind<IChannelEventService>().ToInstance(Channels);
        services.Bind<ITouchScreenKeyboard>().ToInstance(Keyboard);
        services.Bind<Navigator>().ToInstance(Screens.Navigator);
        services.Bind<GameStateSignal>().ToInstance(Screens.Modules);
        services.Bind<ILoadingScreenService>().To<LoadingScreenService>();
        BindTravel(services);
        services.BindEach<ErrorNotices, VisitBaseSetupSignal, ProfileStatsViewModel,
                          SetEmpireCityServiceEmpireServiceEntrySignal, EmpireStarShipmentUpdateCommandSignal,
                          EmpireViewModel>();
        InstallMembers(services);
        InstallChat(services);
        InstallCreation(services);
    }
};

// The pages of the empires as the player taps them, and the server far away.
struct EmpireOnServerTest : EmpireFakes, ClientOnServer {
    SavedPlayer& Mossgate = Game.Players()[1];
    EmpireDetailsView& Details = Services.Resolve<EmpireDetailsView>();

    EmpireOnServerTest() : ClientOnServer([this](Container& services) { Install(services); }) {}

    void Control(SavedPlayer& player, const Arguments& wishes) { ControlEmpires(Game, player, wishes); }
    void Show(const std::string& empireId) {
        Details.SetUpLookedUpEmpire(empireId);
        Details.OnOpened("EmpiresView");
        Pass(1);
    }
    void Belong(const std::string& empireId) {
        Control(Player, {{"join", empireId}, {"rank", "Lord"}});
        Services.Resolve<IEmpireService>().Setup();
        Pass(1);
    }
    // Presses the button, and says yes.
    void Press(const std::function<void()>& button) {
        Dialogs.Decided = {};
        button();
        Pass(1);
        Dialogs.Decided.Resolve(true);
        Pass(8);
    }
    std::string Button() { return Details.GetEmpireJoinButtonText().toStdString(); }
};

TEST_F(EmpireOnServerTest, OpensEachEmpireToThoseItWants) {
    const struct {
        const char* Empire;
        const char* Button;
        const char* After;
        const char* Told;
    } cases[] = {{"empire-2", "Request", "Pending", ""},
                 {"empire-3", "Join", "Join", "full member Capacity"},
                 {"empire-4", "Join", "Join", "Great Hall criteria"}};
    for (const auto& [empire, button, after, told] : cases) {
        Dialogs.LastMessage = "";
        Show(empire);
        EXPECT_EQ(ViewFaults(Details), "");
        EXPECT_EQ(Channels.Empire, empire);
        EXPECT_EQ(Button(), button);
        Press([&] { Details.OnJoinButtonPressed(); });
        EXPECT_EQ(Button(), after) << empire;
        if (*told) EXPECT_THAT(Dialogs.LastMessage, HasSubstr(told));
        if (Button() == "Pending") {
            // Whoever asks belongs there in their record, and can think again.
            EXPECT_EQ(EmpireInRecordOf(Game, Player)->Id, empire);
            Press([&] { Details.OnJoinButtonPressed(); });
            EXPECT_EQ(EmpireInRecordOf(Game, Player), nullptr);
        }
        Details.OnClosed();
        EXPECT_EQ(Channels.Empire, "");
    }
}

TEST_F(EmpireOnServerTest, ListsEmpiresWhileTheServerHasYetToTellWhetherThePlayerHasOne) {
    struct : FakeEmpires {
        Promise<bool> Answer;
        Promise<bool> IsPlayerInEmpire() override { return Answer; }
    } empires;
    Scene world(Loop);
    auto& page = world.Add("Canvas").Add<MainUIViewModel>();
    EmpiresScreen screen({empires, Services.Resolve<EmpirePlayerKickedService>(), Services.Resolve<Travel>(),
                          page, Services.Resolve<EmpireViewModel>()});
    for (const bool hasGoneOn : {true, false}) {
        page.RemoveAllViews();
        screen.Enter("EmpiresDetailView");
        EXPECT_EQ(page.GetActiveViews().size(), 1);
        if (hasGoneOn) screen.Exit("");
        std::exchange(empires.Answer, {}).Resolve(true);
        EXPECT_EQ(Screens.Modules.CurrentState() == GameState::EmpireCityView, !hasGoneOn);
    }
    Screens.Modules.SetCurrentState(GameState::MappingView);
    empires.OnPlayerEmpireIdChanged.Raise("empire-1"); // which they had asked before they came here
    EXPECT_EQ(Screens.Modules.CurrentState(), GameState::EmpireCityView);
}

TEST_F(EmpireOnServerTest, LeadsWhoeverLeavesOutOfTheCityWhereverTheyAreInIt) {
    Belong("empire-1");
    Screens.Modules.SetCurrentState(GameState::EmpireCityView);
    Show("empire-1");
    EXPECT_EQ(Button(), "Leave");
    Dialogs.Decided = {};
    Details.OnJoinButtonPressed();
    Pass(1);
    Dialogs.Decided.Resolve(true);
    Screens.Navigator.Open("Vault");
    Pass(8);
    EXPECT_EQ(Screens.Modules.CurrentState(), GameState::MappingView);
}

TEST_F(EmpireOnServerTest, ShowsWhatTheServerHasWhenAnAnswerIsLost) {
    Show("empire-1");
    Dialogs.Decided = {};
    Details.OnJoinButtonPressed();
    Pass(1);
    Line = Connection::LosesAnswers;
    Dialogs.Decided.Resolve(true);
    Pass(0.5f);
    Line = Connection::Works;
    Pass(60);
    EXPECT_EQ(EmpireOf(Game, Player)->Id, "empire-1");
    EXPECT_EQ(Screens.Modules.CurrentState(), GameState::EmpireCityView);
    EXPECT_EQ(Channels.Chat, "empire-1-chat");
}

TEST_F(EmpireOnServerTest, TakesAnInvitationFromTheInboxOnce) {
    auto& empires = Services.Resolve<IEmpireService>();
    for (const bool isAccepted : {false, true}) {
        Control(Player, {{"join", "empire-2"}, {"rank", "PendingInvite"}});
        const std::string mail = Player.Inbox.back().ItemId.value_or("");
        const auto answered = empires.AnswerInvite(mail, isAccepted);
        Pass(1);
        EXPECT_TRUE(answered.IsResolved());
        EXPECT_EQ(EmpireOf(Game, Player) != nullptr, isAccepted);
        EXPECT_EQ(empires.IsPlayerInEmpire().Value(), isAccepted);
    }
}

TEST_F(EmpireOnServerTest, SaysWhyASecondInvitationCannotBeAccepted) {
    for (const char* empire : {"empire-1", "empire-2"})
        Control(Player, {{"join", empire}, {"rank", "PendingInvite"}});
    const auto accept = [this](size_t mail) {
        const auto answered =
            Services.Resolve<IEmpireService>().AnswerInvite(Player.Inbox.at(mail).ItemId.value_or(""), true);
        Pass(1);
        return answered;
    };
    EXPECT_TRUE(accept(1).IsResolved());
    const auto second = accept(0);
    ASSERT_TRUE(second.IsRejected());
    EXPECT_EQ(RefusalIn(second.Failure())->ApiErrorType,
              ErrorTypeEnum::JoiningEmpireWhileAtMaxJoinedEmpiresException);
}

TEST_F(EmpireOnServerTest, KeepsTheInvitationOfAFullEmpire) {
    Control(Player, {{"join", "empire-3"}, {"rank", "PendingInvite"}});
    const std::string mail = Player.Inbox.back().ItemId.value_or("");
    const auto answered = Services.Resolve<IEmpireService>().AnswerInvite(mail, true);
    Pass(1);
    EXPECT_TRUE(answered.IsRejected());
    EXPECT_EQ(Player.Inbox.back().ItemId, mail);
}

TEST_F(EmpireOnServerTest, AnInvitationThatNoLongerHoldsCanBeDeclinedOnly) {
    Control(Player, {{"join", "empire-2"}, {"rank", "PendingInvite"}});
    FindEmpire(Game, "empire-2")->Members.clear();
    for (const bool isAccepted : {true, false}) {
        const auto answered = Services.Resolve<IEmpireService>().AnswerInvite(
            Player.Inbox.back().ItemId.value_or(""), isAccepted);
        Pass(1);
        EXPECT_EQ(answered.IsResolved(), !isAccepted);
    }
}

TEST_F(EmpireOnServerTest, OffersNoEndlessListOfNumbers) {
    auto& form = Services.Resolve<EmpireEditDetailsViewModel>();
    const auto endless = std::make_shared<EmpireRecommendationsRetrieve>();
    constexpr int32_t most = std::numeric_limits<int32_t>::max();
    endless->EmpireSettings = std::make_shared<EmpireSettings>(
        EmpireSettings{.MaxGhLevelRequired = most, .MaxCrownCountRequired = most});
    form.Setup(nullptr, endless);
    for (const auto* list : {form.GreatHall(), form.Crowns()}) EXPECT_LE(list->EntryValues().size(), 10000);
}

TEST_F(EmpireOnServerTest, FoundsAnEmpireForRunesAndChangesIt) {
    auto& browser = Services.Resolve<EmpireViewModel>();
    auto& form = Services.Resolve<EmpireEditDetailsViewModel>();
    auto& flags = Services.Resolve<EmpireFlagSelectionViewModel>();
    browser.GetEmpireRecommendations();
    Pass(1);
    EXPECT_EQ(ViewFaults(browser), "");
    EXPECT_EQ(browser.JoinableEmpireEntryList().Count(), 4u);
    browser.SearchForEmpire("nobody");
    Pass(1);
    EXPECT_TRUE(browser.GetShowNoEmpiresFoundMessage());
    browser.SearchForEmpire("");
    EXPECT_EQ(browser.JoinableEmpireEntryList().Count(), 4u);

    flags.OnOpened();
    Pass(1);
    EXPECT_EQ(ViewFaults(flags), "");
    flags.EmpireFlags()[4].OnSelection();
    EXPECT_EQ(form.GetFlagID(), 5);
    form.GreatHall()->LeftArrowClick(); // from the first to the last
    EXPECT_EQ(form.InputGreatHallLevelReq(), int(form.GreatHall()->EntryValues().back().toInt()));
    form.Crowns()->RightArrowClick();
    Screens.Open("EmpiresView");
    form.OnCreateButtonPressed(); // without a name
    Pass(1);
    EXPECT_THAT(Dialogs.LastMessage, HasSubstr("Failed to create"));
    form.SetInputEmpireName("Larkhold");
    form.OnCreateButtonPressed();
    Pass(1);
    SavedEmpire& larkhold = *EmpireOf(Game, Player);
    EXPECT_EQ(larkhold.Name, "Larkhold");
    EXPECT_EQ(larkhold.FlagId, 5u);
    EXPECT_EQ(larkhold.CrownCountRequired, 0);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Rune), 45);
    // The answer tells of what the empire does next.
    EXPECT_EQ(Services.Resolve<IAlertIconService>()
                  .CheckActiveAlertIcons({AlertTypeEnum::EmpireEventUpcoming})
                  .Value(),
              1);

    Screens.Modules.SetCurrentState(GameState::EmpireCityView);
    Details.OnOpened("Default");
    Pass(1);
    Details.OnEditButtonClicked();
    EXPECT_EQ(form.GetInputEmpireName(), "Larkhold");
    EXPECT_EQ(form.InputGreatHallLevelReq(), int(larkhold.GhLevelRequired));
    form.SetInputEmpireName("Larkhold the Great");
    // Somebody asks to join while the player writes: that stays.
    Control(Mossgate, {{"join", larkhold.Id}, {"rank", "PendingRequest"}});
    Channels.OnEmpireRefreshCommand.Raise(larkhold.Id);
    Pass(1);
    EXPECT_EQ(Details.EmpireRequestingMembers().Count(), 1u);
    form.OnCreateButtonPressed();
    Pass(1);
    EXPECT_EQ(Details.GetEmpireName(), "Larkhold the Great");
    EXPECT_FALSE(Details.GetIsEditingEmpire());
    Details.EmpireRequestingMembers()[0].OnConfirmClick();
    Pass(1);
    EXPECT_EQ(Details.EmpireRequestingMembers().Count(), 0u);
    EXPECT_EQ(EmpireOf(Game, Mossgate), &larkhold);
}

TEST_F(EmpireOnServerTest, TellsOnceThatThePlayerWasSentAway) {
    Belong("empire-1");
    Screens.Modules.SetCurrentState(GameState::EmpireCityView);
    auto& badges = Services.Resolve<IAlertIconService>();
    AddBadge(Player, AlertTypeEnum::EmpireRevoltActive, {});
    badges.Setup();
    Pass(1);
    EXPECT_EQ(badges.CheckActiveAlertIcons({AlertTypeEnum::EmpireRevoltActive}).Value(), 1);
    Control(Game.Players()[3], {{"kick", Player.Id}});
    // The server's clock is a little ahead of the client's.
    Player.Badges.back().ActiveAt.back() = Time.Utc + TimeSpan::FromSeconds(1.5);
    for (int i = 0; i < 2; ++i) {
        Channels.OnEmpireRefreshCommand.Raise("empire-1");
        Pass(3);
        EXPECT_EQ(Dialogs.Count, 1);
    }
    EXPECT_EQ(Dialogs.Count, 1);
    EXPECT_EQ(Screens.Modules.CurrentState(), GameState::MappingView);
    EXPECT_EQ(Channels.Chat, "");
    EXPECT_EQ(badges.CheckActiveAlertIcons({AlertTypeEnum::EmpireRevoltActive}).Value(), 0);
}

TEST_F(EmpireOnServerTest, KeepsTheBadgeOfWhoAsksToJoinWhileTheRulerLooksAtAnotherEmpire) {
    Control(Player, {{"join", "empire-2"}, {"rank", "Emperor"}});
    Control(Mossgate, {{"join", "empire-2"}, {"rank", "PendingRequest"}});
    auto& badges = Services.Resolve<IAlertIconService>();
    badges.Setup();
    Pass(1);
    Show("empire-1");
    EXPECT_EQ(badges.CheckActiveAlertIcons({AlertTypeEnum::PendingEmpireRequests}).Value(), 1);
}

TEST_F(EmpireOnServerTest, CountsEachVoteOnce) {
    Belong("empire-1");
    Pass(1);
    Control(Game.Players()[4], {{"revolt", "1"}});
    auto& revolt = Services.Resolve<EmpireRevoltViewModel>();
    revolt.OnOpened();
    Pass(1);
    EXPECT_EQ(ViewFaults(revolt), "");
    ASSERT_TRUE(revolt.GetCanVote());
    EXPECT_EQ(revolt.GetEmperorCandidateUsername(), "Larkrise");

    Wrong.Status = 503;
    Wrong.StatusPath = "revolt";
    revolt.UpvoteButtonPressed();
    EXPECT_EQ(revolt.GetCurrentUpvoteCount(), 1);
    Pass(20);
    EXPECT_TRUE(revolt.GetCanVote());
    EXPECT_EQ(revolt.GetCurrentUpvoteCount(), 0);
    EXPECT_EQ(revolt.EmpireRevoltEntries().Count(), 0u);

    Wrong.Clear();
    revolt.UpvoteButtonPressed();
    Line = Connection::LosesAnswers;
    Pass(0.5f);
    Line = Connection::Works;
    Pass(60);
    EXPECT_FALSE(revolt.GetCanVote());
    EXPECT_EQ(revolt.EmpireRevoltEntries().Count(), 1u);
    revolt.DownvoteButtonPressed();
    EXPECT_THAT(Dialogs.LastMessage, HasSubstr("already cast"));
    Control(Game.Players()[3], {{"vote", "for"}});
    EXPECT_EQ(EmpireOf(Game, Player)->Members.at(1).Rank, u32(EmpireRankTypeEnum::Emperor));
}

TEST_F(EmpireOnServerTest, AVoteEndsWhileItsPageIsOpen) {
    Belong("empire-1");
    Pass(1);
    Control(Game.Players()[4], {{"revolt", "1"}});
    FindEmpire(Game, "empire-1")->Revolt->EndAt = Time.Utc + TimeSpan::FromSeconds(10);
    auto& revolt = Services.Resolve<EmpireRevoltViewModel>();
    revolt.OnOpened();
    Pass(5);
    EXPECT_TRUE(revolt.GetCanVote());
    Pass(10);
    EXPECT_FALSE(revolt.GetHasRevolt());
}

// What members have said, each line once.
std::vector<int> Numbers(const EmpireDetailsChatViewModel& chat, int from) {
    std::vector<int> numbers;
    auto& rows = const_cast<EmpireDetailsChatViewModel&>(chat).ChatEntries();
    for (const auto& row : rows)
        if (row->Id() >= from) numbers.push_back(row->Id());
    return numbers;
}

TEST_F(EmpireOnServerTest, ShowsEachMessageOnceWhereverThePlayerIs) {
    Belong("empire-1");
    Screens.Modules.SetCurrentState(GameState::EmpireCityView);
    auto& popup = Services.Resolve<EmpireChatPopupViewModel>();
    auto& chat = *popup.Chat();
    SavedEmpire& empire = *EmpireOf(Game, Player);
    const int before = empire.Messages.back().Id;
    const auto hear = [&](const char* text) {
        Control(Game.Players()[3], {{"say", text}, {"times", "40"}, {"bots", "4"}});
        Channels.OnEmpireChatUpdatedCommand.Raise(empire.Messages.back().Id);
    };
    hear("closed");
    Pass(1);
    popup.OnOpened();
    Pass(1);
    EXPECT_EQ(ViewFaults(popup), "");
    hear("open");
    chat.OnChatButtonClicked();
    hear("written");
    Keyboard.Writing.Resolve(KeyboardResult{KeyboardResultType::Done, "I hear you"});
    hear("sent"); // while the player's own words are on their way
    Pass(2);
    popup.OnOpened();
    Pass(1);

    std::vector<int> said;
    for (const ChatMessageItemProto& message : empire.Messages)
        if (message.Id > before && !message.IsBot) said.insert(said.begin(), message.Id);
    EXPECT_EQ(said.size(), 121u);
    EXPECT_EQ(Numbers(chat, before + 1), said);

    // Those of another empire are gone, whatever comes late.
    Channels.OnEmpireChatUpdatedCommand.Raise(before + 1000);
    Control(Game.Players()[3], {{"kick", Player.Id}});
    Services.Resolve<IEmpireService>().Setup();
    Pass(2);
    EXPECT_EQ(chat.ChatEntries().Count(), 0u);
}

TEST_F(EmpireOnServerTest, FillsTheChatBelowWhatBotsHaveSaid) {
    Control(Game.Players()[3], {{"say", "beep"}, {"times", "120"}, {"bots", "1"}});
    Belong("empire-1");
    auto& chat = Services.Resolve<EmpireDetailsChatViewModel>();
    chat.SetupChat();
    Pass(5);
    EXPECT_EQ(chat.ChatEntries().Count(), 45u);
    EXPECT_EQ(chat.ChatEntries()[0].Id(), 45);
}

} // namespace
} // namespace LocalServer

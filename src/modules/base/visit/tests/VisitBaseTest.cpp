#include "api/records/base/BaseInfo.h"
#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/visit/VisitBaseViewModel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/tests/FakeEmpires.h"
#include "stores/tests/FakeFriends.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct VisitBaseTest : StoreFixture {
    VisitBaseSetupSignal Begin;
    BaseViewStateSignal States;
    ArmyProviderBridge Army{Api, Logout, Timers};
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakePlayerBase Home;
    FakePlayerProfile Player;
    FakeFriends Friends;
    FakeEmpires Empires;
    ErrorNotices Notices{Texts, Dialogs};
    FakeScreenHost Screens;
    Container Services;
    Owned<ProfileStatsViewModel> Profile;
    std::string Done;
    Owned<VisitBaseViewModel> Visit;

    VisitBaseTest() {
        Services.Bind<IPlayerBaseInfoProvider>().ToInstance<FakePlayerBase>(Home);
        BindTravel(Services);
        Profile = MakeOwned<ProfileStatsViewModel>(ProfileStatsViewModel::Needs{
            Api, Friends, Player, Empires, Texts, Dialogs, Notices, Screens.Modules, Begin, Screens.Navigator,
            Services.Resolve<Travel>()});
        Visit = MakeOwned<VisitBaseViewModel>(VisitBaseViewModel::Needs{
            Begin, Services.Resolve<Travel>(), States, Army, Notices,
            Lazy<ProfileStatsViewModel>([this]() -> ProfileStatsViewModel& { return *Profile; })});
        const auto note = [this](auto& signal) {
            signal.Subscribe(nullptr, [this](auto state) { Done += ToString(state) + " "; });
        };
        note(Services.Resolve<MapEntryIntentSignal>());
        note(Services.Resolve<EmpireCityEntryIntentSignal>());
        note(Services.Resolve<StrongholdWarEntryIntentSignal>());
        note(Services.Resolve<GameStateSignal>());
        Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [this](const Ref<BaseInfo>& info) {
            Done += info->BaseID + " " + ToString(info->EntryIntent) + " ";
        });
    }
};

TEST_F(VisitBaseTest, EndsWhereItBegan) {
    const std::pair<int, const char*> exits[] = {{0, "Default MappingView"},
                                                 {1, "own UserProfile BaseView"},
                                                 {2, "GoToUserProfile MappingView"},
                                                 {3, "own FriendsList BaseView"},
                                                 {4, "ReturnToFriendsList MappingView"},
                                                 {5, "own Inbox BaseView"},
                                                 {6, "GoToInbox MappingView"},
                                                 {7, "own Leaderboard BaseView"},
                                                 {8, "GoToLeaderboardsMenu MappingView"},
                                                 {9, "own PlayerSearch BaseView"},
                                                 {10, "GoToPlayerSearch MappingView"},
                                                 {11, "GoToEmpireDetailPlayerProfile EmpireCityView"},
                                                 {12, "AttackPopup GoToStrongholdWarEvent EmpireCityView"},
                                                 {13, "None GoToStrongholdWarEvent EmpireCityView"},
                                                 {14, "Default MappingView"},
                                                 {15, "GoToBattlestarShipmentView EmpireCityView"},
                                                 {99, "Default MappingView"}};
    for (const auto& [exit, way] : exits) {
        Begin.Fire("Mossgate <b>", 2, VisitBaseExitIntent(exit));
        Done.clear();
        Visit->OnBackButtonPressed();
        EXPECT_EQ(Done, std::string(way) + " ") << exit;
    }
    EXPECT_EQ(Profile->GetUserName(), "Mossgate <b>"); // whose base it was
    EXPECT_EQ(ViewFaults(*Visit), "");
}

TEST_F(VisitBaseTest, NobodyIsStuckThere) {
    Home.IsThere = false;
    Begin.Fire("Mossgate", 2, VisitBaseExitIntent::Inbox_Base);
    Done.clear();
    Visit->OnBackButtonPressed();
    EXPECT_EQ(Done, "Default MappingView ");
}

} // namespace
} // namespace Palvo

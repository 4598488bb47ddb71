#include "api/records/base/BaseInfo.h"
#include "api/records/map/MapEntity.h"
#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/base/battle/WayToStrongholdWar.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/visit/VisitBaseViewModel.h"
#include "screens/Navigator.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/tests/StoreFixture.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct OwnBase : IPlayerBaseInfoProvider, ILoadingScreenArt {
    bool IsThere = true;
    void Setup(const Ref<MapEntitySummary>&) override {}
    Promise<> Setup() override { return {}; }
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override {
        if (!IsThere) return Promise<Ref<MapEntitySummary>>::Rejected(Error("There is no base"));
        return Answered(MapEntitySummary{"own", {3, 4}, 5});
    }
    Promise<bool> HasBase() override { return {}; }
    Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
    void ShowArt(LoadingScreenArtType) override {}
};

struct VisitBaseTest : StoreFixture {
    VisitBaseSetupSignal Begin;
    MapEntryIntentSignal MapEntry;
    EmpireCityEntryIntentSignal CityEntry;
    StrongholdWarEntryIntentSignal WarEntry;
    GameStateSignal Module;
    WayToStrongholdWar War{WarEntry, CityEntry, Module};
    BaseInfoSignal Base;
    BaseViewStateSignal States;
    ArmyProviderBridge Army{Api, Logout, Timers};
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    Navigator Screens{Module};
    OwnBase Home;
    std::string Done;
    Owned<VisitBaseViewModel> Visit = MakeOwned<VisitBaseViewModel>(VisitBaseViewModel::Needs{
        Begin, MapEntry, CityEntry, War, Module, Base, States, Home, Home, Army, Texts, Dialogs, Screens});

    VisitBaseTest() {
        const auto note = [this](auto& signal) {
            signal.Subscribe(nullptr, [this](auto state) { Done += ToString(state) + " "; });
        };
        note(MapEntry);
        note(CityEntry);
        note(WarEntry);
        note(Module);
        note(States);
        Base.Subscribe(nullptr, [this](const Ref<BaseInfo>& info) {
            Done += info->BaseID + " " + ToString(info->EntryIntent) + " ";
        });
    }
};

TEST_F(VisitBaseTest, EndsWhereItBegan) {
    const std::pair<int, const char*> exits[] = {{0, "Default MappingView"},
                                                 {1, "own UserProfile Init"},
                                                 {2, "GoToUserProfile MappingView"},
                                                 {3, "own FriendsList Init"},
                                                 {4, "ReturnToFriendsList MappingView"},
                                                 {5, "own Inbox Init"},
                                                 {6, "GoToInbox MappingView"},
                                                 {7, "own Leaderboard Init"},
                                                 {8, "GoToLeaderboardsMenu MappingView"},
                                                 {9, "own PlayerSearch Init"},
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

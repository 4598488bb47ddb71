#include "screens/session/WayOutViewModel.h"

#include "api/tests/ApiFakes.h"
#include "core/tests/FakeTime.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/tests/BindTravel.h"
#include "screens/tests/FakeScreenHost.h"
#include "ui/ErrorNotices.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct WayOutTest : testing::Test {
    FakeScreenHost Screens{GameState::CardDealerView};
    FakeTime Time;
    LoadingScreenService Loading;
    FakeTutorial Tutorial;
    PlannedResetSignal Reset;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    ErrorNotices Notices{Texts, Dialogs};
    FakeConnectivity Net;
    FakeRequestInfo Manifest;
    NoInternetConnectionSignal IsOffline;
    Owned<InternetConnectivityViewModel> Connection = MakeOwned<InternetConnectivityViewModel>(
        Net, Time, Reset, Screens.Modules, IsOffline, Tutorial, Manifest, Screens.Navigator);
    Container Services;
    Owned<WayOutViewModel> Way;
    int Resets = 0;

    WayOutTest() {
        Services.Bind<GameStateSignal>().ToInstance(Screens.Modules);
        BindTravel(Services);
        Way = MakeOwned<WayOutViewModel>(WayOutViewModel::Needs{Screens.Modules, Screens.Navigator,
                                                                Services.Resolve<Travel>(), Loading,
                                                                *Connection, Tutorial, Reset, Notices, Time});
        Reset.Subscribe(nullptr, [this] { ++Resets; });
    }
    bool IsOpenAfter(float seconds) {
        Time.Delta = seconds;
        Way->Tick();
        return Way->GetIsOpen();
    }
    GameState Module() const { return Screens.Modules.CurrentState(); }
};

TEST_F(WayOutTest, LeadsFromTheLoadingScreenToTheMap) {
    Loading.Create("CardDealerInit");
    EXPECT_FALSE(IsOpenAfter(14.9f));
    EXPECT_TRUE(IsOpenAfter(0.2f));
    EXPECT_EQ(ViewFaults(*Way), "");
    Connection->SetScreenIsActive(true); // which covers the map as well
    EXPECT_FALSE(IsOpenAfter(1));
    Connection->Dismiss();
    EXPECT_TRUE(IsOpenAfter(1));
    Way->OnPressed();
    EXPECT_EQ(Module(), GameState::MappingView);
    EXPECT_FALSE(Loading.IsActive());
    EXPECT_FALSE(IsOpenAfter(20));

    Loading.Create("StartMapping"); // which needs no server
    EXPECT_FALSE(IsOpenAfter(20));
}

TEST_F(WayOutTest, LeadsFromAPageThatWaitsForAPrizeToTheOneBefore) {
    const Promise<int> drawn, won, lost;
    Screens.Navigator.KeepForPrize(drawn);
    EXPECT_TRUE(IsOpenAfter(15));
    drawn.Resolve(1);
    EXPECT_FALSE(IsOpenAfter(0.1f));

    Screens.Way = {"Home", "Port"};
    Screens.Navigator.KeepForPrize(won);
    EXPECT_TRUE(IsOpenAfter(15));
    Way->OnPressed();
    EXPECT_EQ(Screens.CurrentScreen(), "Home");
    EXPECT_FALSE(IsOpenAfter(15));                  // whoever has left is kept by nothing
    Screens.Navigator.KeepForPrize(Promise<int>()); // a page that shows another one
    won.Resolve(1);
    EXPECT_EQ(Dialogs.LastMessage, "Your prize lies in your bag!");

    Screens.Navigator.KeepForPrize(lost);
    EXPECT_TRUE(IsOpenAfter(15));
    Way->OnPressed();
    EXPECT_EQ(Module(), GameState::MappingView); // nothing lies before a module's first screen
    lost.Reject(Error("It was not paid for"));
    EXPECT_EQ(Dialogs.Count, 1);
}

TEST_F(WayOutTest, BeginsATutorialAnew) {
    Tutorial.IsRunning = true;
    Loading.Create("CardDealerInit");
    EXPECT_TRUE(IsOpenAfter(15));
    Way->OnPressed();
    Way->OnPressed(); // twice
    EXPECT_EQ(Resets, 1);
    EXPECT_EQ(Module(), GameState::CardDealerView);
}

TEST_F(WayOutTest, BeginsTheStartAnewOnceNothingComesAnyMore) {
    Screens.Modules.Fire(GameState::AuthenticationView);
    const std::string timed = "TimedLoadingScreen_1";
    Loading.Create("Download");
    Loading.Create(timed);
    EXPECT_FALSE(IsOpenAfter(14));
    Loading.ReportProgress("Download", 0.5f);
    EXPECT_FALSE(IsOpenAfter(14));
    Loading.ReportProgress(timed, 0.5f); // which moves by itself
    IsOffline.Fire();
    EXPECT_TRUE(IsOpenAfter(1));
    Connection->SetButtonIsActive(true); // which begins anew, too
    EXPECT_FALSE(IsOpenAfter(1));
    Connection->Dismiss();
    EXPECT_TRUE(IsOpenAfter(1));
    Way->OnPressed();
    EXPECT_EQ(Resets, 1);

    for (const std::string& task : {std::string("Download"), timed}) Loading.ReportProgress(task, 1);
    EXPECT_FALSE(IsOpenAfter(15));
    Screens.Navigator.KeepUntil(Promise<>()); // such as the game's tokens
    EXPECT_TRUE(IsOpenAfter(15));
    Way->OnPressed();
    EXPECT_EQ(Resets, 2);
}

} // namespace
} // namespace Palvo

#include "modules/empire/members/EmpirePlayerKickedService.h"

#include "modules/empire/tests/CityFixture.h"

namespace Palvo {
namespace {

struct KickedTest : CityFixture {
    EmpirePlayerKickedService Kicked{{Get<IEmpireCityService>(), Get<IEmpireService>(), Alerts, Dialogs,
                                      Texts, Get<UpdateEmpireCommandSignal>(), Get<GameStateSignal>(),
                                      Get<Travel>(), Timers}};

    GameState Module() { return Get<GameStateSignal>().CurrentState(); }
};

TEST_F(KickedTest, WhoFightsHearsOfItLater) {
    Kicked.Initialize();
    Get<IEmpireService>().Setup(Record);
    Get<GameStateSignal>().Fire(GameState::BaseView);
    Standing.PlayerRank = EmpireRankTypeEnum::Unknown;
    Alerts.Active = {AlertTypeEnum::KickedFromEmpire};
    Get<UpdateEmpireCommandSignal>().Fire("home");
    PassFrames(20);
    EXPECT_EQ(Dialogs.Count, 0);
    EXPECT_EQ(Module(), GameState::BaseView);
    Get<GameStateSignal>().Fire(GameState::MappingView);
    PassFrames(0.2f);
    EXPECT_EQ(Dialogs.Count, 1);
    EXPECT_EQ(Module(), GameState::MappingView);
}

} // namespace
} // namespace Palvo

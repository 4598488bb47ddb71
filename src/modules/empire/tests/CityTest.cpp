#include "modules/empire/tests/CityFixture.h"

#include "engine/tools/ViewCheck.h"
#include "modules/empire/city/CityHudViewModel.h"
#include "modules/empire/city/EmpireCityViewCamera.h"
#include "world/IModels.h"

namespace Palvo {
namespace {

using State = EmpireCityState;
using Intent = EmpireCityEntryIntentEnum;
using Rank = EmpireRankTypeEnum;
using Building = ImperialBuildingTypeEnum;

struct CityTest : CityFixture {
    ImperialBuildingIdentifier& Find(Building type) {
        for (auto* building : Get<EmpireCityService>().GetCity().Value()->ImperialBuildingIdentifiers())
            if (building->ImperialBuildingType() == type) return *building;
        throw Error("The city has no " + ToString(type));
    }
    bool ShowsRuin(Building type) {
        const SceneObject& place = Find(type).Object();
        const bool isRuin = place.Child(ToString(type) + "Ruin")->IsActive();
        EXPECT_NE(isRuin, place.Child(ToString(type))->IsActive());
        return isRuin;
    }
    // One frame with these fingers.
    void Touch(std::vector<FrameTouch> fingers) {
        Input.Fingers = std::move(fingers);
        Frame(0.02f);
    }
    Vector2 ScreenOf(Building type) {
        const QVector3D place = Find(type).Object().Position() + QVector3D(0, CellSize, 0);
        return Get<EmpireCityViewCamera>().MainCamera().WorldToScreenPoint(place);
    }
    State TapOn(Building type) {
        const Vector2 place = ScreenOf(type);
        Touch({FakeInput::Finger(place, TouchPhase::Began)});
        Touch({FakeInput::Finger(place, TouchPhase::Ended)});
        Touch({});
        return Machine().CurrentState();
    }
};

TEST_F(CityTest, BeginsWithTheScreenThatThePlayerCameFor) {
    const auto event = std::make_shared<EventDetails>();
    event->StartAt = In(-60);
    event->EndAt = In(60);
    Standing.ActiveEvent = event;
    const struct {
        Intent From;
        State Screen;
        Rank PlayerRank = Rank::Lord;
    } visits[] = {{Intent::Default, State::Default},
                  {Intent::GoToEmpireDetailsView, State::EmpireDetail},
                  {Intent::GoToEmpireEventDetails, State::EmpireEventDetails},
                  {Intent::GoToUpcomingEmpireEvent, State::Default}, // it has begun
                  {Intent::GoToStrongholdWarEvent, State::StrongholdWar},
                  {Intent::GoToBattlestarShipmentView, State::BattleStarShipments},
                  {Intent(99), State::Default},
                  {Intent::Default, State::EmpireDetail, Rank::PendingRequest}};
    for (const auto& [from, screen, rank] : visits) {
        Standing.PlayerRank = rank;
        Enter(from);
        EXPECT_EQ(Machine().CurrentState(), screen) << ToString(from);
        EXPECT_FALSE(Loading.IsActive());
        EXPECT_EQ(Channels.Empire, "home");
        Leave();
        EXPECT_EQ(Channels.Empire, "");
    }
}

TEST_F(CityTest, LeadsAwayWhoHasNothingToSeeThere) {
    MapEntryIntentEnum wanted{};
    Get<MapEntryIntentSignal>().Subscribe(nullptr, [&](MapEntryIntentEnum intent) { wanted = intent; });
    const auto visit = [&] {
        Enter();
        EXPECT_FALSE(Loading.IsActive() &&
                     Get<GameStateSignal>().CurrentState() == GameState::EmpireCityView);
        EXPECT_EQ(Get<GameStateSignal>().CurrentState(), GameState::MappingView);
        Leave();
        EXPECT_FALSE(Loading.IsActive());
        return wanted;
    };
    Standing.PlayerRank = Rank::Unknown; // kicked
    Api.Get = [this] {
        PlayerRetrieve player;
        player.PlayerEmpireInfo = std::make_shared<PlayerEmpireInfo>(); // as it is by now
        return Answered(player);
    };
    EXPECT_EQ(visit(), MapEntryIntentEnum::GoToEmpires);
    EXPECT_EQ(Dialogs.Count, 0); // the map tells why
    Api.Get = [this] {
        PlayerRetrieve player;
        player.PlayerEmpireInfo = std::make_shared<PlayerEmpireInfo>(Record);
        return Answered(player);
    };
    // Their record still names the empire: among the others, the map would send them back.
    EXPECT_EQ(visit(), MapEntryIntentEnum::Default);

    Record.EmpireId.clear();
    EXPECT_EQ(visit(), MapEntryIntentEnum::Default);
    EXPECT_EQ(Dialogs.LastMessage, "Unable to view base");

    Record.EmpireId = "home";
    Empires.Get = [](const std::string&) { return Promise<Ref<EmpireRetrieve>>::Rejected(Error("No line")); };
    EXPECT_EQ(visit(), MapEntryIntentEnum::Default);
    EXPECT_EQ(Dialogs.Count, 2);
}

TEST_F(CityTest, AVisitThatEndsBeforeItHasLoadedOpensNothing) {
    Promise<Ref<EmpireRetrieve>> late;
    Empires.Get = [&](const std::string&) { return late; };
    Enter();
    EXPECT_TRUE(Loading.IsActive());
    Leave();
    EXPECT_FALSE(Loading.IsActive());
    late.Resolve(std::make_shared<EmpireRetrieve>(Standing));
    PassFrames(1);
    EXPECT_EQ(Machine().CurrentState(), State::None);
    EXPECT_EQ(Get<MainUIViewModel>().GetActiveViews().size(), 0);
}

TEST_F(CityTest, KeepsTheEmpireUntilTheServerTellsOfAChange) {
    EmpireCityService& city = Get<EmpireCityService>();
    Get<IEmpireService>().Setup(Record);
    Get<GameStateSignal>().Fire(GameState::EmpireCityView); // its buttons ask as well
    Get<SetEmpireCityServiceEmpireServiceEntrySignal>().Fire(nullptr);
    Promise<Ref<EmpireRetrieve>> slow;
    int requests = 0;
    Empires.Get = [&](const std::string&) { return ++requests, slow; };
    const auto first = city.GetEmpire(), second = city.GetEmpire();
    EXPECT_EQ(requests, 1);
    // What is on its way is out of date already: it is asked for once more.
    Get<UpdateEmpireCommandSignal>().Fire("home");
    const Promise<Ref<EmpireRetrieve>> old = std::exchange(slow, {});
    old.Resolve(std::make_shared<EmpireRetrieve>(Standing));
    EXPECT_TRUE(first.IsPending());
    EXPECT_EQ(requests, 2);
    slow.Resolve(std::make_shared<EmpireRetrieve>(Standing));
    ASSERT_TRUE(first.IsResolved() && second.IsResolved());
    city.GetEmpire();
    Get<UpdateEmpireCommandSignal>().Fire("another");
    EXPECT_EQ(requests, 2);
    Get<UpdateEmpireCommandSignal>().Fire("home");
    EXPECT_EQ(requests, 3);
    Record.EmpireId.clear();
    Get<IEmpireService>().Setup(Record);
    EXPECT_TRUE(city.GetEmpire().IsRejected()); // although it still knows one
}

TEST_F(CityTest, AsksForTheEmpireAtEachVisit) {
    Get<IEmpireService>().Setup(Record);
    Get<EmpireCityService>().GetEmpire(); // the player looks at it from the map
    Standing.Empire->EmpireFlagId = 7;
    Enter();
    EXPECT_EQ(Get<CityHudViewModel>().GetEmpireDetailsButton()->GetEmpireFlagId(), 7);
    Leave();
    const auto joined = Get<IEmpireService>().GetEmpire("home").Value();
    Requests = 0;
    Get<SetEmpireCityServiceEmpireServiceEntrySignal>().Fire(joined);
    Enter();
    EXPECT_EQ(Requests, 0);
}

TEST_F(CityTest, AFingerDragsTheCityToItsEdgesAndTwoZoom) {
    Enter();
    EmpireCityViewCamera& eye = Get<EmpireCityViewCamera>();
    const Camera& lens = eye.MainCamera();
    const QVector3D start = eye.Object().Position();
    const float farthest = lens.OrthographicSize();
    const auto drag = [&](Vector2 from, Vector2 to) {
        Touch({FakeInput::Finger(from, TouchPhase::Began)});
        for (int i = 1; i <= 5; ++i)
            Touch({FakeInput::Finger(from + (to - from) * (float(i) / 5), TouchPhase::Moved)});
    };
    const QVector3D held = lens.ScreenPointToGround({270, 480});
    drag({270, 480}, {290, 500});
    EXPECT_TRUE(eye.IsPanning);
    EXPECT_LT((lens.ScreenPointToGround({290, 500}) - held).length(), 0.5f);
    Ui.IsOver = true; // it goes on over the buttons
    Touch({FakeInput::Finger({300, 510}, TouchPhase::Moved)});
    EXPECT_LT((lens.ScreenPointToGround({300, 510}) - held).length(), 0.5f);
    Ui.IsOver = false;
    Touch({});
    EXPECT_FALSE(eye.IsPanning);

    for (const Vector2 way : {Vector2{250, 0}, Vector2{-250, 0}, Vector2{0, 450}, Vector2{0, -450}}) {
        for (int i = 0; i < 8; ++i) {
            drag(Vector2{270, 480} - way, Vector2{270, 480} + way);
            Touch({});
        }
        PassFrames(1);
        const QVector3D edge = eye.Object().Position();
        drag(Vector2{270, 480} - way, Vector2{270, 480} + way);
        Touch({});
        PassFrames(1);
        EXPECT_LT((eye.Object().Position() - edge).length(), 0.1f);
    }
    for (int i = 0; i < 100; ++i)
        Touch({FakeInput::Finger({170, 480}, TouchPhase::Moved, {-20, 0}),
               FakeInput::Finger({370, 480}, TouchPhase::Moved, {20, 0}, 1)});
    EXPECT_LT(lens.OrthographicSize(), farthest / 2);
    EXPECT_GT(lens.OrthographicSize(), 10);
    Touch({});
    Leave();
    Enter();
    EXPECT_EQ(eye.Object().Position(), start);
    EXPECT_EQ(lens.OrthographicSize(), farthest);
}

TEST_F(CityTest, ABuildingOpensWhatItIsForAndARuinAsksForGifts) {
    Standing.ImperialBuildingsUnlocked = {Building::ImperialVillage, Building::SpellLab};
    Enter();
    EXPECT_TRUE(ShowsRuin(Building::TradingHut));
    EXPECT_FALSE(ShowsRuin(Building::SpellLab));
    const struct {
        Building Type;
        State Screen;
    } doors[] = {{Building::TradingHut, State::BuildingRebuild},
                 {Building::ImperialVillage, State::Vault},
                 {Building::SpellLab, State::SpellCrafting},
                 {Building::ImperialPort, State::BuildingRebuild},
                 {Building::SummoningTree, State::BuildingRebuild}};
    for (const auto& [type, screen] : doors) {
        EXPECT_EQ(TapOn(type), screen) << ToString(type);
        EXPECT_EQ(TapOn(Building::SpellLab), screen); // behind a page nothing is tapped
        Machine().GoHome();
        Frame();
    }
    // A drag that begins on a building is no tap, nor is one with two fingers.
    const Vector2 place = ScreenOf(Building::SpellLab);
    Touch({FakeInput::Finger(place, TouchPhase::Began)});
    Touch({FakeInput::Finger(place + Vector2{0, 60}, TouchPhase::Moved)});
    Touch({FakeInput::Finger(place + Vector2{0, 60}, TouchPhase::Ended)});
    Touch({});
    EXPECT_EQ(Machine().CurrentState(), State::Default);
}

TEST_F(CityTest, ARuinBecomesABuildingBeforeThePlayer) {
    Enter();
    PassFrames(2);
    // While they watch: the badge comes with the empire.
    Alerts.Active = {AlertTypeEnum::ImperialTradingHutUnlocked};
    Standing.ImperialBuildingsUnlocked = {Building::TradingHut};
    Alerts.OnAlertIconActivated.Raise(AlertTypeEnum::ImperialTradingHutUnlocked);
    Get<UpdateEmpireCommandSignal>().Fire("home");
    EXPECT_TRUE(ShowsRuin(Building::TradingHut));
    EXPECT_TRUE(Alerts.Active.empty()); // once
    EXPECT_EQ(Dialogs.LastMessage, "ImperialBuilding Rebuilt!");
    PassFrames(1.5f);
    EXPECT_FALSE(ShowsRuin(Building::TradingHut));

    // While they were away: two, of which one is left out when they go.
    Leave();
    Standing.ImperialBuildingsUnlocked = {Building::TradingHut, Building::SpellLab, Building::ImperialPort};
    Alerts.Active = {AlertTypeEnum::ImperialSpellLabUnlocked, AlertTypeEnum::ImperialPortUnlocked};
    Enter();
    EXPECT_TRUE(ShowsRuin(Building::SpellLab));
    EXPECT_TRUE(ShowsRuin(Building::ImperialPort));
    PassFrames(1.3f);
    Machine().Open("Chat");
    Frame();
    EXPECT_TRUE(ShowsRuin(Building::SpellLab)); // until they are back
    EXPECT_FALSE(ShowsRuin(Building::ImperialPort));
    EXPECT_EQ(Alerts.Active, std::set{AlertTypeEnum::ImperialSpellLabUnlocked});
    Standing.ImperialBuildingsUnlocked.push_back(Building::SummoningTree);
    Alerts.Active.insert(AlertTypeEnum::ImperialSummoningTreeUnlocked);
    Alerts.OnAlertIconActivated.Raise(AlertTypeEnum::ImperialSummoningTreeUnlocked);
    Get<UpdateEmpireCommandSignal>().Fire("home");
    PassFrames(1);
    EXPECT_TRUE(ShowsRuin(Building::SummoningTree));
    Machine().GoHome();
    PassFrames(6);
    EXPECT_FALSE(ShowsRuin(Building::SpellLab));
    EXPECT_FALSE(ShowsRuin(Building::SummoningTree));
    EXPECT_TRUE(Alerts.Active.empty());
}

TEST_F(CityTest, ItsButtonsFollowTheEmpire) {
    Standing.Empire->EmpireFlagId = 3;
    CityHudViewModel& hud = Get<CityHudViewModel>();
    Enter();
    EXPECT_EQ(hud.GetEmpireDetailsButton()->GetEmpireFlagId(), 3);
    EXPECT_FALSE(hud.GetChatButton()->GetCanViewChat()); // a rank without rights
    Leave();
    Standing.Empire->RankRolesGranted = {{Rank::Lord, {EmpireRoleTypeEnum::ViewChat}}};
    Standing.ActiveRevolt = std::make_shared<RevoltDetails>();
    Standing.ActiveRevolt->EndAt = In(3600);
    Enter();
    EXPECT_TRUE(hud.GetChatButton()->GetCanViewChat());
    EXPECT_TRUE(hud.GetRevoltButton()->GetHasRevolt());
    EXPECT_EQ(hud.GetRevoltButton()->GetTimeLeft(), Standing.ActiveRevolt->EndAt);
    EXPECT_EQ(ViewFaults(hud), "");
}

} // namespace
} // namespace Palvo

#include "battle/BattleFactory.h"
#include "battle/BattleInputJson.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/contracts/InputEvents.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/battle/BattleFactoryBattleHandler.h"
#include "modules/base/battle/EnemyResources.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/SimpleBattlePositioner.h"
#include "modules/base/battle/hud/BattleHudViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/data/tests/NoBaseViewer.h"
#include "modules/base/view/tests/BaseViewFakes.h"
#include "screens/tests/BindTravel.h"
#include "stores/base/BaseSignals.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/tests/FakeSounds.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <random>
#include <thread>

namespace Palvo {
namespace {

using namespace Battle;

BattleInput ReadSample(const std::string& name) {
    std::ifstream file(CONTENT_FOLDER "/battles/" + name + ".json", std::ios::binary);
    return ReadBattleInput(std::string(std::istreambuf_iterator<char>(file), {}));
}

struct SilentCounter : ICountLerpController {
    Promise<> CountTo(Owner*, std::function<void(int32_t)> set, int32_t, int32_t to, float) override {
        return set(to), Promise<>::Resolved();
    }
    Promise<> CountTo(Owner*, std::function<void(Decimal)> set, Decimal, Decimal to, float) override {
        return set(to), Promise<>::Resolved();
    }
};

struct PlainHud : BattleHudViewModel {
    PlainHud(ICountLerpController& counter, OnBattleItemTypeSelectedSignal& selected)
        : BattleHudViewModel(counter, selected) {}
    void ShowTime(float, float) override {}
    void ShowLoot(ItemTypeEnum, int) override {}
};

struct SampleBattle : IBattleKind {
    BattleInput Input;
    BattleHudViewModel& Shown;
    SampleBattle(BattleInput input, BattleHudViewModel& hud) : Input(std::move(input)), Shown(hud) {}
    bool IsFor(EntryIntentEnum) override { return true; }
    Promise<BattleInput> CreateBattleInput() override { return Promise<BattleInput>::Resolved(Input); }
    BattleHudViewModel* Hud() override { return &Shown; }
    bool HasStars() override { return true; }
    void BeforeStep(IBattle&) override {}
    Promise<std::optional<BattleResult>> FinishBattle(IBattle& battle) override {
        BattleResult result;
        result.Outcome = result.Status = battle.BattleOutcome();
        return Promise<std::optional<BattleResult>>::Resolved(result);
    }
};

// Keeps what it was given.
struct RecordingViews : IBattleViews {
    struct Frame {
        BattleSnapshot Snapshot;
        std::vector<BattleAttack> Attacks;
        size_t FirstTargets;
    };
    std::vector<Frame> Frames;
    bool KeepsAll = false;
    int Begun = 0, Ended = 0;

    void Begin(const BattleFrame& frame) override { ++Begun, Show(frame); }
    void Show(const BattleFrame& frame) override {
        if (!KeepsAll) Frames.clear();
        Frames.push_back({frame.Snapshot, frame.Attacks, frame.FirstTargets.size()});
    }
    void AddSpell(const BattleSpellEntry&, const SpellLevelStat&) override {}
    void AddSummoningTree(Cell, float) override {}
    void End() override { ++Ended; }
    void SetOutlined(bool) override {}
    void ShowDeploymentRing(GridPosition) override {}
};

struct BattleDriverTest : testing::Test {
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    SilentCounter Counter;
    OnBattleItemTypeSelectedSignal Selected;
    PlainHud Hud{Counter, Selected};
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;
    BattleStarsViewModel Stars{Sounds, SoundService};
    BaseViewStateSignal States;
    Container Ways;
    Travel& Way = (BindTravel(Ways), Ways.Resolve<Travel>());
    VictoryViewModel Victory{Way, States, Sounds, SoundService};
    NoBaseViewer Base;
    SimpleBattlePositioner Positioner{Base};
    FakeBaseProvider Provider;
    BaseInfoSignal BaseInfo;
    EnemyResources Loot{BaseInfo};
    RecordingViews Views;
    std::unique_ptr<SampleBattle> Kind;
    InputEvents Input;
    std::unique_ptr<BattleFactoryBattleHandler> Handler;

    Promise<> Begin(const BattleInput& input) {
        Kind = std::make_unique<SampleBattle>(input, Hud);
        Handler = std::make_unique<BattleFactoryBattleHandler>(BattleFactoryBattleHandler::Needs{
            {Kind.get()}, Views, Positioner, Provider, Time, Timers, Stars, Victory, Loot, States, Input});
        return Handler->InitializeBattle();
    }
    void Start(const BattleInput& input) { ASSERT_TRUE(Begin(input).IsResolved()); }
    void PassFrame(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
        Handler->Tick();
    }
    bool IsOver() const { return Views.Frames.back().Snapshot.BattleState == BattleState::Finished; }
};

TEST_F(BattleDriverTest, EndsAsTheBattleDoesAlone) {
    for (const char* name : {"stronghold", "village", "surrender"}) {
        const BattleInput input = ReadSample(name);
        const auto alone = BattleFactory::CreateBattle(input, Time.Utc);
        auto expected = alone->Snapshot(); // from now on there are some
        while (alone->BattleState() != BattleState::Finished) alone->Tick(1 / 60.0f);
        expected = alone->Snapshot();

        // Frames do not wait for steps, so that some steps get a great deal of time.
        for (const float timeScale : {1.0f, 2.0f}) {
            SCOPED_TRACE(testing::Message() << name << " at speed " << timeScale);
            Start(input);
            Handler->SetBattleTimeScale(timeScale);
            std::minstd_rand random(7);
            while (!IsOver()) {
                PassFrame(float(6 + random() % 55) / 1000);
                if (random() % 4 == 0) std::this_thread::yield();
            }
            const BattleSnapshot& shown = Views.Frames.back().Snapshot;
            EXPECT_EQ(shown.BattleOutcome, expected->BattleOutcome);
            EXPECT_EQ(shown.DestructionPercentage, expected->DestructionPercentage);
            for (const auto& [type, amount] : expected->ResourcesPlundered)
                EXPECT_EQ(shown.ResourcesPlundered.At(type), amount);
            const auto expectEqual = [](const auto& one, const auto& other) {
                ASSERT_EQ(one.size(), other.size());
                for (size_t i = 0; i < one.size(); ++i) EXPECT_EQ(one[i].CurHealth, other[i].CurHealth) << i;
            };
            expectEqual(shown.AttackingUnits, expected->AttackingUnits);
            expectEqual(shown.DefendingUnits, expected->DefendingUnits);
            expectEqual(shown.Buildings, expected->Buildings);
        }
    }
}

// Arrows arrive in the frame in which somebody is hurt.
TEST_F(BattleDriverTest, TellsWhenAttacksLand) {
    Start(ReadSample("stronghold"));
    Views.KeepsAll = true;
    while (!IsOver()) {
        PassFrame(1 / 60.0f);
        std::this_thread::sleep_for(std::chrono::microseconds(300)); // a step takes less
    }
    const auto healthOf = [](const BattleSnapshot& snapshot, const IBattleEntry* entry) {
        for (const auto& building : snapshot.Buildings)
            if (building.Entry == entry) return building.CurHealth;
        return -1.0f;
    };
    size_t aimed = 0, deployed = 0;
    for (const auto& frame : Views.Frames) {
        aimed += frame.FirstTargets;
        EXPECT_GE(aimed, std::exchange(deployed, frame.Snapshot.AttackingUnits.size()))
            << "new troops aim at once";
    }
    int landed = 0, missed = 0;
    for (const auto& frame : Views.Frames)
        for (const BattleAttack& attack : frame.Attacks) {
            ASSERT_TRUE(attack.Target) << "nobody would see it";
            const auto after = std::find_if(Views.Frames.begin(), Views.Frames.end(), [&](const auto& later) {
                return later.Snapshot.CurBattleTime >= attack.LandsAt;
            });
            if (after == Views.Frames.end()) continue;
            const float before = healthOf((after - 1)->Snapshot, attack.Target);
            if (before <= 0) continue; // no building, or a ruin by then
            ++(healthOf(after->Snapshot, attack.Target) < before ? landed : missed);
        }
    EXPECT_GT(landed, 100);
    EXPECT_LT(missed, landed / 20); // whose attacker died first
}

// Whatever a stored battle holds, the player sees what there is to see and can leave.
TEST_F(BattleDriverTest, SurvivesBrokenRecords) {
    using Change = void (*)(BattleInput&);
    const std::pair<const char*, Change> changes[] = {
        {"an unknown troop",
         [](BattleInput& input) { input.UnitsAddedDuringBattle[0].TroopType = TroopTypeEnum(999); }},
        {"an unknown spell",
         [](BattleInput& input) {
             input.SpellsAddedDuringBattle.push_back({SpellTypeEnum(999), 1, {9, 9}});
         }},
        {"an unknown building",
         [](BattleInput& input) {
             input.BattleBuildingEntries[0].BuildingType = ParcelBuildingTypeEnum(999);
         }},
        {"no buildings", [](BattleInput& input) { input.BattleBuildingEntries.clear(); }},
        {"5,000 troops",
         [](BattleInput& input) {
             while (input.UnitsAddedDuringBattle.size() < 5000)
                 input.UnitsAddedDuringBattle.push_back(input.UnitsAddedDuringBattle[0]);
         }},
    };
    for (const auto& [name, change] : changes) {
        SCOPED_TRACE(name);
        BattleInput input = ReadSample("village");
        change(input);
        EXPECT_FALSE(Begin(input).IsPending());
        for (int i = 0; i < 30; ++i) {
            PassFrame(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        Handler->DeinitializeBattle();
    }
}

TEST_F(BattleDriverTest, CanBeLeftAndBeginsAnew) {
    Start(ReadSample("stronghold"));
    while (Stars.StarsToFinishMoving() == 0) PassFrame(0.1f);
    EXPECT_EQ(Stars.GetStarBannerText().toStdString(), "Majority Cleared");
    Handler->DeinitializeBattle(); // with a step on its way, and a banner on show
    Handler->DeinitializeBattle();
    EXPECT_EQ(Views.Ended, 1);
    PassFrame(0.1f);

    ASSERT_TRUE(Handler->InitializeBattle().IsResolved());
    EXPECT_EQ(Stars.StarsToFinishMoving(), 0);
    States.Fire(BaseViewState::BattleReplay);
    while (States.CurrentState() != BaseViewState::Victory) {
        PassFrame(0.1f);
        while (Stars.StarsToFinishMoving() > 0 && IsOver()) { // as the view calls back
            Stars.LightNextStar();
            Stars.SetStarFinishedMoving();
            Stars.SetCanShowNextBanner();
        }
    }
    EXPECT_TRUE(Victory.GetIsVictory());
    EXPECT_TRUE(Victory.GetFirstStarIsLit());
    EXPECT_EQ(Views.Ended, 2);
}

} // namespace
} // namespace Palvo

#include "army/Army.h"
#include "tests/ClientOnServer.h"

#include "api/records/army/Army.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "foundation/tests/FakeTutorial.h"
#include "screens/Navigator.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/army/InstallArmy.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "screens/tests/BindTravel.h"
#include "stores/army/IArmyProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeSounds.h"
#include "ui/toolkit/EventSoundHandler.h"

#include <random>

namespace LocalServer {
namespace {

using enum TroopTypeEnum;

struct FakeSpeedUps : ISpeedUpService {
    Answer SpeedUpBuildingUpgrade(bool, const Ref<ParcelBuilding>&, InventoryItemTypeEnum) override {
        return {};
    }
    Answer SpeedUpRecruitment(bool, InventoryItemTypeEnum) override { return {}; }
    Promise<bool> CanFinish(SpeedupTargetTypeEnum, DateTime, InventoryItemTypeEnum) override { return {}; }
};

struct ScreenFakes {
    FakeTutorial Tutorial;
    FakeSpeedUps SpeedUps;
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;

    void Install(Container& services) {
        services.Bind<ITutorialService>().ToInstance(Tutorial);
        services.Bind<ISpeedUpService>().ToInstance(SpeedUps);
        services.Bind<ISoundProvider>().ToInstance(Sounds);
        services.Bind<ISoundService>().ToInstance(SoundService);
        services.BindEach<Navigator, EventSoundHandler, ErrorNotices>();
        BindTravel(services);
        InstallArmy(services);
    }
};

// The barracks as the player taps them, and the server far away.
struct BarracksOnServerTest : ScreenFakes, ClientOnServer {
    BarracksViewModel& Barracks = Services.Resolve<BarracksViewModel>();
    BarracksRecruitingQueueViewModel& Queue = *Barracks.GetBarracksRecruitingQueueViewModel();

    BarracksOnServerTest() : ClientOnServer([this](Container& services) { Install(services); }) {
        ControlArmy(Game, Player, {{"give", "Raider:1"}});
        Give(Player, ItemTypeEnum::Gold, 5000);
        Services.Resolve<IPlayerInventory>().Setup();
        Barracks.Initialize();
        Pass(1);
    }

    RecruitListEntryViewModel& Recruit(TroopTypeEnum troop) {
        for (const auto& entry : Barracks.RecruitListEntries())
            if (entry->Troop() == troop) return *entry;
        throw Error("The barracks do not list " + ToString(troop));
    }
    int32_t Gold() {
        return Services.Resolve<IPlayerInventory>()
            .GetResourceItem(ResourceItemTypeEnum::Gold)
            .Value()
            .ResourceValue;
    }
    std::vector<Ref<BarrackUnit>> Training() const {
        std::vector<Ref<BarrackUnit>> units;
        const auto add = [&](const NowRecruitingListEntryViewModel& entry) {
            units.insert(units.end(), entry.BarrackUnits().begin(), entry.BarrackUnits().end());
        };
        if (Queue.GetCurrentlyRecruiting()) add(*Queue.GetCurrentlyRecruiting());
        for (ViewModel* entry : Queue.NowRecruitingListEntries().Rows())
            add(static_cast<const NowRecruitingListEntryViewModel&>(*entry));
        return units;
    }
    // Everything that the player sees of the army, or the server keeps of it.
    std::string Shown() {
        std::string text =
            std::to_string(Gold()) + " gold, size " + std::to_string(int(Barracks.GetArmySize()));
        for (const auto& unit : Training()) text += " " + unit->Id;
        std::map<TroopTypeEnum, int> ready;
        for (const auto& entry : Barracks.ArmyListEntries())
            ready[entry->Troop()] = entry->GetSoldierAmount();
        for (const auto& [troop, count] : ready) text += " " + ToString(troop) + std::to_string(count);
        for (const auto& entry : Barracks.SpellRecruitListEntries())
            if (entry->GetIsEquipped()) text += " " + ToString(entry->Spell());
        return text;
    }
    std::string Kept() {
        CatchUp(Player, Game.Now());
        std::string text = std::to_string(AmountOf(Player, ItemTypeEnum::Gold)) + " gold, size " +
                           std::to_string(AmountOf(Player, ItemTypeEnum::Troop));
        for (const BarrackUnitProto& unit : Player.TrainingTroops) text += " " + *unit.Id;
        std::map<TroopTypeEnum, int> ready;
        for (const BarrackUnitProto& unit : Player.AvailableTroops) ++ready[TroopTypeEnum(unit.UnitType)];
        for (const auto& [troop, count] : ready) text += " " + ToString(troop) + std::to_string(count);
        for (const SpellTypeEnum spell : PlayersSpells())
            if (ItemOf(Player, ItemTypeEnum(spell)).IsEquipped) text += " " + ToString(spell);
        return text;
    }
};

TEST_F(BarracksOnServerTest, AnswersATapBeforeTheServerDoes) {
    const int32_t gold = Gold();
    const float size = Barracks.GetArmySize();
    Transport.Respond = nullptr;
    for (const TroopTypeEnum troop : {Axeman, Axeman, Archer}) Recruit(troop).OnRecruitIconPressed();
    EXPECT_EQ(Barracks.GetArmySize(), size + 3);
    EXPECT_EQ(Queue.GetCurrentlyRecruiting()->GetSoldierAmount(), 2);
    EXPECT_EQ(Queue.NowRecruitingListEntries().Count(), 1);
    EXPECT_FALSE(Queue.GetCurrentlyRecruiting()->GetCanClickMinus());
    Transport.Respond = [this](const HttpRequest& request) { return Answer(request); };
    Pass(1);
    EXPECT_EQ(Gold(), gold - 2 * 50 - 80);
    EXPECT_EQ(Training().size(), 3u);
    EXPECT_EQ(Shown(), Kept());
    Pass(41);
    EXPECT_EQ(Queue.GetCurrentlyRecruiting()->GetMercenaryType(), int(Archer));
    EXPECT_EQ(Shown(), Kept());
}

TEST_F(BarracksOnServerTest, KeepsWhoIsASoldierAfterASpeedUp) {
    const size_t soldiers = Player.AvailableTroops.size();
    Recruit(Axeman).OnRecruitIconPressed();
    Pass(1);
    SpeedUps.Orders.Begin("");
    Queue.GetCurrentlyRecruiting()->OnMinusPressed();
    Pass(20);
    SpeedUps.Orders.End("");
    Pass(1);
    EXPECT_EQ(Shown(), Kept());
    EXPECT_EQ(Player.AvailableTroops.size(), soldiers + 1);
}

TEST_F(BarracksOnServerTest, TellsWhyACardIsRefused) {
    const auto refusal = [&](TroopTypeEnum troop) {
        Dialogs.LastMessage.clear();
        Recruit(troop).OnRecruitIconPressed();
        return Dialogs.LastMessage;
    };
    EXPECT_EQ(refusal(Dragon), "This troop has not been discovered.");
    for (int i = 0; i < 4; ++i) Recruit(Ram).OnRecruitIconPressed(); // 4 spaces each
    EXPECT_EQ(refusal(Ram), "Upgrade Barracks to increase army size! Ram requires 4 army space");
    Give(Player, ItemTypeEnum::Gold, -100'000);
    Services.Resolve<IPlayerInventory>().Setup();
    EXPECT_EQ(refusal(Axeman), "Not enough gold");
}

TEST_F(BarracksOnServerTest, RecruitsTheFallenForTheirOwnPrice) {
    ControlArmy(Game, Player, {{"fallen", "Axeman:2,Ram:1"}});
    Barracks.FormationsTabPressed();
    ASSERT_TRUE(Barracks.GetFallenArmyRecruitable());
    const int32_t gold = Gold();
    const float size = Barracks.GetArmySize();
    Barracks.OnRecruitFallenTroopsButtonPressed();
    EXPECT_EQ(Barracks.GetArmySize(), size + 6);
    EXPECT_EQ(Gold(), gold - (2 * 50 + 300) * 8 / 10);
    Pass(1);
    EXPECT_EQ(Shown(), Kept());
    Barracks.FormationsTabPressed();
    EXPECT_TRUE(Barracks.GetHasFallenArmy());
    EXPECT_FALSE(Barracks.GetFallenArmyRecruitable());
}

TEST_F(BarracksOnServerTest, PresentsEachNewCardOnce) {
    ControlArmy(Game, Player, {{"give", "Wartlock:1,RageSpell:1"}});
    Services.Resolve<IPlayerInventory>().Setup();
    Barracks.Initialize();
    EXPECT_FALSE(Recruit(Wartlock).GetAvailable());
    int finished = 0;
    Barracks.NewCardAnimationFinishedHandler.Subscribe(nullptr, [&] { ++finished; });
    Barracks.CheckNewCards();
    EXPECT_EQ(Barracks.GetNewTroop(), int(Wartlock));
    Barracks.PlayNewTroopSound();
    EXPECT_EQ(SoundService.Played, std::vector<std::string>{"PlacedSounds"});
    Barracks.OnCardAnimationFinished();
    EXPECT_TRUE(Recruit(Wartlock).GetAvailable());
    EXPECT_TRUE(Barracks.GetIsSpell());
    Barracks.PlayNewTroopSound();
    EXPECT_EQ(SoundService.Played.back(), "RageSpellSound");
    Barracks.OnCardAnimationFinished();
    EXPECT_FALSE(Barracks.GetBlockUI());
    EXPECT_EQ(finished, 3);
    Services.Resolve<IArmyProvider>().Setup(); // as after a restart
    Barracks.Initialize();
    Barracks.CheckNewCards();
    EXPECT_FALSE(Barracks.GetBlockUI());
}

// Answers come late and out of order, and some never.
struct FarServerTest : BarracksOnServerTest, testing::WithParamInterface<int> {
    struct Answering {
        size_t Request;
        DateTime At;
        HttpResponse Response;
    };
    std::mt19937 Chance{unsigned(GetParam())};
    std::vector<Answering> OnTheWay;
    size_t Known = 0;

    int Pick(int count) { return int(Chance() % unsigned(count)); }
    void Carry() {
        for (Known = std::max(Known, size_t(0)); Known < Transport.Requests.size(); ++Known) {
            if (!Transport.Responses[Known].IsPending()) continue;
            const int fate = Pick(12);
            Line = fate == 0   ? Connection::LosesAnswers
                   : fate == 1 ? Connection::LosesRequests
                               : Connection::Works;
            OnTheWay.push_back({Known, Time.Utc + TimeSpan::FromSeconds(0.25 * Pick(12)),
                                Answer(HttpRequest(Transport.Requests[Known]))});
        }
        for (size_t i = 0; i < OnTheWay.size();) {
            if (OnTheWay[i].At > Time.Utc) {
                ++i;
                continue;
            }
            const Answering answer = OnTheWay[i];
            OnTheWay.erase(OnTheWay.begin() + ptrdiff_t(i));
            Promise(Transport.Responses[answer.Request]).Resolve(answer.Response);
        }
    }
    void Wait(int frames) {
        for (int i = 0; i < frames; ++i) {
            Pass(0.25f);
            Carry();
        }
    }
    void Tap() {
        const auto any = [&](auto& rows) {
            return rows.Count() ? &rows[size_t(Pick(int(rows.Count())))] : nullptr;
        };
        switch (Pick(6)) {
        case 0:
            if (auto* first = Queue.GetCurrentlyRecruiting()) first->OnMinusPressed();
            break;
        case 1:
            if (auto* entry = any(Barracks.ArmyListEntries())) entry->OnMinusButtonPressed();
            break;
        case 2:
            if (auto* entry = any(Barracks.EquippedSpellEntries())) entry->UnequipButtonPressed();
            break;
        case 3:
            any(Barracks.SpellRecruitListEntries())->OnEquipIconPressed();
            break;
        default:
            any(Barracks.RecruitListEntries())->OnRecruitIconPressed();
        }
    }
};

TEST_P(FarServerTest, AgreesWithTheServerInTheEnd) {
    Transport.Respond = nullptr;
    Known = Transport.Requests.size();
    for (int tap = 0; tap < 50; ++tap) {
        Tap();
        Wait(Pick(4));
    }
    Wait(200);
    Line = Connection::Works;
    Transport.Respond = [this](const HttpRequest& request) { return Answer(request); };
    Pass(2);
    EXPECT_EQ(Shown(), Kept());
}

INSTANTIATE_TEST_SUITE_P(Seeds, FarServerTest, testing::Range(0, 20));

} // namespace
} // namespace LocalServer

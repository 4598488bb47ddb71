#include "protocol/messages/Army.h"
#include "api/records/inventory/Inventory.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using Units = IArmyProvider::BarrackUnits;

struct ArmyTest : StoreFixture {
    using enum TroopTypeEnum;

    ArmyProviderBridge Troops{Api, Logout, Timers};
    std::string Heard;

    ArmyTest() {
        Troops.OnAvailableBarrackUnitsChanged.Subscribe(nullptr, [this](const Units& units) {
            Heard += "available:" + Ids(units) + " ";
            Troops.GetRecruitingBarrackUnits(); // a screen that asks for more at once
        });
        Troops.OnRecruitingBarrackUnitsChanged.Subscribe(
            nullptr, [this](const Units& units) { Heard += "recruiting:" + Ids(units) + " "; });
    }
    static std::string Ids(const Units& units) {
        std::string ids;
        for (const Ref<BarrackUnit>& unit : units) ids += unit->Id;
        return ids;
    }
    Ref<BarrackUnit> Unit(const char* id, double seconds, TroopTypeEnum type = Axeman) const {
        return std::make_shared<BarrackUnit>(BarrackUnit{type, In(seconds), In(0), id});
    }
    Ref<Army> With(Units available, Units training) const {
        const auto army = std::make_shared<Army>();
        army->AvailableTroopUnits = std::move(available);
        army->TrainingTroopUnits = std::move(training);
        army->TroopStats[Axeman].Add(1, TroopUnit());
        army->PlayerBarracks = {Barrack("one", -1), Barrack("two", 60)};
        return army;
    }
    Ref<PlayerBarrack> Barrack(const char* id, double seconds) const {
        return std::make_shared<PlayerBarrack>(PlayerBarrack{id, In(seconds)});
    }
};

TEST_F(ArmyTest, MovesRecruitsAsTheyFinish) {
    Troops.Setup(With({Unit("a", 0)}, {Unit("c", 10), Unit("b", 5)}));
    Heard.clear();
    Pass(4);
    EXPECT_EQ(Heard, "");
    Pass(1);
    EXPECT_EQ(Heard, "available:ab recruiting:c ");
    EXPECT_EQ(Ids(Troops.GetAvailableBarrackUnits().Value()), "ab");
    Heard.clear();
    Pass(5);
    EXPECT_EQ(Heard, "available:abc recruiting: ");
}

TEST_F(ArmyTest, FinishesRecruitsForRunesUnlessTheServerRefuses) {
    Troops.Setup(With({Unit("a", 0)}, {Unit("b", 50)}));
    Promise<Ref<Army>> answer;
    Api.Army.Troops.Recruit.Complete.Put = [&] { return answer; };
    Heard.clear();
    const auto refused = Troops.ApplyRunesOnRecruitingBarrackUnits();
    EXPECT_EQ(Heard, "available:ab recruiting: ");
    Heard.clear();
    answer.Reject(Error("no runes"));
    EXPECT_EQ(Complaint(refused), "no runes");
    EXPECT_EQ(Heard, "available:a recruiting:b ");

    answer = {};
    const auto finished = Troops.ApplyRunesOnRecruitingBarrackUnits();
    answer.Resolve(std::make_shared<Army>(Army{{Unit("a", 0), Unit("b", 0)}, {}}));
    EXPECT_TRUE(finished.Value()->TroopStats.Contains(Axeman));
    EXPECT_TRUE(Troops.IsUnit(ItemTypeEnum::Axeman).Value());
}

TEST_F(ArmyTest, SendsItsCommands) {
    AddTroopsProtoRequest recruited;
    std::string dismissed;
    Api.Army.Troops.Recruit.Put = [&](const AddTroopsProtoRequest& request) {
        recruited = request;
        return Promise<Ref<Army>>::Resolved(With({}, {Unit("n", 5, Archer)}));
    };
    Api.Army.Troops.Delete = [&](const std::string& id) {
        dismissed += id;
        return Promise<Ref<Army>>::Resolved(With({}, {}));
    };
    Troops.CreateBarrackUnits({Archer, Archer}, ArmyFormationEnum(2));
    EXPECT_THAT(recruited.TroopTypes, testing::ElementsAre(12, 12));
    EXPECT_EQ(recruited.FormationTypeUsed, 2u);
    EXPECT_EQ(Complaint(Troops.RemoveAvailableBarrackUnit(Archer)),
              "No available barrack unit of type Archer found");
    EXPECT_TRUE(Troops.RemoveRecruitingBarrackUnit("").IsRejected());
    Pass(5);
    Troops.RemoveAvailableBarrackUnit(Archer);
    EXPECT_EQ(dismissed, "n");
}

TEST_F(ArmyTest, LearnsWhoHasComeAndGoneWhenTheAnswerIsLost) {
    for (const bool isDone : {true, false}) {
        Troops.Setup(With({Unit("a", 0)}, {}));
        Api.Army.Troops.Recruit.Put = [](const AddTroopsProtoRequest&) {
            return Promise<Ref<Army>>::Rejected(HTTPErrorException(0, "silence"));
        };
        Api.Inventory.Get = [&] {
            InventoryRetrieve answer;
            answer.Army =
                isDone ? With({Unit("a", 0)}, {Unit("n", 5), Unit("o", 9)}) : With({Unit("a", 0)}, {});
            return Answered(answer);
        };
        const auto recruited = Troops.CreateBarrackUnits({Axeman, Axeman}, ArmyFormationEnum::None);
        EXPECT_EQ(recruited.IsResolved(), isDone);
        recruited.Catch(nullptr, [](const std::exception&) {});

        Api.Army.Troops.Delete = [](const std::string&) { // asked a second time
            return Promise<Ref<Army>>::Rejected(
                ApiResponseException(ErrorTypeEnum::AvailableTroopToRemoveNotFoundException));
        };
        const auto dismissed = Troops.RemoveRecruitingBarrackUnit("n");
        EXPECT_EQ(dismissed.IsResolved(), !isDone);
        dismissed.Catch(nullptr, [](const std::exception&) {});
    }
}

// The server is silent for a while, and then nobody knows whether it has recruited them.
TEST_F(ArmyTest, RecruitsTheSameAgainForWhoeverHasSeenThemJoin) {
    for (const bool haveSeen : {false, true}) {
        int sent = 0;
        bool isSilent = true;
        const Ref<Army> joined = With({Unit("a", 0)}, {Unit(haveSeen ? "n" : "m", 900)});
        Troops.Setup(With({Unit("a", 0)}, {}));
        Api.Army.Troops.Recruit.Put = [&](const AddTroopsProtoRequest&) {
            ++sent;
            return isSilent ? Promise<Ref<Army>>::Rejected(HTTPErrorException(0, "silence"))
                            : Answered(*joined);
        };
        Api.Inventory.Get = [&] {
            if (isSilent) return Promise<Ref<InventoryRetrieve>>::Rejected(HTTPErrorException(0, "silence"));
            InventoryRetrieve answer;
            answer.Army = joined;
            return Answered(answer);
        };
        const auto recruit = [&] { return Troops.CreateBarrackUnits({Axeman}, ArmyFormationEnum::None); };
        EXPECT_EQ(Complaint(recruit()), "silence");
        isSilent = false;
        if (haveSeen) Troops.Setup(joined);
        EXPECT_TRUE(recruit().IsResolved());
        EXPECT_EQ(sent, haveSeen ? 2 : 1);
    }
}

TEST_F(ArmyTest, KnowsFiguresBarracksAndPresentedTroops) {
    const auto early = Troops.GetTroopStat(Axeman, 4);
    EXPECT_TRUE(early.IsPending());
    Troops.Setup(With({}, {}));
    EXPECT_EQ(Complaint(early), "No stats for Axeman at level 4!");
    EXPECT_EQ(Complaint(Troops.GetTroopStat(Archer, 1)), "No stats for troop!");
    EXPECT_FALSE(Troops.IsUnit(ItemTypeEnum::HealSpell).Value());

    EXPECT_EQ(Troops.GetActiveBarrackCount().Value(), 1u);
    Troops.UpdateBarrack(Barrack("two", -1));
    EXPECT_EQ(Troops.GetActiveBarrackCount().Value(), 2u);

    bool isRefused = true;
    Api.InBarracks.Put = [&](ItemTypeEnum) {
        return isRefused ? Promise<>::Rejected(Error("refused")) : Promise<>::Resolved();
    };
    EXPECT_EQ(Complaint(Troops.SetTroopInBarracks(ItemTypeEnum::Axeman, true)), "refused");
    EXPECT_FALSE(Troops.IsTroopInBarracks(ItemTypeEnum::Axeman).Value());
    isRefused = false;
    Troops.SetTroopInBarracks(ItemTypeEnum::Axeman, true);
    EXPECT_TRUE(Troops.IsTroopInBarracks(ItemTypeEnum::Axeman).Value());
}

TEST_F(ArmyTest, EquipsSpells) {
    struct : FakePlayerInventory {
        Ref<InventoryItemStats> Stats = std::make_shared<InventoryItemStats>();
        std::vector<InventoryItem> Items;
        Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum) override {
            return Promise<Ref<InventoryItemStats>>::Resolved(Stats);
        }
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(Items);
        }
    } inventory;
    inventory.Stats->SpellStats[SpellTypeEnum::HealSpell].Add(1, SpellLevelStat());
    inventory.Stats->SpellStats[SpellTypeEnum::RageSpell].Add(1, SpellLevelStat());
    for (const auto& [type, count] :
         {std::pair(InventoryItemTypeEnum::HealSpell, 2u), std::pair(InventoryItemTypeEnum::RageSpell, 0u),
          std::pair(InventoryItemTypeEnum::Axeman, 5u)})
        inventory.Items.push_back({type, count, 1, true});
    SpellServiceBridge spells(inventory, Api);
    ASSERT_EQ(spells.GetEquippedSpells().Value().size(), 1u);
    EXPECT_TRUE(spells.IsSpell(ItemTypeEnum::HealSpell).Value());
    EXPECT_FALSE(spells.IsSpell(ItemTypeEnum::Axeman).Value());
    EXPECT_EQ(Complaint(spells.GetSpellStat(SpellTypeEnum::HealSpell, 99)),
              "No spell stats for spell type HealSpell at level 99");

    spells.OnSpellEquipped.Subscribe(nullptr, [&](SpellTypeEnum type) { Heard += "+" + ToString(type); });
    spells.OnSpellUnequipped.Subscribe(nullptr, [&](SpellTypeEnum type) { Heard += "-" + ToString(type); });
    bool isRefused = false;
    Api.Army.Spells.Put = [&](SpellTypeEnum, bool) {
        return isRefused ? Promise<>::Rejected(Error("refused")) : Promise<>::Resolved();
    };
    spells.EquipSpell(SpellTypeEnum::HealSpell);
    spells.UnequipSpell(SpellTypeEnum::HealSpell);
    isRefused = true;
    EXPECT_EQ(Complaint(spells.EquipSpell(SpellTypeEnum::HealSpell)), "refused");
    EXPECT_EQ(Heard, "+HealSpell-HealSpell");
}

} // namespace
} // namespace Palvo

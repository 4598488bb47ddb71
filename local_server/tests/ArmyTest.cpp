#include "army/Army.h"
#include "army/TroopFigures.h"
#include "tests/ClientOnServer.h"

#include "api/records/army/Army.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace LocalServer {
namespace {

using testing::HasSubstr;
using enum TroopTypeEnum;

struct ArmyTest : ClientOnServer {
    IArmyProvider& Army = Services.Resolve<IArmyProvider>();
    ISpellService& Spells = Services.Resolve<ISpellService>();
    IPlayerInventory& Inventory = Services.Resolve<IPlayerInventory>();

    template <class T> static std::string Outcome(const Promise<T>& promise) {
        return StoreFixture::Complaint(promise);
    }
    std::string Recruit(std::vector<TroopTypeEnum> types, ArmyFormationEnum formation = {}) {
        return Outcome(Army.CreateBarrackUnits(types, formation));
    }
    std::vector<Ref<BarrackUnit>> Training() { return Army.GetRecruitingBarrackUnits().Value(); }
    int32_t Gold() { return AmountOf(Player, ItemTypeEnum::Gold); }
    int32_t Size() { return AmountOf(Player, ItemTypeEnum::Troop); }
    void Control(std::map<std::string, std::string> wishes) { ControlArmy(Game, Player, wishes); }
};

TEST_F(ArmyTest, TrainsOneAfterAnotherAndPaysBackWhoIsSentHome) {
    const int32_t gold = Gold(), size = Size();
    EXPECT_EQ(Recruit({Archer, Axeman, Axeman}), "resolved");
    EXPECT_EQ(Gold(), gold - 80 - 2 * 50);
    EXPECT_EQ(Size(), size + 3);
    ASSERT_EQ(Training().size(), 3u);
    EXPECT_EQ(Training()[2]->AvailableAfter - Time.Utc, TimeSpan::FromSeconds(25 + 2 * 20));

    Pass(5);
    const int32_t full = Player.Resources[0].MaxCapacityValue;
    Give(Player, ItemTypeEnum::Gold, full);
    Army.RemoveRecruitingBarrackUnit(Training()[0]->Id);
    EXPECT_EQ(Gold(), full + 80); // all of it, whatever has filled the store since
    EXPECT_EQ(Training()[1]->AvailableAfter - Time.Utc, TimeSpan::FromSeconds(2 * 20));
    EXPECT_EQ(Training()[1]->CreatedAt, Training()[0]->AvailableAfter);
    Pass(41);
    EXPECT_TRUE(Training().empty());
    EXPECT_EQ(Size(), size + 2);
}

TEST_F(ArmyTest, RefusesWhatDoesNotFitOrIsUnknown) {
    EXPECT_THAT(Recruit({Dragon}), HasSubstr("TrainingTroopWithoutTroopCard"));
    EXPECT_THAT(Recruit(std::vector(40, Axeman)), HasSubstr("InsufficientArmySpace"));
    Give(Player, ItemTypeEnum::Gold, -Gold());
    EXPECT_THAT(Recruit({Axeman}), HasSubstr("InsufficientResouces"));
    EXPECT_TRUE(Training().empty());
    for (ParcelBuildingProto& building : Player.Buildings) building.LevelAvailableAt = DateTime::MaxValue();
    EXPECT_THAT(Recruit({Axeman}), HasSubstr("NoActiveBarracks"));
}

TEST_F(ArmyTest, CountsEquippedSpellsOnce) {
    const int32_t size = Size();
    Spells.EquipSpell(SpellTypeEnum::HealSpell);
    EXPECT_EQ(Size(), size + 2);
    Control({{"recruits", "100"}}); // more than there is room for
    EXPECT_THAT(Outcome(Spells.EquipSpell(SpellTypeEnum::FreezeSpell)), HasSubstr("InsufficientArmySpace"));
    EXPECT_FALSE(ItemOf(Player, ItemTypeEnum::FreezeSpell).IsEquipped);
    Spells.UnequipSpell(SpellTypeEnum::HealSpell);
    EXPECT_EQ(Size(), size + 100);
}

TEST(SpellFigures, EpicPotionsDoMoreThanPlainOnes) {
    using enum SpellTypeEnum;
    for (const auto& [plainType, epicType] :
         {std::pair(HealSpell, MegaHealSpell), {FreezeSpell, MegaFreezeSpell}}) {
        const SpellLevelStatProto plain = SpellStatsOf(plainType, 1), epic = SpellStatsOf(epicType, 1);
        EXPECT_EQ(epic.AoEOperator, plain.AoEOperator);
        EXPECT_GE(epic.AoEHealth, plain.AoEHealth);
        EXPECT_GT(epic.AoEDuration, plain.AoEDuration);
    }
}

TEST_F(ArmyTest, RecallsTheFallenOnce) {
    EXPECT_TRUE(Army.GetFormations().Value()->ArmyFormations.empty());
    BuryTroops(Player, {*Player.AvailableTroops[0].Id, *Player.AvailableTroops[1].Id, "stranger"});
    const ArmyFormationItem fallen = Army.GetFormations().Value()->ArmyFormations.at(0);
    EXPECT_EQ(fallen.Troops.At(Axeman), 1);
    EXPECT_EQ(fallen.ResourceCost[0].ResourceValue, (50 + 80) * 8 / 10);
    const int32_t gold = Gold();
    EXPECT_THAT(Recruit({Axeman}, ArmyFormationEnum::LastFallenArmy), HasSubstr("NotRecruitable"));
    EXPECT_EQ(Recruit({Axeman, Archer}, ArmyFormationEnum::LastFallenArmy), "resolved");
    EXPECT_EQ(Gold(), gold - fallen.ResourceCost[0].ResourceValue);
    EXPECT_THAT(Recruit({Axeman, Archer}, ArmyFormationEnum::LastFallenArmy), HasSubstr("NotRecruitable"));
}

TEST_F(ArmyTest, UpgradesACardUpToTheTrainingGround) {
    const auto upgrade = [&] {
        return Outcome(Inventory.UpgradeInventoryItem(InventoryItemTypeEnum(Axeman)));
    };
    EXPECT_EQ(upgrade(), "resolved"); // 5 cards and a scroll
    EXPECT_EQ(ItemOf(Player, ItemTypeEnum::Axeman).Count, 4u);
    EXPECT_EQ(ItemOf(Player, ItemTypeEnum::TrainingScroll).Count, 3u);
    EXPECT_THAT(upgrade(), HasSubstr("InsufficientCardCount"));
    Control({{"give", "Axeman:100,TrainingScroll:100"}});
    EXPECT_EQ(upgrade(), "resolved");
    EXPECT_THAT(upgrade(), HasSubstr("TrainingGroundNotAtRequiredLevel"));
    EXPECT_EQ(Recruit({Axeman}), "resolved");
    EXPECT_EQ(Player.Army->Paid.begin()->second, 70); // dearer by now
}

TEST_F(ArmyTest, PutsABadgeOnNewCardsUntilTheyAreRevealed) {
    const auto badges = [&](AlertTypeEnum type) {
        const auto badge = std::ranges::find(Player.Badges, u32(type), &AlertIconProto::AlertType);
        return badge == Player.Badges.end() ? 0 : badge->ActiveAt.size();
    };
    EXPECT_EQ(badges(AlertTypeEnum::NewTroopDiscovered), 0u);
    EXPECT_EQ(badges(AlertTypeEnum::TroopUpgradeAvailable), 1u);
    Control({{"give", "Wartlock:1"}});
    Control({{"give", "Wartlock:1"}});
    EXPECT_EQ(badges(AlertTypeEnum::NewTroopDiscovered), 1u);
    Army.Setup();
    EXPECT_FALSE(Army.IsTroopInBarracks(ItemTypeEnum::Wartlock).Value());
    Army.SetTroopInBarracks(ItemTypeEnum::Wartlock, true);
    Army.Setup();
    EXPECT_TRUE(Army.IsTroopInBarracks(ItemTypeEnum::Wartlock).Value());
}

} // namespace
} // namespace LocalServer

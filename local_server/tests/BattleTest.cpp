#include "army/Battles.h"
#include "army/Opponents.h"
#include "army/TroopFigures.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "tests/ClientOnServer.h"

#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "protocol/messages/Empire.h"

namespace LocalServer {
namespace {

using Palvo::Battle::BattleEngine;

struct BattleTest : ClientOnServer {
    const std::string Path = "api/tile/1,2/parcel/3/tileBase/base-4/battle";

    BattleCreateProtoResponse Create() { return Ask<BattleCreateProtoResponse>("POST", Path); }
    BattleValidateProtoResponse Validate(const BattleValidateProtoRequest& request) {
        return Ask<BattleValidateProtoResponse>("PUT", Path + "/" + Game.Battles().back().Id,
                                                Serializer::Serialize(request));
    }
    CreateEmpireEventBattleProtoResponse Storm(const std::string& war, u32 tier = 1) {
        return Ask<CreateEmpireEventBattleProtoResponse>(
            "POST", war + "/battles", Serializer::Serialize(CreateEmpireEventBattleProtoRequest{tier}));
    }
    // All troops enter in a corner.
    BattleValidateProtoRequest Fight() {
        BattleValidateProtoRequest request;
        BattleInputProto& input = request.ClientBattleInput.emplace(*Game.Battles().back().Input);
        input.BattleVersion = BattleEngine::Version().ToString();
        for (const BarrackUnitProto& troop : Player.AvailableTroops) {
            BattleUnitEntryProto unit;
            unit.TroopType = decltype(unit.TroopType)(troop.UnitType);
            unit.BattleUnitLevel = 1;
            unit.DeployAtTime = 1;
            unit.PlacedAt = "-4,-4";
            unit.Id = troop.Id;
            input.UnitsAddedDuringBattle.push_back(unit);
        }
        return request;
    }
};

TEST_F(BattleTest, PaysForWhatItHasFoughtItselfAndOnlyOnce) {
    for (int i = 0; i < 10; ++i)
        Player.AvailableTroops.push_back({u32(TroopTypeEnum::Golem), {}, {}, "golem" + std::to_string(i)});
    SavedPlayer& defender = *Game.FindBase("base-4");
    ControlEmpires(Game, Player, {{"join", "empire-1"}});
    Give(Player, ItemTypeEnum::Wood, INT32_MAX); // spoils come on top of a full store
    const int32_t own = AmountOf(Player, ItemTypeEnum::Wood), theirs = AmountOf(defender, ItemTypeEnum::Wood);
    ASSERT_TRUE(Create().Success);
    const BattleValidateProtoRequest request = Fight();
    const auto verdict = Validate(request);
    ASSERT_TRUE(verdict.Success);
    EXPECT_GT(verdict.BattleOutcome, u32(BattleOutcome::Defeat));
    const int32_t taken = theirs - AmountOf(defender, ItemTypeEnum::Wood);
    EXPECT_GT(taken, 0);
    EXPECT_GE(AmountOf(Player, ItemTypeEnum::Wood), own + taken);
    EXPECT_EQ(defender.Inbox.back().BattleData->BattleId, Game.Battles().back().Id);
    ASSERT_EQ(verdict.UpdatedQuests.size(), 2u) << "archers have fought, and turrets have fallen";
    EXPECT_GT(verdict.UpdatedQuests[0].TierValue, 0);

    const int32_t after = AmountOf(Player, ItemTypeEnum::Wood);
    EXPECT_EQ(Validate(request).BattleOutcome, verdict.BattleOutcome); // the answer was lost
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Wood), after);
    EXPECT_EQ(FightsOf(Player).Battles, 2u); // with the barbarians
    EXPECT_EQ(EmpireOf(Game, Player)->Shipment->Stars.At(Player.Id),
              i32(verdict.BattleOutcome - u32(BattleOutcome::Defeat)));
    EXPECT_EQ(ErrorTypeEnum(Create().ErrorType),
              ErrorTypeEnum::AttackingNpcBaseStillUnderBattleCooldownException);
}

TEST_F(BattleTest, EveryTroopComesToBlows) {
    using namespace Palvo::Battle;
    std::vector<ParcelBuildingProto>& base = Game.FindBase("base-4")->Buildings;
    std::erase_if(
        base, [](const auto& each) { return each.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Wall); });
    for (ParcelBuildingProto& one : base) one.LevelAvailableAt = DateTime::MaxValue(); // none shoots
    for (const TroopTypeEnum type : PlayersTroops()) {
        if (type == TroopTypeEnum::Ram) continue; // it goes for walls
        Player.AvailableTroops = {{u32(type), {}, {}, "one"}};
        ASSERT_TRUE(Create().Success);
        const auto fight = BattleFactory::CreateBattle(
            To<BattleInput>(To<BattleInputData>(*Fight().ClientBattleInput)), Game.Now());
        while (fight->BattleState() != BattleState::Finished) fight->Tick(1);
        EXPECT_TRUE(std::ranges::any_of(fight->BattleBuildings(), [](const auto& building) {
            return !building->IsAlive();
        })) << ToString(type);
    }
}

TEST_F(BattleTest, CountsThoughATroopLearnsMoreMeanwhile) {
    InventoryItemProto& card = ItemOf(Player, ItemTypeEnum(Player.AvailableTroops.at(0).UnitType));
    ASSERT_LE(card.CurrentLevel, 1u);
    ASSERT_TRUE(Create().Success);
    card.CurrentLevel = 2;
    EXPECT_TRUE(Validate(Fight()).Success);
}

TEST_F(BattleTest, IsKeptAsLongAsALetterNamesIt) {
    ControlOpponents(Game, Player, {{"raid", "reykjavik"}, {"strength", "1"}});
    const std::string raid = "api/player/battle/" + Player.Inbox.back().BattleData->BattleId.value_or("");
    for (int i = 0; i < 15; ++i) Create();
    EXPECT_TRUE(Ask<BattleRetrieveProtoResponse>("GET", raid).Success);
    Player.Inbox.clear();
    Create();
    EXPECT_FALSE(Ask<BattleRetrieveProtoResponse>("GET", raid).Success);
}

TEST_F(BattleTest, RefusesWhatItHasNotHandedOut) {
    ASSERT_TRUE(Create().Success);
    using Change = void (*)(BattleInputProto&);
    const std::pair<const char*, Change> changes[] = {
        {"another engine", [](BattleInputProto& input) { input.BattleVersion = "14.0.0"; }},
        {"a weaker wall", [](BattleInputProto& input) { input.BattleBuildingEntries[20].BuildingLevel = 1; }},
        {"a base without its hall",
         [](BattleInputProto& input) {
             input.BattleBuildingEntries.erase(input.BattleBuildingEntries.begin());
         }},
        {"more loot", [](BattleInputProto& input) { input.AvailableResources[0].ResourceValue = 1'000'000; }},
        {"a troop twice",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[1] = input.UnitsAddedDuringBattle[0]; }},
        {"somebody else's troop",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].Id = "troop-1"; }},
        {"a veteran", [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].BattleUnitLevel = 9; }},
        {"a troop on a building",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].PlacedAt = "60,60"; }},
        {"a troop nowhere",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].PlacedAt = "here"; }},
        {"a troop before the battle",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].DeployAtTime = -1; }},
        {"a troop after it",
         [](BattleInputProto& input) { input.UnitsAddedDuringBattle[0].DeployAtTime = 500; }},
        {"a spell that is not equipped",
         [](BattleInputProto& input) {
             input.SpellsAddedDuringBattle.emplace_back().SpellType = u32(SpellTypeEnum::HealSpell);
             input.SpellsAddedDuringBattle[0].PlacedAt = "4,4";
             input.SpellsAddedDuringBattle[0].DeployAtTime = 1;
         }},
        {"ten megabytes",
         [](BattleInputProto& input) { input.AttackerUsername = std::string(10 << 20, 'x'); }},
    };
    const SavedPlayer before = Player;
    for (const auto& [name, change] : changes) {
        BattleValidateProtoRequest request = Fight();
        change(*request.ClientBattleInput);
        EXPECT_EQ(ErrorTypeEnum(Validate(request).ErrorType), ErrorTypeEnum::BattleInconsistencyException)
            << name;
    }
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), AmountOf(before, ItemTypeEnum::Gold));
    EXPECT_EQ(Player.AvailableTroops.size(), before.AvailableTroops.size());
    const BattleValidateProtoRequest request = Fight();
    Player.AvailableTroops.clear(); // they have fallen in another battle meanwhile
    EXPECT_FALSE(Validate(request).Success);
    Player.AvailableTroops = before.AvailableTroops;
    EXPECT_TRUE(Validate(request).Success);
}

TEST_F(BattleTest, LetsEmpiresFightOverAStronghold) {
    for (int i = 0; i < 20; ++i)
        Player.AvailableTroops.push_back({u32(TroopTypeEnum::Golem), {}, {}, "golem" + std::to_string(i)});
    SavedEmpire& empire = Game.Empires()[0];
    ControlEmpires(Game, Player, {{"join", empire.Id}});
    ControlEmpireEvents(Game, Player, {{"war", "1"}});
    const std::string war = "api/empires/" + empire.Id + "/events/" + empire.War->Id;
    const auto begun = Storm(war);
    ASSERT_TRUE(begun.Success);

    ValidateEmpireEventBattleProtoRequest request;
    request.ClientBattleInput = Fight().ClientBattleInput;
    BattleSummoningTreeEntryProto& tree =
        request.ClientBattleInput->SummoningTreesAddedDuringBattle.emplace_back();
    tree.DeployAtTime = 2;
    tree.PlacedAt = "-4,-4";
    const auto ask = [&] {
        return Ask<ValidateEmpireEventBattleProtoResponse>("PUT", war + "/battles/" + *begun.BattleId,
                                                           Serializer::Serialize(request));
    };
    EXPECT_FALSE(ask().Success); // it calls nobody, which is not what it was given
    for (const SummonedTroopItemProto& troop : begun.SummonedTroops)
        tree.SummonedTroops.push_back({troop.TroopType, troop.Level});
    const auto verdict = ask();
    ASSERT_TRUE(verdict.Success);
    EXPECT_GT(verdict.ContributedDestructionPercentage, 0);

    const auto left = Ask<ScoutEmpireEventBaseProtoResponse>("GET", war + "/baseTiers/1");
    // The higher the tier, the better it is defended.
    size_t guns = 0;
    for (int tier = 1; tier <= 5; ++tier) {
        const auto scouted =
            Ask<ScoutEmpireEventBaseProtoResponse>("GET", war + "/baseTiers/" + std::to_string(tier));
        const size_t before =
            std::exchange(guns, size_t(std::ranges::count_if(scouted.Buildings, [](const auto& one) {
                              const BuildingKind& kind =
                                  *FindKind(ParcelBuildingTypeEnum(one.ParcelBuildingType));
                              return kind.Range > 0;
                          })));
        EXPECT_GT(guns, before) << tier;
    }
    EXPECT_TRUE(std::ranges::any_of(left.Buildings,
                                    [](const auto& building) { return building.CurrentHealth == 0; }));
    EXPECT_EQ(ErrorTypeEnum(Storm(war).ErrorType),
              ErrorTypeEnum::StartingEmpireEventBattleOnDestroyedBaseException);
    // An attack whose answer is lost is none: it begins again, until it has been fought.
    CreateEmpireEventBattleProtoResponse last;
    for (int i = 0; i < 3; ++i) last = Storm(war, 2);
    ASSERT_TRUE(last.Success);
    EXPECT_EQ(empire.War->Sides[0].Fights.size(), 2u);
    empire.War->Sides[0].Fights[1].EndedAt = Game.Now();
    EXPECT_EQ(ErrorTypeEnum(Storm(war, 2).ErrorType),
              ErrorTypeEnum::StartingEmpireEventBattleBeyondMaxAttemptsAllowedException);
}

// ... and adds to what the attacks before have done.
TEST_F(BattleTest, AnAttackBeginsWhereBuildingsHaveStood) {
    SavedEmpire& empire = Game.Empires()[0];
    ControlEmpires(Game, Player, {{"join", empire.Id}});
    ControlEmpireEvents(Game, Player, {{"war", "1"}});
    ControlEmpireEvents(Game, Game.Players()[3], {{"storm", "3"}});
    const std::string war = "api/empires/" + empire.Id + "/events/" + empire.War->Id;
    const auto before = Ask<ScoutEmpireEventBaseProtoResponse>("GET", war + "/baseTiers/1");
    const float destroyed = empire.War->Sides[0].Strongholds[0].Destruction;
    ASSERT_LT(destroyed, 1);
    for (int i = 0; i < 20; ++i)
        Player.AvailableTroops.push_back({u32(TroopTypeEnum::Golem), {}, {}, "golem" + std::to_string(i)});
    const auto begun = Storm(war);

    ValidateEmpireEventBattleProtoRequest request;
    request.ClientBattleInput = Fight().ClientBattleInput;
    request.ClientBattleInput->TotalAvailableSummoningTreeCount = 0; // it could not be read
    ValidateEmpireEventBattleProtoResponse verdict;
    for (const ParcelBuildingProto& building : before.Buildings) {
        if (building.CurrentHealth != 0 || verdict.Success) continue;
        for (BattleUnitEntryProto& unit : request.ClientBattleInput->UnitsAddedDuringBattle)
            unit.PlacedAt =
                std::to_string(building.LotId / 32 * 4) + "," + std::to_string(building.LotId % 32 * 4);
        verdict = Ask<ValidateEmpireEventBattleProtoResponse>("PUT", war + "/battles/" + *begun.BattleId,
                                                              Serializer::Serialize(request));
    }
    ASSERT_TRUE(verdict.Success) << testing::PrintToString(News);
    EXPECT_GT(verdict.ContributedDestructionPercentage, 0);
    EXPECT_FLOAT_EQ(verdict.TotalDestructionPercentage, destroyed + verdict.ContributedDestructionPercentage);
}

// Both have found it whole.
TEST_F(BattleTest, TwoDestroyAStrongholdTogether) {
    SavedEmpire& empire = Game.Empires()[0];
    ControlEmpires(Game, Player, {{"join", empire.Id}});
    ControlEmpireEvents(Game, Player, {{"war", "1"}});
    const std::string war = "api/empires/" + empire.Id + "/events/" + empire.War->Id;
    Player.AvailableTroops.clear();
    for (int i = 0; i < 3; ++i)
        for (const TroopTypeEnum type : {TroopTypeEnum::Golem, TroopTypeEnum::Archer})
            Player.AvailableTroops.push_back({u32(type), {}, {}, ToString(type) + std::to_string(i)});
    const auto begun = Storm(war);
    ValidateEmpireEventBattleProtoRequest request;
    request.ClientBattleInput = Fight().ClientBattleInput;
    request.ClientBattleInput->TotalAvailableSummoningTreeCount = 0;
    for (BattleUnitEntryProto& unit : request.ClientBattleInput->UnitsAddedDuringBattle)
        unit.PlacedAt = "64,-4"; // before a gate
    ControlEmpireEvents(Game, Game.Players()[3], {{"storm", "3"}});

    const SavedStronghold& stronghold = empire.War->Sides[0].Strongholds[0];
    const auto count = [&stronghold](bool isRuin) {
        return std::ranges::count_if(stronghold.Buildings, [isRuin](const ParcelBuildingProto& building) {
            return building.ParcelBuildingType != u32(ParcelBuildingTypeEnum::Wall) &&
                   (building.CurrentHealth == 0) == isRuin;
        });
    };
    const auto before = count(true);
    ASSERT_TRUE(Ask<ValidateEmpireEventBattleProtoResponse>("PUT", war + "/battles/" + *begun.BattleId,
                                                            Serializer::Serialize(request))
                    .Success);
    EXPECT_GE(count(true), before);
    EXPECT_FLOAT_EQ(stronghold.Destruction, float(count(true)) / float(count(true) + count(false)));
}

} // namespace
} // namespace LocalServer

#include "army/Army.h"
#include "army/BattleRecords.h"
#include "army/Battles.h"
#include "army/Opponents.h"
#include "empire/Empires.h"
#include "empire/Houses.h"
#include "player/Objectives.h"
#include "player/Rewards.h"
#include "social/Friends.h"
#include "social/Inbox.h"
#include "social/Notifications.h"

#include "api/records/Conversions.h"
#include "api/records/base/ParcelBuilding.h"
#include "battle/BaseInBattle.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "protocol/MessageJson.h"

#include <nlohmann/json.hpp>

#include <cmath>
#include <ranges>
#include <set>

namespace LocalServer {
namespace {

using namespace Palvo::Battle;
using Palvo::To;

const TimeSpan LongestBattle = TimeSpan::FromMinutes(10); // that the client may take
const TimeSpan RestAfterAttack = TimeSpan::FromMinutes(5);
constexpr size_t MostBattles = 12; // that are kept, besides those that can be watched
constexpr size_t LargestInput = 4 << 20;
constexpr int32_t StoredShare = 5; // of which the attacker gets one
const ItemTypeEnum Lootable[] = {ItemTypeEnum::Gold, ItemTypeEnum::Wood, ItemTypeEnum::Stone};

const map<u32, i32> AttackerCrowns = {{u32(BattleOutcome::Defeat), -5},
                                      {u32(BattleOutcome::OneStarVictory), 8},
                                      {u32(BattleOutcome::TwoStarVictory), 16},
                                      {u32(BattleOutcome::ThreeStarVictory), 25}};
const map<u32, i32> DefenderCrowns = {{u32(BattleOutcome::Defeat), 10},
                                      {u32(BattleOutcome::OneStarVictory), -4},
                                      {u32(BattleOutcome::TwoStarVictory), -8},
                                      {u32(BattleOutcome::ThreeStarVictory), -12}};

int32_t CrownsFor(const map<u32, i32>& payouts, u32 outcome) {
    const i32* crowns = payouts.Find(outcome);
    return crowns ? *crowns : 0;
}

// Nobody loses more than they have. Returns what has changed.
int32_t GiveCrowns(SavedPlayer& player, int32_t crowns) {
    i32& own = FightsOf(player).Crowns;
    const int32_t given = std::max(crowns, -own);
    own += given;
    return given;
}

// While a battle lasts, nothing in the base is completed, wakes or burns down.
ParcelBuildingProto HeldStill(ParcelBuildingProto building, DateTime now) {
    if (building.LevelAvailableAt > now) building.LevelAvailableAt = now + TimeSpan::FromDays(365);
    if (building.ActiveAt > now) building.ActiveAt.reset();
    building.SpecialDefenseEndAt =
        building.SpecialDefenseEndAt > now ? DateTime(9000, 1, 1) : DateTime(1900, 1, 1);
    return building;
}

// The messages of a client have been through its records.
BattleInput Read(const BattleInputProto& message) {
    return To<BattleInput>(To<Palvo::BattleInputData>(message));
}

BattleInputProto MakeInput(const Fighters& who, const BattleCreateProtoResponse& handedOut) {
    std::vector<Palvo::Ref<Palvo::ParcelBuilding>> buildings;
    for (const ParcelBuildingProto& building : handedOut.ParcelBuildings)
        buildings.push_back(To<Palvo::Ref<Palvo::ParcelBuilding>>(building));
    BattleInput base;
    base.BattleBuildingStats = GetBuildingStats(buildings, {});
    base.BattleBuildingEntries = GetBattleBuildingEntries(buildings, who.Now);
    auto input = To<BattleInputProto>(base);
    input.TroopStats = handedOut.TroopStats;
    input.SpellLevelStats = handedOut.SpellStats;
    input.AvailableResources = handedOut.AvailableResources;
    input.TotalAvailableTroopCount = i32(who.Attacker.AvailableTroops.size());
    input.AttackerCrownPayouts = AttackerCrowns;
    input.DefenderCrownPayouts = DefenderCrowns;
    return input;
}

void CreateBattle(Call& call, BattleCreateProtoResponse& response) {
    SavedPlayer* defender = call.Game.FindBase(call.From.Capture("base"));
    if (!defender || defender->Id == call.Player.Id) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    if (FightsOf(*defender).RestsUntil > call.Now)
        throw Refusal(defender->IsNpc ? ErrorTypeEnum::AttackingNpcBaseStillUnderBattleCooldownException
                                      : ErrorTypeEnum::AttackingPlayerBaseStillUnderBattleCooldownException);
    const std::string mail = ValueOf(call.From.Query, "notificationId");
    if (!mail.empty()) NoteRetaliation(call.Game, call.Player, mail, call.Now);
    response = BeginBattle({call.Game, call.Player, *defender, call.Now});
}

// The client was told what fights, and may only add what it has placed.
void CheckFigures(const BattleInputProto& own, const BattleInputProto& sent) {
    const auto parse = [](const BattleInputProto& input) {
        const auto read = To<BattleInputProto>(Read(input));
        return nlohmann::json::parse(Palvo::Communication::ToJson(BattleInputProto::Schema, &read));
    };
    const nlohmann::json expected = parse(own), found = parse(sent);
    for (const char* part :
         {"BattleBuildingStats", "BattleBuildingEntries", "TroopStats", "SpellLevelStats",
          "AvailableResources", "TotalAvailableTroopCount", "TotalAvailableSummoningTreeCount"})
        if (expected.value(part, nlohmann::json()) != found.value(part, nlohmann::json()))
            throw std::invalid_argument(std::string("Its ") + part + " are not those of the battle");
}

void Require(bool isTrue, const char* otherwise) {
    if (!isTrue) throw std::invalid_argument(otherwise);
}

bool IsFreeForTroops(const BattleInput& input, Cell place) {
    const auto tileOf = [](int32_t cell) {
        return int32_t(std::floor(float(cell) / IBattle::TileGridSizeMultiplier));
    };
    const int32_t x = tileOf(place.X), y = tileOf(place.Y);
    return std::ranges::none_of(input.BattleBuildingEntries, [&](const BattleBuildingEntry& building) {
        const Palvo::GridPosition at = building.GridPosition;
        const auto size = int32_t(input.BattleBuildingStats.At(building.BuildingType).BuildingSize);
        return x >= at.X - 1 && x <= at.X + size && y >= at.Y - 1 && y <= at.Y + size;
    });
}

// An upgrade that was asked for before the battle may be carried out during it: the client fights with the
// level of which it knew.
bool HasLevel(const SavedBattle& battle, const SavedPlayer& attacker, u32 type, u32 level) {
    const auto isThat = [&](const InventoryItemProto& card) {
        return card.ItemType == type && std::max(card.CurrentLevel, 1u) == level;
    };
    return level == std::max(LevelOf(attacker, type), 1u) || std::ranges::any_of(battle.Cards, isThat);
}

void CheckPlacements(World& world, const BattleInput& input, const SavedBattle& battle,
                     const SavedPlayer& attacker) {
    constexpr float end = 125; // a spell may be on its way when the time is up
    constexpr int32_t lowest = -8, highest = 144;
    const auto check = [](float time, Cell place) {
        Require(time > 0 && time < end, "Something was placed outside of the battle's time");
        Require(std::min(place.X, place.Y) >= lowest && std::max(place.X, place.Y) < highest,
                "Something was placed outside of the base");
    };
    std::set<std::string> used;
    for (const BattleUnitEntry& unit : input.UnitsAddedDuringBattle) {
        check(unit.DeployAtTime, unit.PlacedAt);
        Require(IsFreeForTroops(input, unit.PlacedAt), "A troop was placed on a building");
        Require(used.insert(unit.Id).second, "A troop was placed twice");
        const auto isAmong = [&unit](const std::vector<BarrackUnitProto>& troops) {
            return std::ranges::any_of(troops, [&unit](const BarrackUnitProto& one) {
                return one.Id == unit.Id && one.UnitType == u32(unit.TroopType);
            });
        };
        Require(isAmong(battle.Troops), "A troop is not the attacker's");
        Require(isAmong(attacker.AvailableTroops), "A troop has fallen in another battle");
        Require(HasLevel(battle, attacker, u32(unit.TroopType), unit.BattleUnitLevel),
                "A troop is of another level");
    }
    map<u32, u32> cast;
    for (const BattleSpellEntry& spell : input.SpellsAddedDuringBattle) {
        check(spell.DeployAtTime, spell.PlacedAt);
        const InventoryItemProto* item = CardOf(attacker, u32(spell.SpellType));
        const uint32_t* level = input.SpellCurrentLevels.Find(spell.SpellType);
        Require(item && item->IsEquipped && ++cast[item->ItemType] <= item->Count,
                "A spell is not the attacker's");
        Require(level && HasLevel(battle, attacker, item->ItemType, *level), "A spell is of another level");
    }
    const auto& trees = input.SummoningTreesAddedDuringBattle;
    Require(trees.size() <= (battle.SummonedTroops.empty() ? 0 : 1), "No tree helps in this battle");
    // Others may have given more since the battle began, before the tree was planted or after it.
    SavedEmpire* empire = EmpireOf(world, attacker);
    const auto& given = empire ? SummonedFor(*empire, attacker) : battle.SummonedTroops;
    for (const BattleSummoningTreeEntry& tree : trees) {
        check(tree.DeployAtTime, tree.PlacedAt);
        Require(IsFreeForTroops(input, tree.PlacedAt), "A tree was placed on a building");
        const size_t called = tree.SummonedTroops.size();
        Require(called >= battle.SummonedTroops.size() &&
                    std::ranges::equal(
                        tree.SummonedTroops, given | std::views::take(called),
                        [](const SummonedTroopDetails& sent, const SummonedTroopItemProto& own) {
                            return u32(sent.TroopType) == own.TroopType && sent.BattleUnitLevel == own.Level;
                        }),
                "The tree has called others");
    }
}

// Takes from the defender what there still is of it.
std::vector<ResourceProto> MoveLoot(const IBattle& fought, SavedPlayer& from, SavedPlayer& to, DateTime now) {
    map<u32, i32> taken;
    for (const auto& [type, amount] : fought.ResourcesPlundered()) {
        const int32_t moved = std::clamp(amount, 0, AmountOf(from, type));
        Give(from, type, -moved);
        taken[u32(type)] += moved;
    }
    for (const auto& building : fought.BattleBuildings())
        for (ParcelBuildingProto& own : from.Buildings) {
            if (!building->ReserveTaken || own.BuildingId != building->BuildingId) continue;
            const ResourceProto reserve = ReserveOf(from, own, now);
            const int32_t moved = std::clamp(building->ReserveTaken->ResourceValue, 0, reserve.ResourceValue);
            if (moved == 0) continue;
            SetReserve(from, own, reserve.ResourceValue - moved, now);
            taken[reserve.ResourceType] += moved;
        }
    std::vector<ResourceProto> gained;
    for (const auto& [type, amount] : taken) {
        GiveAll(to, ItemTypeEnum(type), amount);
        gained.push_back({type, amount, 0});
    }
    return gained;
}

void ReportResult(const Call& call, const SavedBattle& battle, const IBattle& fought,
                  const std::optional<BattleResultProto>& sent) {
    const auto own = To<BattleResultProto>(fought);
    const bool isEqual = sent && Serializer::Serialize(own) == Serializer::Serialize(*sent);
    const auto nameOf = [](u32 outcome) { return Palvo::ToString(BattleOutcome(outcome)); };
    call.Game.Tell(battle.Id + ": " + nameOf(own.BattleOutcome) + " here and " +
                   (sent ? nameOf(sent->BattleOutcome) : "nothing") + " at the client, " +
                   (isEqual ? "equal to the last health" : "with DIFFERENCES"));
}

void WriteToDefender(const Fighters& who, const SavedBattle& battle,
                     const BattleValidateProtoResponse& verdict, int32_t crowns) {
    BattleInboxItemProto fight;
    fight.BattleId = battle.Id;
    fight.DefenderUserName = who.Defender.NickName;
    fight.DefenderAvatar = u32(who.Defender.Avatar);
    fight.RaiderUserName = who.Attacker.NickName;
    fight.RaiderAvatar = u32(who.Attacker.Avatar);
    fight.RaidedAt = who.Now;
    fight.BattleOutcome = verdict.BattleOutcome;
    fight.ResourcesRaided = verdict.ResourcesGained;
    fight.DefenderCrownsGained = crowns;
    fight.AttackerCrownPayout = verdict.CrownsEarned;
    fight.BattleVersion = BattleEngine::Version().ToString();
    InboxItemProto mail;
    mail.BattleData = fight;
    mail.InboxItemType = u32(NotificationTypeEnum::PlayerBaseAttacked);
    Deliver(who.Game, who.Defender, mail);
}

std::unique_ptr<IBattle> FightAgain(const Call& call, const SavedBattle& battle,
                                    const BattleValidateProtoRequest& request) {
    Require(request.ClientBattleInput &&
                request.ClientBattleInput->BattleVersion == BattleEngine::Version().ToString(),
            "It was fought with another engine");
    CheckFigures(*battle.Input, *request.ClientBattleInput);
    const BattleInput input = Read(*request.ClientBattleInput);
    CheckPlacements(call.Game, input, battle, call.Player);
    auto fought = BattleFactory::CreateBattle(input, call.Now);
    while (fought->BattleState() != BattleState::Finished) fought->Tick(1);
    ReportResult(call, battle, *fought, request.ClientBattleResult);
    return fought;
}

void ValidateBattle(Call& call, BattleValidateProtoResponse& response) {
    response = JudgeBattle(
        call, [&call] { return call.Body<BattleValidateProtoRequest>(); },
        [&call](SavedBattle& battle, const BattleInputProto& input, IBattle& fought) {
            SavedPlayer* defender = call.Game.FindPlayer(battle.DefenderId);
            Require(defender, "A stronghold is no player's base");
            return EndBattle({call.Game, call.Player, *defender, call.Now}, battle, input, fought);
        });
}

void RetrieveCrowns(Call& call, PlayerCrownsRetrieveProtoResponse& response) {
    response.TotalCrowns = FightsOf(call.Player).Crowns;
}

// For the profiles of both, and for the attacker's quests: those that have grown are told.
std::vector<QuestItemProto> CountBattle(const Fighters& who, const IBattle& fought) {
    const std::vector<QuestItemProto> before = QuestsOf(who.Attacker);
    const bool isLost = fought.BattleOutcome() == BattleOutcome::Defeat;
    SavedFights& attacker = FightsOf(who.Attacker);
    SavedFights& defender = FightsOf(who.Defender);
    ++attacker.Battles;
    ++defender.Battles;
    ++(isLost ? defender : attacker).Won;
    for (const auto& unit : fought.AttackingUnits()) {
        if (unit->TroopType == TroopTypeEnum::Axeman) ++attacker.Deeds[u32(QuestTypeEnum::AxemanArmy)];
        if (unit->TroopType == TroopTypeEnum::Archer) ++attacker.Deeds[u32(QuestTypeEnum::ArcherArmy)];
    }
    for (const auto& building : fought.BattleBuildings())
        if (building->State == BattleBuildingState::Dead &&
            std::ranges::any_of(who.Defender.Buildings, [&](const ParcelBuildingProto& each) {
                return each.BuildingId == building->BuildingId &&
                       each.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Turret);
            }))
            ++attacker.Deeds[u32(QuestTypeEnum::TurretThrasaher)];
    std::vector<QuestItemProto> grown, now = QuestsOf(who.Attacker);
    for (size_t i = 0; i < now.size(); ++i)
        if (now[i].TierValue != before[i].TierValue) grown.push_back(now[i]);
    return grown;
}

// The last ones stay, and those that a letter or the list of a war names: players can watch them again.
void ForgetBattles(World& world) {
    auto& battles = world.Battles();
    if (battles.size() < MostBattles) return;
    std::set<std::string> named;
    for (const SavedPlayer& player : world.Players())
        if (!player.IsNpc) // nobody reads their letters
            for (const InboxItemProto& mail : player.Inbox)
                if (mail.BattleData) named.insert(mail.BattleData->BattleId.value_or(""));
    for (const SavedEmpire& empire : world.Empires())
        if (empire.War)
            for (const SavedWarSide& side : empire.War->Sides)
                for (const SavedWarFight& fight : side.Fights) named.insert(fight.BattleId);
    battles.erase(std::remove_if(battles.begin(), battles.end() + 1 - ptrdiff_t(MostBattles),
                                 [&](const SavedBattle& battle) { return !named.contains(battle.Id); }),
                  battles.end() + 1 - ptrdiff_t(MostBattles));
}

} // namespace

BattleCreateProtoResponse BeginBattle(const Fighters& who) {
    SavedPlayer& defender = who.Defender;
    CatchUp(defender, who.Now);
    BattleCreateProtoResponse handedOut;
    for (const ParcelBuildingProto& building : defender.Buildings)
        handedOut.ParcelBuildings.push_back(HeldStill(Shown(defender, building, who.Now), who.Now));
    for (const ItemTypeEnum type : Lootable)
        handedOut.AvailableResources.push_back({u32(type), AmountOf(defender, type) / StoredShare, 0});
    handedOut.TotalAvailableLoot = LootOf(defender, who.Now);
    handedOut.TroopStats = AllTroopStats();
    handedOut.SpellStats = AllSpellStats();
    handedOut.BattleCards = who.Attacker.Items;
    handedOut.ExpirationTimer = LongestBattle;
    handedOut.CrownPayouts = AttackerCrowns;
    handedOut.TotalAvailableCrowns = MostCrowns();
    handedOut.BattleId = who.Game.NewId("battle");

    SavedBattle battle;
    battle.Id = *handedOut.BattleId;
    battle.AttackerId = who.Attacker.Id;
    battle.DefenderId = defender.Id;
    battle.StartedAt = who.Now;
    battle.Input = MakeInput(who, handedOut);
    battle.Troops = who.Attacker.AvailableTroops;
    battle.Cards = who.Attacker.Items;
    ForgetBattles(who.Game);
    who.Game.Battles().push_back(std::move(battle));
    return handedOut;
}

BattleValidateProtoResponse EndBattle(const Fighters& who, SavedBattle& battle, const BattleInputProto& input,
                                      IBattle& fought) {
    BattleValidateProtoResponse verdict;
    std::vector<std::string> fallen;
    for (const auto& unit : fought.AttackingUnits())
        if (!unit->IsAlive() && !unit->BarrackUnitId.empty()) { // those who were summoned are nobody's
            fallen.push_back(unit->BarrackUnitId);
            ++verdict.TroopsLost[u32(*unit->TroopType)];
        }
    BuryTroops(who.Attacker, fallen);
    const std::vector<BattleSpellEntry> cast = Read(input).SpellsAddedDuringBattle;
    for (const BattleSpellEntry& spell : cast) --ItemOf(who.Attacker, ItemTypeEnum(spell.SpellType)).Count;
    verdict.BattleOutcome = u32(fought.BattleOutcome());
    verdict.TotalBaseDestroyed = fought.DestructionPercentage();
    verdict.ResourcesGained = MoveLoot(fought, who.Defender, who.Attacker, who.Now);
    verdict.CrownsEarned = GiveCrowns(who.Attacker, CrownsFor(AttackerCrowns, verdict.BattleOutcome));
    verdict.UpdatedTotalCrowns = FightsOf(who.Attacker).Crowns;
    const i32 defendersCrowns = GiveCrowns(who.Defender, CrownsFor(DefenderCrowns, verdict.BattleOutcome));
    verdict.UpdatedQuests = CountBattle(who, fought);
    if (fought.BattleOutcome() != BattleOutcome::Defeat &&
        FightsOf(who.Attacker).LastOpponent == who.Defender.Id)
        CountObjective(who.Attacker, AchievementTypeEnum::MatchmakingBattleVictor);
    verdict.BattleCooldownElapsedAt = FightsOf(who.Defender).RestsUntil = who.Now + RestAfterAttack;
    verdict.AttackerUsername = who.Attacker.NickName;
    verdict.DefenderUsername = who.Defender.NickName;
    verdict.BattleStartAt = battle.StartedAt;
    verdict.BattleEndAt = who.Now;
    WriteToDefender(who, battle, verdict, defendersCrowns);
    TellOfAttack(who.Game, who.Defender, who.Defender.Inbox.back());

    battle.Input = input;
    battle.Input->BattleDuration = fought.CurBattleTime();
    battle.Input->AttackerCrownPayouts = AttackerCrowns;
    battle.Input->DefenderCrownPayouts = DefenderCrowns;
    battle.Input->DefenderCrownPayouts.Set(verdict.BattleOutcome, defendersCrowns);
    battle.Input->AttackerUsername = who.Attacker.NickName;
    battle.Input->DefenderUsername = who.Defender.NickName;
    for (const BarrackUnitProto& troop : battle.Troops) ++battle.Input->FullPlayerArmy[troop.UnitType];
    for (const auto& [type, level] : input.SpellCurrentLevels)
        battle.Input->FullSpellCounts.Set(type, i32(ItemOf(who.Attacker, ItemTypeEnum(type)).Count +
                                                    std::ranges::count(cast, type, [](const auto& spell) {
                                                        return u32(spell.SpellType);
                                                    })));
    battle.Verdict = verdict;
    LoadStars(who.Game, who.Attacker, i32(verdict.BattleOutcome) - i32(BattleOutcome::Defeat));
    return verdict;
}

BattleValidateProtoResponse JudgeBattle(Call& call, const std::function<BattleValidateProtoRequest()>& read,
                                        const BattleEnd& end) {
    auto& battles = call.Game.Battles();
    const auto battle = std::ranges::find(battles, call.From.Capture("battle"), &SavedBattle::Id);
    if (battle == battles.end() || battle->AttackerId != call.Player.Id)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    if (battle->Verdict) return *battle->Verdict; // its answer was lost
    if (call.Now > battle->StartedAt + LongestBattle)
        throw Refusal(ErrorTypeEnum::ValidatingExpiredBattleException);
    if (call.From.Body.size() > LargestInput) throw Refusal(ErrorTypeEnum::BattleInconsistencyException);
    const BattleValidateProtoRequest request = read();
    try {
        const auto fought = FightAgain(call, *battle, request);
        return end(*battle, *request.ClientBattleInput, *fought); // from here on nothing is refused any more
    } catch (const std::exception& error) {
        call.Game.Tell(battle->Id + " is refused: " + error.what());
        throw Refusal(ErrorTypeEnum::BattleInconsistencyException);
    }
}

SavedFights& FightsOf(SavedPlayer& player) {
    if (player.Fights) return *player.Fights;
    SavedFights& fights = player.Fights.emplace(); // they have beaten the barbarians
    fights.Crowns = 40;
    fights.Battles = fights.Won = 1;
    fights.Deeds.Set(u32(QuestTypeEnum::AxemanArmy), 10);
    fights.Deeds.Set(u32(QuestTypeEnum::TurretThrasaher), 1);
    return fights;
}

std::vector<ResourceProto> LootOf(const SavedPlayer& defender, DateTime now) {
    std::vector<ResourceProto> loot;
    for (const ItemTypeEnum type : Lootable) {
        int32_t amount = AmountOf(defender, type) / StoredShare;
        for (const ParcelBuildingProto& building : defender.Buildings)
            if (const ResourceProto reserve = ReserveOf(defender, building, now);
                reserve.ResourceType == u32(type))
                amount += reserve.ResourceValue;
        loot.push_back({u32(type), amount, 0});
    }
    return loot;
}

int32_t MostCrowns() { return CrownsFor(AttackerCrowns, u32(BattleOutcome::ThreeStarVictory)); }

void AddBattleRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/battle/search", FindOpponent);
    routes.On("POST", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle", CreateBattle);
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle/{battle}", ValidateBattle);
    routes.On("GET", "api/player/battle/{battle}", RetrieveBattle);
    routes.On("GET", "api/player/crowns", RetrieveCrowns);
}

} // namespace LocalServer

#include "empire/Strongholds.h"
#include "army/BattleRecords.h"
#include "army/Battles.h"
#include "army/Opponents.h"
#include "empire/EmpireEvents.h"
#include "empire/EmpireRules.h"
#include "empire/Empires.h"
#include "empire/Houses.h"
#include "social/Friends.h"
#include "world/Catalogue.h"
#include "world/Figures.h"

#include "battle/IBattle.h"
#include "protocol/enumerations/Empires.h"

#include <algorithm>

namespace LocalServer {
namespace {

using Palvo::Battle::IBattle;

// Two rings of walls around a great hall, each with a gate in the middle of its sides. They are so close that
// nobody can land between them.
struct StrongholdPlan {
    struct Place {
        ParcelBuildingTypeEnum Type{};
        uint32_t X = 0, Y = 0;
        uint32_t From = 0; // the level of the great hall
    };
    std::vector<uint32_t> Rings; // how far they are from the edge of the land
    std::vector<Place> Buildings;
};

std::vector<ParcelBuildingProto> BuildStronghold(World& world, uint32_t hall) {
    static const auto plan = ReadFigures<StrongholdPlan>("Strongholds");
    constexpr uint32_t side = 32, middle = side / 2;
    std::vector<ParcelBuildingProto> buildings;
    const DateTime since = world.Now() - TimeSpan::FromDays(1);
    const auto build = [&](ParcelBuildingTypeEnum type, uint32_t x, uint32_t y, uint32_t level) {
        buildings.push_back(
            MakeBuilding(*FindKind(type), world.NewId("building"), side * x + y, level, since));
        buildings.back().ActiveAt = since;
    };
    for (const StrongholdPlan::Place& place : plan.Buildings)
        if (place.From <= hall)
            build(place.Type, place.X, place.Y,
                  place.Type == ParcelBuildingTypeEnum::CenterTower ? hall : std::max(1u, hall - 1));
    for (const uint32_t low : plan.Rings) {
        const uint32_t high = side - low;
        for (uint32_t at = low; at < high; ++at) {
            if (at == middle) continue; // the gate
            for (const auto& [x, y] : {std::pair(at, low), {high, at}, {side - at, high}, {low, side - at}})
                build(ParcelBuildingTypeEnum::Wall, x, y, std::max(1u, hall - 1));
        }
    }
    return buildings;
}

SavedWarSide& SideOf(SavedWar& war, const std::string& empireId) {
    return war.Sides[war.Sides[0].EmpireId == empireId ? 0 : 1];
}

float SumOf(const SavedWarSide& side) {
    float sum = 0;
    for (const SavedStronghold& stronghold : side.Strongholds) sum += stronghold.Destruction;
    return sum;
}

// The first that still stands, or none.
SavedStronghold* NextOf(SavedWarSide& side) {
    for (SavedStronghold& stronghold : side.Strongholds)
        if (stronghold.Destruction < 1) return &stronghold;
    return nullptr;
}

SavedWar& WarIn(const Call& call) {
    SavedWar* war = FindWar(call.Game, call.From.Capture("empire"));
    if (!war || war->Id != call.From.Capture("event")) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    return *war;
}

// The side of the player's own empire.
SavedWarSide& OwnSide(const Call& call) {
    SavedWar& war = WarIn(call);
    const SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    if (!empire || empire->Id != call.From.Capture("empire") ||
        !MayTakePart(*empire, call.Player, war.StartedAt))
        throw Refusal(ErrorTypeEnum::StartingEmpireEventBattleWhileNotAnActiveMemberException);
    return SideOf(war, empire->Id);
}

bool HasEnded(const SavedWarFight& fight) { return fight.EndedAt != DateTime(); }

SavedPlayer Defender(const SavedStronghold& stronghold) {
    SavedPlayer defender;
    defender.Id = defender.BaseId = stronghold.Id;
    defender.NickName = "A stronghold";
    defender.Buildings = stronghold.Buildings;
    return defender;
}

void Scout(Call& call, ScoutEmpireEventBaseProtoResponse& response) {
    SavedWarSide& side = SideOf(WarIn(call), call.From.Capture("empire"));
    const auto tier = size_t(call.From.Number("tier"));
    if (tier < 1 || tier > side.Strongholds.size()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const SavedPlayer defender = Defender(side.Strongholds[tier - 1]);
    for (const ParcelBuildingProto& building : defender.Buildings)
        response.Buildings.push_back(Shown(defender, building, call.Now));
}

// The battle counts as an attack from its end on.
SavedWarFight& Begin(World& world, SavedWarSide& side, const SavedPlayer& player, u32 tier) {
    const SavedBattle& battle = world.Battles().back();
    SavedWarFight& fight = side.Fights.emplace_back();
    fight.PlayerId = player.Id;
    fight.BattleId = battle.Id;
    fight.Tier = tier;
    fight.StartedAt = world.Now();
    return fight;
}

// Whoever watches the battle again sees how much of the whole lies in ruins. Not so the walls: sentries would
// walk around their rubble, and fight otherwise than they did.
void AddRuins(World& world, const SavedWarFight& fight, const SavedStronghold& stronghold) {
    SavedBattle& battle = *std::ranges::find(world.Battles(), fight.BattleId, &SavedBattle::Id);
    auto& entries = battle.Input->BattleBuildingEntries;
    for (const ParcelBuildingProto& building : stronghold.Buildings) {
        if (building.CurrentHealth != 0 || building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Wall) ||
            std::ranges::count(entries, building.BuildingId, &BattleBuildingEntryProto::Id))
            continue; // in the last case others have destroyed it meanwhile
        BattleBuildingEntryProto& ruin = entries.emplace_back();
        ruin.BuildingType = building.ParcelBuildingType;
        ruin.BuildingLevel = building.BuildingLevel;
        ruin.GridPosition = std::to_string(building.LotId / 32) + "," + std::to_string(building.LotId % 32);
        ruin.Id = building.BuildingId;
        ruin.IsActive = true;
        ruin.CurrentHealth = 0;
    }
}

// As battles count it: walls are worth nothing.
float ShareInRuins(const SavedStronghold& stronghold) {
    float ruins = 0, all = 0;
    for (const ParcelBuildingProto& building : stronghold.Buildings) {
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Wall)) continue;
        ++all;
        ruins += building.CurrentHealth == 0;
    }
    return ruins / all;
}

// What was hit stays so, also what somebody else has hit meanwhile. The others of the empire hear of it.
void End(World& world, SavedWarSide& side, SavedWarFight& fight, IBattle& fought) {
    SavedStronghold& stronghold = side.Strongholds[fight.Tier - 1];
    AddRuins(world, fight, stronghold);
    for (const auto& building : fought.BattleBuildings())
        for (ParcelBuildingProto& own : stronghold.Buildings)
            if (own.BuildingId == building->BuildingId && building->CurHealth < building->MaxHealth)
                own.CurrentHealth =
                    std::clamp(building->CurHealth, 0.0f, own.CurrentHealth.value_or(building->MaxHealth));
    const float before = stronghold.Destruction;
    stronghold.Destruction = std::max(before, ShareInRuins(stronghold));
    fight.Contribution = stronghold.Destruction - before;
    fight.EndedAt = world.Now();
    for (const SavedMember& member : FindEmpire(world, side.EmpireId)->Members)
        if (IsActive(member) && member.PlayerId != fight.PlayerId)
            AddBadge(*world.FindPlayer(member.PlayerId), AlertTypeEnum::EmpireEventBattleCompleted,
                     world.Now());
}

void Attack(Call& call, CreateEmpireEventBattleProtoResponse& response) {
    SavedWarSide& side = OwnSide(call);
    SavedStronghold* stronghold = NextOf(side);
    const SavedWar& war = WarIn(call);
    if (!stronghold || war.EndsAt <= call.Now || war.StartedAt > call.Now)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const u32 tier = u32(stronghold - side.Strongholds.data()) + 1;
    if (call.Body<CreateEmpireEventBattleProtoRequest>().BaseTier != tier)
        throw Refusal(ErrorTypeEnum::StartingEmpireEventBattleOnDestroyedBaseException);
    // The player may not have heard of the last one's beginning: it begins again.
    std::erase_if(side.Fights, [&call](const SavedWarFight& fight) {
        return fight.PlayerId == call.Player.Id && !HasEnded(fight);
    });
    if (std::ranges::count(side.Fights, call.Player.Id, &SavedWarFight::PlayerId) >=
        FiguresOfEvents().War.Attacks)
        throw Refusal(ErrorTypeEnum::StartingEmpireEventBattleBeyondMaxAttemptsAllowedException);
    SavedPlayer defender = Defender(*stronghold);
    const BattleCreateProtoResponse begun = BeginBattle({call.Game, call.Player, defender, call.Now});
    SavedBattle& battle = call.Game.Battles().back();
    battle.Input->AvailableResources.clear();
    battle.Input->TotalAvailableSummoningTreeCount = 1;
    battle.SummonedTroops = SummonedFor(*EmpireOf(call.Game, call.Player), call.Player);
    Begin(call.Game, side, call.Player, tier);
    response.Buildings = begun.ParcelBuildings;
    response.AvailableTroopUnits = call.Player.AvailableTroops;
    response.TrainingTroopUnits = call.Player.TrainingTroops;
    response.BattleCards = begun.BattleCards;
    response.TroopStats = begun.TroopStats;
    response.SpellStats = begun.SpellStats;
    response.BattleId = begun.BattleId;
    response.ExpirationTimer = begun.ExpirationTimer;
    response.SummonedTroops = battle.SummonedTroops;
}

void Judge(Call& call, ValidateEmpireEventBattleProtoResponse& response) {
    SavedWarSide& side = OwnSide(call);
    const auto fight = std::ranges::find(side.Fights, call.From.Capture("battle"), &SavedWarFight::BattleId);
    if (fight == side.Fights.end()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const auto read = [&call] {
        auto sent = call.Body<ValidateEmpireEventBattleProtoRequest>();
        BattleValidateProtoRequest request;
        request.ClientBattleInput = std::move(sent.ClientBattleInput);
        request.ClientBattleResult = std::move(sent.ClientBattleResult);
        // Who could not read their tree fights without it.
        const auto battle =
            std::ranges::find(call.Game.Battles(), call.From.Capture("battle"), &SavedBattle::Id);
        if (request.ClientBattleInput && !request.ClientBattleInput->TotalAvailableSummoningTreeCount)
            battle->Input->TotalAvailableSummoningTreeCount = 0;
        return request;
    };
    const auto end = [&](SavedBattle& battle, const BattleInputProto& input, IBattle& fought) {
        const int32_t crowns = FightsOf(call.Player).Crowns; // wars are not about them
        SavedPlayer defender = Defender(side.Strongholds[fight->Tier - 1]);
        const auto verdict = EndBattle({call.Game, call.Player, defender, call.Now}, battle, input, fought);
        FightsOf(call.Player).Crowns = crowns;
        End(call.Game, side, *fight, fought);
        return verdict;
    };
    const BattleValidateProtoResponse verdict = JudgeBattle(call, read, end);
    response.BattleOutcome = verdict.BattleOutcome;
    response.TroopsLost = verdict.TroopsLost;
    response.UpdatedQuests = verdict.UpdatedQuests;
    response.BattleStartAt = verdict.BattleStartAt;
    response.BattleEndAt = verdict.BattleEndAt;
    response.TotalDestructionPercentage = side.Strongholds[fight->Tier - 1].Destruction;
    response.ContributedDestructionPercentage = fight->Contribution;
    response.AvailableTroopUnits = call.Player.AvailableTroops;
    response.TrainingTroopUnits = call.Player.TrainingTroops;
    response.UpdatedEvent = WarOf(call.Game, *EmpireOf(call.Game, call.Player), call.Player);
}

std::vector<EventParticipentProto> ParticipantsOf(World& world, const SavedWarSide& side,
                                                  const std::string& viewer) {
    std::vector<EventParticipentProto> participants;
    for (const SavedWarFight& fight : side.Fights) {
        const SavedPlayer* player = world.FindPlayer(fight.PlayerId);
        if (!player || !HasEnded(fight)) continue;
        auto line = std::ranges::find(participants, player->NickName, &EventParticipentProto::Username);
        if (line == participants.end()) {
            line = participants.insert(participants.end(), EventParticipentProto());
            line->Username = player->NickName;
            line->Avatar = player->Avatar;
            line->IsPlayer = player->Id == viewer;
        }
        line->BattleAttempts.Set(i32(line->BattleAttempts.Count()) + 1,
                                 EventBattleAttemptProto{fight.BattleId, fight.Contribution, fight.Tier});
    }
    return participants;
}

std::vector<EventBattleReplayProto> ReplaysOf(World& world, const SavedWarSide& side) {
    std::vector<EventBattleReplayProto> replays;
    for (const SavedWarFight& fight : side.Fights)
        if (const SavedPlayer* player = world.FindPlayer(fight.PlayerId); player && HasEnded(fight))
            replays.push_back({player->NickName, u32(player->Avatar), fight.StartedAt, fight.EndedAt,
                               fight.Contribution, fight.BattleId, fight.Tier});
    return replays;
}

map<u32, std::optional<EmpireEventBaseStatsProto>> ProgressOf(const SavedWarSide& side) {
    map<u32, std::optional<EmpireEventBaseStatsProto>> progress;
    for (const SavedStronghold& stronghold : side.Strongholds)
        progress.Set(u32(progress.Count()) + 1,
                     EmpireEventBaseStatsProto{stronghold.Id, stronghold.Hall, stronghold.Destruction});
    return progress;
}

} // namespace

SavedWar* FindWar(World& world, const std::string& empireId) {
    for (SavedEmpire& empire : world.Empires())
        if (empire.War)
            for (const SavedWarSide& side : empire.War->Sides)
                if (side.EmpireId == empireId) return &*empire.War;
    return nullptr;
}

void CallOffWar(World& world, const std::string& empireId) {
    for (SavedEmpire& empire : world.Empires())
        if (empire.War && FindWar(world, empireId) == &*empire.War) empire.War.reset();
}

void StartWar(World& world, SavedEmpire& empire, const Dates& dates, const std::string& against) {
    SavedEmpire* opponent = FindEmpire(world, against);
    if (!opponent || opponent == &empire)
        for (SavedEmpire& one : world.Empires()) // who has had the longest rest
            if (&one != &empire &&
                (!opponent || opponent == &empire || EventsEndAt(world, one) < EventsEndAt(world, *opponent)))
                opponent = &one;
    Conclude(world, empire); // each fights one at a time
    Conclude(world, *opponent);
    SavedWar& war = empire.War.emplace();
    war.Id = world.NewId("war");
    war.StartedAt = dates.Begins;
    war.EndsAt = dates.Ends;
    for (const SavedEmpire* one : {&empire, opponent}) {
        SavedWarSide& side = war.Sides.emplace_back();
        side.EmpireId = one->Id;
        for (const u32 hall : FiguresOfEvents().War.Halls) {
            SavedStronghold& stronghold = side.Strongholds.emplace_back();
            stronghold.Id = world.NewId("stronghold");
            stronghold.Hall = hall;
            stronghold.Buildings = BuildStronghold(world, hall);
        }
    }
}

std::optional<EventDetailsProto> WarOf(World& world, const SavedEmpire& empire, const SavedPlayer& player) {
    SavedWar* saved = FindWar(world, empire.Id);
    if (!saved) return {};
    const SavedWarSide& own = SideOf(*saved, empire.Id);
    const SavedWarSide& other = saved->Sides[&own == &saved->Sides[0] ? 1 : 0];
    const SavedEmpire* opponent = FindEmpire(world, other.EmpireId);
    EventDetailsProto war;
    war.EventId = saved->Id;
    war.EventType = u32(EventTypeEnum::EMPIRE_WARS_ONE);
    war.EventCategory = u32(EventCategoryTypeEnum::EmpireWars);
    war.StartAt = saved->StartedAt;
    war.EndAt = saved->EndsAt;
    war.EmpireId = empire.Id;
    war.EmpireName = empire.Name;
    war.EmpireFlagId = empire.FlagId;
    war.OpponentEmpireId = other.EmpireId;
    war.OpponentEmpireName = opponent ? opponent->Name : "A fallen empire";
    war.OpponentEmpireFlagId = opponent ? opponent->FlagId : 5;
    war.MaxBattleAttempts = FiguresOfEvents().War.Attacks;
    war.EmpireTotalDestructionPercentage = SumOf(own);
    war.OpponentTotalDestructionPercentage = SumOf(other);
    war.EmpireBaseProgress = ProgressOf(own);
    war.OpponentBaseProgress = ProgressOf(other);
    war.Participants = ParticipantsOf(world, own, player.Id);
    war.OpponentEventParticipants = ParticipantsOf(world, other, player.Id);
    war.BattleReplays = ReplaysOf(world, own);
    war.OpponentBattleReplays = ReplaysOf(world, other);
    if (!war.BattleReplays.empty()) war.EmpireLastBattleEndAt = war.BattleReplays.back().BattleEndAt;
    if (!war.OpponentBattleReplays.empty())
        war.OpponentLastBattleEndAt = war.OpponentBattleReplays.back().BattleEndAt;
    if (SumOf(own) != SumOf(other))
        war.LeadingEmpireId = SumOf(own) > SumOf(other) ? own.EmpireId : other.EmpireId;
    else if (SumOf(own) == float(own.Strongholds.size())) // both have destroyed all: the faster one leads
        war.LeadingEmpireId =
            war.EmpireLastBattleEndAt < war.OpponentLastBattleEndAt ? own.EmpireId : other.EmpireId;
    war.IsPrizeClaimable = saved->EndsAt <= world.Now() && MayTakePart(empire, player, saved->StartedAt);
    const auto& figures = FiguresOfEvents().War;
    war.EventPrizes[0].Set(1, CrateOf(figures.Losers));
    war.EventPrizes[1].Set(1, CrateOf(figures.Winners));
    const bool hasClaimed = std::ranges::count(saved->Claimed, player.Id) > 0;
    return hasClaimed ? std::nullopt : std::optional(war); // for them it is over
}

void TakeWarPrize(World& world, const SavedEmpire& empire, const SavedPlayer& player) {
    FindWar(world, empire.Id)->Claimed.push_back(player.Id);
}

void Storm(World& world, const SavedEmpire& empire, SavedPlayer& player, int strength) {
    SavedWar* war = FindWar(world, empire.Id);
    SavedWarSide* side = war ? &SideOf(*war, empire.Id) : nullptr;
    SavedStronghold* stronghold = side ? NextOf(*side) : nullptr;
    if (!stronghold) return;
    SavedPlayer defender = Defender(*stronghold);
    const int32_t crowns = FightsOf(player).Crowns; // wars are not about them
    Raid(world, player, defender, strength, [&](IBattle& fought) {
        const u32 tier = u32(stronghold - side->Strongholds.data()) + 1;
        End(world, *side, Begin(world, *side, player, tier), fought);
    });
    FightsOf(player).Crowns = crowns;
}

void EndWar(World& world, const SavedEmpire& empire, const std::string& how) {
    SavedWar* war = FindWar(world, empire.Id);
    if (!war) return;
    war->EndsAt = world.Now();
    if (how != "won" && how != "lost") return;
    SavedWarSide& own = SideOf(*war, empire.Id);
    SavedWarSide& best = how == "won" ? own : war->Sides[&own == &war->Sides[0] ? 1 : 0];
    for (SavedStronghold& stronghold : best.Strongholds) stronghold.Destruction = 1;
}

void AddStrongholdRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/empires/{empire}/events/{event}/baseTiers/{tier}", Scout);
    routes.On("POST", "api/empires/{empire}/events/{event}/battles", Attack);
    routes.On("PUT", "api/empires/{empire}/events/{event}/battles/{battle}", Judge);
    routes.On("GET", "api/empires/{empire}/events/{event}/battles/{battle}", RetrieveBattle);
}

} // namespace LocalServer

#include "empire/Strongholds.h"
#include "army/BattleRecords.h"
#include "army/Battles.h"
#include "empire/Empires.h"
#include "empire/Houses.h"

#include "battle/IBattle.h"
#include "protocol/enumerations/Empires.h"

#include <algorithm>

namespace LocalServer {
namespace {

constexpr int32_t MostAttempts = 2; // of each member
constexpr u32 OnlyTier = 1;

std::string EventOf(const SavedEmpire& empire) { return "war-" + empire.Id; }

SavedWar& WarIn(const Call& call) {
    for (SavedEmpire& empire : call.Game.Empires())
        if (empire.War && EventOf(empire) == call.From.Capture("event")) return *empire.War;
    throw Refusal(ErrorTypeEnum::InvalidRequestException);
}

// The player's own war, to take part in.
SavedWar& OwnWar(const Call& call) {
    const SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    if (!empire || EventOf(*empire) != call.From.Capture("event"))
        throw Refusal(ErrorTypeEnum::StartingEmpireEventBattleWhileNotAnActiveMemberException);
    return WarIn(call);
}

void Scout(Call& call, ScoutEmpireEventBaseProtoResponse& response) {
    const SavedPlayer& stronghold = *WarIn(call).Stronghold;
    for (const ParcelBuildingProto& building : stronghold.Buildings)
        response.Buildings.push_back(Shown(stronghold, building, call.Now));
}

void Attack(Call& call, CreateEmpireEventBattleProtoResponse& response) {
    SavedWar& war = OwnWar(call);
    if (++war.Attempts[call.Player.Id] > MostAttempts)
        throw Refusal(ErrorTypeEnum::StartingEmpireEventBattleBeyondMaxAttemptsAllowedException);
    const BattleCreateProtoResponse begun = BeginBattle({call.Game, call.Player, *war.Stronghold, call.Now});
    SavedBattle& battle = call.Game.Battles().back();
    battle.Input->AvailableResources.clear();
    battle.Input->TotalAvailableSummoningTreeCount = 1;
    battle.SummonedTroops = SummonedFor(*EmpireOf(call.Game, call.Player), call.Player);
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
    SavedWar& war = OwnWar(call);
    const auto read = [&call] {
        auto sent = call.Body<ValidateEmpireEventBattleProtoRequest>();
        BattleValidateProtoRequest request;
        request.ClientBattleInput = std::move(sent.ClientBattleInput);
        request.ClientBattleResult = std::move(sent.ClientBattleResult);
        return request;
    };
    const auto end = [&](SavedBattle& battle, const BattleInputProto& input, Palvo::Battle::IBattle& fought) {
        const int32_t crowns = FightsOf(call.Player).Crowns; // wars are not about them
        const auto verdict =
            EndBattle({call.Game, call.Player, *war.Stronghold, call.Now}, battle, input, fought);
        FightsOf(call.Player).Crowns = crowns;
        for (const auto& building : fought.BattleBuildings())
            for (ParcelBuildingProto& own : war.Stronghold->Buildings)
                if (own.BuildingId == building->BuildingId && building->CurHealth < building->MaxHealth)
                    own.CurrentHealth = std::max(building->CurHealth, 0.0f);
        return verdict;
    };
    const float before = war.Destruction;
    const BattleValidateProtoResponse verdict = JudgeBattle(call, read, end);
    war.Destruction = std::max(before, verdict.TotalBaseDestroyed);
    response.BattleOutcome = verdict.BattleOutcome;
    response.TroopsLost = verdict.TroopsLost;
    response.BattleStartAt = verdict.BattleStartAt;
    response.BattleEndAt = verdict.BattleEndAt;
    response.TotalDestructionPercentage = war.Destruction;
    response.ContributedDestructionPercentage = war.Destruction - before;
    response.AvailableTroopUnits = call.Player.AvailableTroops;
    response.TrainingTroopUnits = call.Player.TrainingTroops;
    response.UpdatedEvent = WarOf(*EmpireOf(call.Game, call.Player));
}

} // namespace

void StartWar(World& world, SavedEmpire& empire) {
    SavedWar& war = empire.War.emplace();
    war.StartedAt = world.Now();
    const SavedPlayer& greatest = *std::ranges::max_element(
        world.Players(), {}, [](const SavedPlayer& player) { return player.Buildings.size(); });
    SavedPlayer& stronghold = war.Stronghold.emplace();
    stronghold.Id = "stronghold-1";
    stronghold.NickName = "The Marshwardens";
    stronghold.Buildings = greatest.Buildings;
    stronghold.BaseSkin = greatest.BaseSkin;
}

std::optional<EventDetailsProto> WarOf(const SavedEmpire& empire) {
    if (!empire.War) return {};
    EventDetailsProto war;
    war.EventId = EventOf(empire);
    war.EventType = u32(EventTypeEnum::EMPIRE_WARS_ONE);
    war.EventCategory = u32(EventCategoryTypeEnum::EmpireWars);
    war.StartAt = empire.War->StartedAt;
    war.EndAt = empire.War->StartedAt + TimeSpan::FromDays(1);
    war.EmpireId = empire.Id;
    war.EmpireName = empire.Name;
    war.EmpireFlagId = empire.FlagId;
    war.OpponentEmpireId = "empire-marshwardens";
    war.OpponentEmpireName = empire.War->Stronghold->NickName;
    war.MaxBattleAttempts = MostAttempts;
    war.EmpireTotalDestructionPercentage = empire.War->Destruction;
    war.EmpireBaseProgress.Set(
        OnlyTier, EmpireEventBaseStatsProto{empire.War->Stronghold->Id, 1, empire.War->Destruction});
    return war;
}

void AddStrongholdRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/empires/{empire}/events/{event}/baseTiers/{tier}", Scout);
    routes.On("POST", "api/empires/{empire}/events/{event}/battles", Attack);
    routes.On("PUT", "api/empires/{empire}/events/{event}/battles/{battle}", Judge);
    routes.On("GET", "api/empires/{empire}/events/{event}/battles/{battle}", RetrieveBattle);
}

} // namespace LocalServer

#include "modules/base/battle/replay/BattleReplayProviderBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/records/Convert.h"
#include "api/records/army/Battle.h"
#include "api/records/base/ParcelBuilding.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"

namespace Palvo {
namespace {

Ref<ParcelBuilding> MakeBuilding(const Battle::BattleBuildingEntry& entry,
                                 const Battle::BattleBuildingStats& stats) {
    const auto building = std::make_shared<ParcelBuilding>();
    const DateTime now = PalvoTime::UtcNow();
    building->ParcelBuildingType = entry.BuildingType;
    building->BuildingLevel = entry.BuildingLevel;
    building->SetGridPos(entry.GridPosition);
    building->BuildingSize = stats.BuildingSize;
    building->BuildingId = entry.Id.value_or("");
    building->BuildingAvailableAt = now + TimeSpan::FromDays(entry.IsBuildingOrUpgrading ? 365 : -365);
    building->DefenseTargetRange = stats.DefenseTargetRange;
    building->DefenseInnerRadius = stats.DefenseInnerRadius;
    building->BuildingHp = stats.BuildingHp;
    building->DefenseDamageFrequency = stats.DefenseDamageFrequency;
    building->DefenseDamageValue = stats.DefenseDamageValue;
    building->DefenseDamageDelay = stats.DefenseDamageDelay;
    building->StorageItems = stats.StorageItems;
    building->DefenseUnitsGenerationTimeSpans = stats.DefenseUnitsGenerationTimeSpans;
    building->SentryUnitCounts = stats.SentryUnitCounts;
    building->DefenseSplashRadius = stats.DefenseSplashRadius;
    if (entry.IsActive) building->ActiveAt = now - TimeSpan::FromDays(1);
    if (entry.LootableResourceReserve) building->ResourceReserve = *entry.LootableResourceReserve;
    building->SpecialDefenseEndAt = entry.SpecialDefenseEndAt;
    return building;
}

// The defender's base when the attack began: what lay in ruins already is not there.
Ref<ParcelBase> BaseFromBattleInput(const Battle::BattleInput& input) {
    const auto base = std::make_shared<ParcelBase>();
    for (const Battle::BattleBuildingEntry& entry : input.BattleBuildingEntries) {
        const Battle::BattleBuildingStats* stats = input.BattleBuildingStats.Find(entry.BuildingType);
        if (!stats || entry.CurrentHealth == 0.0f) continue;
        const Ref<ParcelBuilding> building = MakeBuilding(entry, *stats);
        base->ParcelBuildings.Set(building->GridPos(), building);
    }
    return base;
}

} // namespace

Promise<> BattleReplayProviderBridge::Initialize(const std::string& battleId) {
    return Load(_playerApi.Battle.Get(battleId), false);
}

Promise<> BattleReplayProviderBridge::Initialize(const std::string& empireId, const std::string& eventId,
                                                 const std::string& battleId) {
    return Load(_empiresApi.Events.Battles.Get(empireId, eventId, battleId), true);
}

Promise<> BattleReplayProviderBridge::Load(const Promise<Ref<BattleRetrieve>>& replay, bool isStrongholdWar) {
    const Promise<> loaded;
    replay.Progress(nullptr, [loaded](float progress) { loaded.ReportProgress(progress); });
    replay
        .Then(this,
              [this, loaded, isStrongholdWar](const Ref<BattleRetrieve>& answer) {
                  const auto input =
                      std::make_shared<Battle::BattleInput>(To<Battle::BattleInput>(answer->Input));
                  if (input->BattleBuildingEntries.empty())
                      throw UnreadableAnswerException("The answer lacks the battle");
                  _base = BaseFromBattleInput(*input);
                  // Another engine would end the battle otherwise: then there is only the base to see.
                  const bool isSameEngine =
                      answer->BattleEngineVersion.Major == Battle::BattleEngine::Version().Major;
                  _battleInput = isSameEngine ? input : nullptr;
                  _battleReplay->Setup(*answer, *input, isStrongholdWar);
                  loaded.ReportProgress(1);
                  loaded.Resolve();
              })
        .Catch(this, [loaded](const std::exception_ptr& error) {
            loaded.ReportProgress(1);
            loaded.Reject(error);
        });
    return loaded;
}

void BattleReplayProviderBridge::Deinitialize() {
    _base.reset();
    _battleInput.reset();
}

} // namespace Palvo

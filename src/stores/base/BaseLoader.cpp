#include "stores/base/BaseLoader.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/empire/EmpireEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/base/IBattleReplayProvider.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/IEmpireEventBattleService.h"

namespace Palvo {
namespace {

// The result of some work, with the progress of the work itself.
template <class T> Promise<Ref<IBase>> Reporting(const Promise<T>& work, const Promise<Ref<IBase>>& result) {
    const Promise<Ref<IBase>> base;
    work.Progress(nullptr, [base](float progress) { base.ReportProgress(progress); });
    base.Follow(result);
    return base;
}

} // namespace

BaseLoader::BaseLoader(IApiClientTile& tileApi, IApiClientPlayer& playerApi,
                       IBattleReplayProvider& battleReplayProvider,
                       IEmpireEventBattleService& empireEventBattleService,
                       VisitBaseSetupSignal& visitBaseSetupSignal)
    : _tileApi(tileApi), _playerApi(playerApi), _battleReplayProvider(battleReplayProvider),
      _empireEventBattleService(empireEventBattleService) {
    visitBaseSetupSignal.Subscribe(
        this, [this](const std::string& username, int32_t, VisitBaseExitIntent) { _username = username; });
}

Promise<Ref<IBase>> BaseLoader::GetBaseFromBaseInfo(const BaseInfo& info) {
    const StrongholdWarsOptions& war = info.StrongholdWarsOptions;
    switch (info.EntryIntent) {
    case EntryIntentEnum::BattleReplay:
        return GetBaseFromReplay(_battleReplayProvider.Initialize(info.BaseID));
    case EntryIntentEnum::StrongHoldWarsBattleReplay:
        return GetBaseFromReplay(_battleReplayProvider.Initialize(war.EmpireId, war.EventId, info.BaseID));
    case EntryIntentEnum::ScoutEmpireEventBattleBase:
        return GetEmpireEventBattleBase(war.Tier, war.IsEnemyBase);
    default:
        return _tileApi.Parcel.Base.Get(info.TileX, info.TileY, info.ParcelID, info.BaseID);
    }
}

Promise<Ref<IBase>> BaseLoader::GetBaseFromReplay(const Promise<>& replay) {
    return Reporting(replay, replay.Then(this, [this] { return _battleReplayProvider.BaseFromReplay(); }));
}

Promise<Ref<IBase>> BaseLoader::GetEmpireEventBattleBase(int32_t tier, bool isEnemyBase) {
    const auto scouting = isEnemyBase ? _empireEventBattleService.ScoutEnemyBase(tier)
                                      : _empireEventBattleService.ScoutBase(tier);
    return Reporting(scouting, scouting.Then(this, [](const Ref<ScoutEmpireEventBaseRetrieve>& scouted) {
        const auto base = std::make_shared<ParcelBase>();
        for (const Ref<ParcelBuilding>& building : scouted->Buildings) {
            if (building->CurrentHealth.value_or(1) <= 0) continue;
            base->ParcelBuildings.Add(building->GridPos(), building);
        }
        return base;
    }));
}

Promise<Ref<IBase>> BaseLoader::FollowBase(const Ref<BaseInfo>& info) {
    const Promise<Ref<IBase>> load = GetBaseFromBaseInfo(*info);
    return Reporting(load, load.Catch(this, [this, info](const ApiResponseException& error) {
        // Only a visit tells whose base it is.
        if (error.ApiErrorType != ErrorTypeEnum::TileEntityHasMovedException ||
            info->EntryIntent != EntryIntentEnum::VisitBase || _username.empty())
            throw;
        return _playerApi.Profile.Get(_username, "").Then(this, [this, info](const Ref<ProfileStats>& owner) {
            info->ParcelID = owner->BaseParcelId;
            info->TileX = uint32_t(owner->BaseTileLocation.X);
            info->TileY = uint32_t(owner->BaseTileLocation.Y);
            return GetBaseFromBaseInfo(*info);
        });
    }));
}

} // namespace Palvo

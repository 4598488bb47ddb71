#pragma once

#include "api/records/base/ParcelBase.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

using Mobile::Modules::Baseview::IBase;

class IBattleReplayProvider;
class IEmpireEventBattleService;
struct IApiClientPlayer;
struct IApiClientTile;
struct VisitBaseSetupSignal;

// Fetches a base from where it is kept: the map, the recording of a battle, or a war of empires. All promises
// report the progress.
class BaseLoader final : private Owner {
public:
    BaseLoader(IApiClientTile& tileApi, IApiClientPlayer& playerApi,
               IBattleReplayProvider& battleReplayProvider,
               IEmpireEventBattleService& empireEventBattleService,
               VisitBaseSetupSignal& visitBaseSetupSignal);

    Promise<Ref<IBase>> GetBaseFromBaseInfo(const BaseInfo& info);
    // Looks for a visited base that has moved at its new place, which it notes in the information.
    Promise<Ref<IBase>> FollowBase(const Ref<BaseInfo>& info);

private:
    Promise<Ref<IBase>> GetBaseFromReplay(const Promise<>& replay);
    Promise<Ref<IBase>> GetEmpireEventBattleBase(int32_t tier, bool isEnemyBase);

    IApiClientTile& _tileApi;
    IApiClientPlayer& _playerApi;
    IBattleReplayProvider& _battleReplayProvider;
    IEmpireEventBattleService& _empireEventBattleService;
    std::string _username; // of the player who was visited last
};

} // namespace Palvo

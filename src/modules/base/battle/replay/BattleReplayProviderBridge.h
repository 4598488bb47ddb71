#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "stores/base/IBattleReplayProvider.h"

namespace Palvo::inline Api::inline Poco {
struct BattleRetrieve;
}

namespace Palvo {

class BattleReplayViewModel;
struct IApiClientEmpires;
struct IApiClientPlayer;

class BattleReplayProviderBridge final : public IBattleReplayProvider, private Owner {
public:
    BattleReplayProviderBridge(IApiClientPlayer& playerApi, IApiClientEmpires& empiresApi,
                               Lazy<BattleReplayViewModel> battleReplay)
        : _playerApi(playerApi), _empiresApi(empiresApi), _battleReplay(std::move(battleReplay)) {}

    Promise<> Initialize(const std::string& battleId) override;
    Promise<> Initialize(const std::string& empireId, const std::string& eventId,
                         const std::string& battleId) override;
    void Deinitialize() override;
    Ref<Mobile::Modules::Baseview::IBase> BaseFromReplay() override { return _base; }
    Ref<const Battle::BattleInput> BattleInput() override { return _battleInput; }

private:
    Promise<> Load(const Promise<Ref<BattleRetrieve>>& replay, bool isStrongholdWar);

    IApiClientPlayer& _playerApi;
    IApiClientEmpires& _empiresApi;
    Lazy<BattleReplayViewModel> _battleReplay;
    Ref<Mobile::Modules::Baseview::IBase> _base;
    Ref<const Battle::BattleInput> _battleInput;
};

} // namespace Palvo

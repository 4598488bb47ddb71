#include "stores/base/BaseBuildingRefreshManager.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"

namespace Palvo {

void BaseBuildingRefreshManager::Initialize() {
    _refreshBaseBuildingSignal.Subscribe(this, &BaseBuildingRefreshManager::RefreshBuildings);
}

bool BaseBuildingRefreshManager::IsHome() const {
    const Ref<BaseInfo> shown = _baseProvider.LoadedBaseInfo();
    return _gameStateSignal.CurrentState() == GameState::BaseView && shown && shown->IsPlayers;
}

void BaseBuildingRefreshManager::RefreshBuildings() {
    if (!IsHome()) return; // whoever comes home loads them anyway, and no battle is disturbed
    _baseProvider.InitializeBase().Then(this, [this](const Ref<IBase>& base) {
        if (!IsHome()) return;
        for (const auto& [cell, building] : base->ParcelBuildings)
            RaiseLogged("BaseBuildingRefreshManager.RefreshBuildings()", _baseProvider.OnBuildingChanged,
                        building);
    });
}

} // namespace Palvo

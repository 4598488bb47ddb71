#include "stores/base/BaseBuildingRefreshManager.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"

namespace Palvo {

void BaseBuildingRefreshManager::Initialize() {
    _refreshBaseBuildingSignal.Subscribe(this, &BaseBuildingRefreshManager::RefreshBuildings);
}

void BaseBuildingRefreshManager::RefreshBuildings() {
    if (const Ref<IBase> base = _baseProvider.LoadedBase(); base && !base->IsPlayers) return;
    _baseProvider.InitializeBase().Then(this, [this](const Ref<IBase>& base) {
        if (_gameStateSignal.CurrentState() != GameState::BaseView || !base->IsPlayers) return;
        for (const auto& [cell, building] : base->ParcelBuildings)
            RaiseLogged("BaseBuildingRefreshManager.RefreshBuildings()", _baseProvider.OnBuildingChanged,
                        building);
    });
}

} // namespace Palvo

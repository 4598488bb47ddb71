#include "modules/base/data/BaseBuildingRefreshManager.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"

#include <algorithm>

namespace Palvo {

void BaseBuildingRefreshManager::Initialize() {
    _refreshBaseBuildingSignal.Subscribe(this, &BaseBuildingRefreshManager::RefreshBuildings);
}

void BaseBuildingRefreshManager::RefreshBuildings() {
    _baseProvider.InitializeBase().Then(this, [this](const Ref<IBase>& base) {
        if (_gameStateSignal.CurrentState() != GameState::BaseView || !base->IsPlayers) return;
        const std::vector<IBaseBuildingController*> controllers = _baseViewer->BaseBuildingControllers();
        for (const auto& [cell, building] : base->ParcelBuildings) {
            const auto controller =
                std::ranges::find(controllers, building->BuildingId, [](IBaseBuildingController* shown) {
                    return shown->ParcelBuilding()->BuildingId;
                });
            if (controller != controllers.end())
                (*controller)->SetParcelBuilding(building);
            else
                _baseViewer->AddBuilding(building);
        }
    });
}

} // namespace Palvo

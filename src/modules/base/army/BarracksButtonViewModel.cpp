#include "modules/base/army/BarracksButtonViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {

BarracksButtonViewModel::BarracksButtonViewModel(
    BaseViewStateSignal& baseViewStateSignal, IPlayerInventory& playerInventory, IBaseProvider& baseProvider,
    Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons)
    : _baseViewStateSignal(baseViewStateSignal), _baseProvider(baseProvider),
      _alertIcon(alertIcons.Create({AlertTypeEnum::NewTroopDiscovered})) {
    SetBarracksButtonAlertIcon(_alertIcon.get());
    playerInventory.OnResourceItemsChanged.Subscribe(this, [this] { ActivateBarracksButton(); });
    baseProvider.OnBaseLoaded.Subscribe(this, &BarracksButtonViewModel::ActivateBarracksButton);
    baseProvider.OnBuildingChanged.Subscribe(this, [this] { ActivateBarracksButton(); });
}

void BarracksButtonViewModel::ActivateBarracksButton() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    if (!base || !base->IsPlayers) return; // the button is there again when the player is back
    SetBarracksButtonActive(std::ranges::any_of(base->ParcelBuildings, [](const auto& entry) {
        return entry.second->ParcelBuildingType == ParcelBuildingTypeEnum::Barrack &&
               entry.second->IsDoneBuilding();
    }));
}

void BarracksButtonViewModel::SetAlertIconActive(bool isActive) { _alertIcon->SetParentOverride(isActive); }

void BarracksButtonViewModel::OnBarracksPressed() { _baseViewStateSignal.Fire(BaseViewState::Barracks); }

} // namespace Palvo

#include "moc_BarracksButtonViewModel.cpp"

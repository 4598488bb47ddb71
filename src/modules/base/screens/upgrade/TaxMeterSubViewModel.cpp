#include "modules/base/screens/upgrade/TaxMeterSubViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/PalvoTime.h"
#include "stores/base/IPlayerProduction.h"

namespace Palvo {

TaxMeterSubViewModel::TaxMeterSubViewModel(IPlayerProduction& playerProduction)
    : _playerProduction(playerProduction) {
    playerProduction.OnResourceProductionChanged.Subscribe(this, &TaxMeterSubViewModel::ReadProduction);
    ReadProduction();
}

void TaxMeterSubViewModel::ReadProduction() {
    _playerProduction.GetIsGoldProductionBoosted().Then(this,
                                                        [this](bool isBoosted) { SetIsBoosted(isBoosted); });
    _playerProduction.GetGoldProductionPerHour().Then(this, [this](int32_t rate) { _goldPerHour = rate; });
}

void TaxMeterSubViewModel::SetUpTaxValuesFromParcelBuilding(const Ref<ParcelBuilding>& building) {
    if (!building) return;
    _greatHall = building;
    const Resource* production = building->ResourceProduction.Find(building->BuildingLevel);
    SetMaxCapacityTaxes(production ? float(production->ResourceMaxCapacity) : 0);
    for (const char* name : {"CurrentTaxes", "IsMaxed"}) OnPropertyChanged(name);
}

float TaxMeterSubViewModel::GetCurrentTaxes() const {
    if (!_greatHall) return 0;
    const auto stored = float(_greatHall->ResourceReserve.ResourceValue);
    const DateTime now = PalvoTime::UtcNow();
    const DateTime since = _greatHall->ReservesLastCalculatedAt.value_or(now);
    return since > now ? stored : stored + float((now - since).TotalHours() * _goldPerHour);
}

bool TaxMeterSubViewModel::GetIsMaxed() const { return GetCurrentTaxes() >= GetMaxCapacityTaxes(); }

} // namespace Palvo

#include "moc_TaxMeterSubViewModel.cpp"

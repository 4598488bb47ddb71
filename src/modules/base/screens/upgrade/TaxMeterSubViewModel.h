#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IPlayerProduction;

// The taxes that the great hall has gathered, against what it can hold.
class TaxMeterSubViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(float, MaxCapacityTaxes, 0)
    COMPUTED(float, CurrentTaxes) // grows with the time
    COMPUTED(bool, IsMaxed)
    QUIET_PROPERTY(bool, IsBoosted, false)
public:
    explicit TaxMeterSubViewModel(IPlayerProduction& playerProduction);
    void SetUpTaxValuesFromParcelBuilding(const Ref<ParcelBuilding>& building);

private:
    void ReadProduction();

    IPlayerProduction& _playerProduction;
    Ref<ParcelBuilding> _greatHall;
    int32_t _goldPerHour = 0;
};

} // namespace Palvo

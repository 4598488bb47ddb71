#pragma once

#include "bridges/standins/StandIn.h"
#include "modules/base/contracts/IAdBoostConfirmation.h"
#include "modules/main/contracts/ISpeedUpService.h"

namespace Palvo {

// Nobody confirms an ad.
class NoAdBoostConfirmation final : public IAdBoostConfirmation {
public:
    void SetAdBoostResource(ResourceItemTypeEnum) override {}
};

// Everything takes its time.
class NoSpeedUps final : public ISpeedUpService {
public:
    Promise<Ref<AppliedInventoryItem>> SpeedUpBuildingUpgrade(bool, const Ref<ParcelBuilding>&,
                                                              InventoryItemTypeEnum) override {
        return NotAvailable();
    }
    Promise<Ref<AppliedInventoryItem>> SpeedUpRecruitment(bool, InventoryItemTypeEnum) override {
        return NotAvailable();
    }
};

} // namespace Palvo

#pragma once

#include "engine/views/ViewModel.h"
#include "modules/base/battle/hud/DeployBarViewModel.h"

namespace Palvo {

class ICountLerpController;

// What an attacker and whoever watches a replay see of a battle's course.
class BattleHudViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(int, TotalBuildings, 1) // without walls
    OWN_PROPERTY(int, CurrentBuildings, 1)
    COMPUTED(float, DestructionPercentage) // from 0 to 1, as far as it has counted
    COMPUTED(QString, DestructionPercentageString)
    PROPERTY(Palvo::DeployBarViewModel*, DeployBar)
public:
    virtual void ShowTime(float curBattleTime, float maxBattleTime) = 0;
    // Of what the defender had, so much is gone.
    virtual void ShowLoot(ItemTypeEnum resourceType, int taken) = 0;

    DeployBarViewModel& Deploy() { return *_deployBar; }

protected:
    BattleHudViewModel(ICountLerpController& countLerpController, OnBattleItemTypeSelectedSignal& selected);
    void SetDestructionPercentage(float value); // counts there

    ICountLerpController& _countLerpController;

private:
    Owned<DeployBarViewModel> _deployBar;
    float _destructionPercentage = 0;
    Scope _count;
};

} // namespace Palvo

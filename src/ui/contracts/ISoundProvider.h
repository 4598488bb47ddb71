#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "ui/contracts/SoundTables.h"

namespace Palvo {

// The catalogue of sounds. Each table arrives once it has been loaded.
class ISoundProvider {
public:
    virtual ~ISoundProvider() = default;
    virtual bool IsDone() = 0; // nothing more is being waited for

    virtual Promise<Ref<Palvo::SoundsMusic>> SoundsMusic() = 0;
    virtual Promise<Ref<SoundsUnitAxeman>> AxemanUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> ArcherUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> BatteringRamUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> CatapultUnit() = 0;
    virtual Promise<Ref<SoundsUnitDragon>> DragonUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> RaiderUnit() = 0;
    virtual Promise<Ref<SoundsUnitSorceress>> SorceressUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> WarElephantUnit() = 0;
    virtual Promise<Ref<SoundsUnitEaglet>> EagletUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> WartlockUnit() = 0;
    virtual Promise<Ref<SoundsUnitGlube>> GlubeUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> RougeUnit() = 0;
    virtual Promise<Ref<SoundsUnit>> CannoonUnit() = 0;
    virtual Promise<Ref<SoundsBuilding>> BarrelRocketBuilding() = 0;
    virtual Promise<Ref<SoundsBuilding>> MortarBuilding() = 0;
    virtual Promise<Ref<SoundsBuilding>> TurretBuilding() = 0;
    virtual Promise<Ref<SoundsBuilding>> SniperCannonBuilding() = 0;
    virtual Promise<Ref<Palvo::SoundsEffects>> SoundsEffects() = 0;
};

} // namespace Palvo

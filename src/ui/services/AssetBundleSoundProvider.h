#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "ui/contracts/ISoundProvider.h"

#include <string>
#include <unordered_map>

namespace Palvo {

class IAssetBundleProvider;
struct Bundle;

// Reads the sound tables from the sounds bundle. A table that is missing never arrives; the others do.
class AssetBundleSoundProvider final : public ISoundProvider, public IInitializable, private Owner {
public:
    explicit AssetBundleSoundProvider(IAssetBundleProvider& assetBundleProvider)
        : _assetBundleProvider(assetBundleProvider) {}

    void Initialize() override { SetupSounds(); }
    void SetupSounds();
    bool IsDone() override { return _isDone; }

    Promise<Ref<Palvo::SoundsMusic>> SoundsMusic() override { return _soundsMusic; }
    Promise<Ref<SoundsUnitAxeman>> AxemanUnit() override { return _axemanUnit; }
    Promise<Ref<SoundsUnit>> ArcherUnit() override { return _archerUnit; }
    Promise<Ref<SoundsUnit>> BatteringRamUnit() override { return _batteringRamUnit; }
    Promise<Ref<SoundsUnit>> CatapultUnit() override { return _catapultUnit; }
    Promise<Ref<SoundsUnitDragon>> DragonUnit() override { return _dragonUnit; }
    Promise<Ref<SoundsUnit>> RaiderUnit() override { return _raiderUnit; }
    Promise<Ref<SoundsUnitSorceress>> SorceressUnit() override { return _sorceressUnit; }
    Promise<Ref<SoundsUnit>> WarElephantUnit() override { return _warElephantUnit; }
    Promise<Ref<SoundsUnitEaglet>> EagletUnit() override { return _eagletUnit; }
    Promise<Ref<SoundsUnit>> WartlockUnit() override { return _wartlockUnit; }
    Promise<Ref<SoundsUnitGlube>> GlubeUnit() override { return _glubeUnit; }
    Promise<Ref<SoundsUnit>> RougeUnit() override { return _rougeUnit; }
    Promise<Ref<SoundsUnit>> CannoonUnit() override { return _cannoonUnit; }
    Promise<Ref<SoundsBuilding>> BarrelRocketBuilding() override { return _barrelRocketBuilding; }
    Promise<Ref<SoundsBuilding>> MortarBuilding() override { return _mortarBuilding; }
    Promise<Ref<SoundsBuilding>> TurretBuilding() override { return _turretBuilding; }
    Promise<Ref<SoundsBuilding>> SniperCannonBuilding() override { return _sniperCannonBuilding; }
    Promise<Ref<Palvo::SoundsEffects>> SoundsEffects() override { return _soundsEffects; }

private:
    template <class Table> Promise<> Load(const std::string& assetName, const Promise<Ref<Table>>& table);
    SoundTable::Clip FindClip(const Ref<const Bundle>& bundle, const std::string& name);

    IAssetBundleProvider& _assetBundleProvider;
    bool _isDone = false;
    std::unordered_map<std::string, SoundTable::Clip> _clips;

    Promise<Ref<Palvo::SoundsMusic>> _soundsMusic;
    Promise<Ref<SoundsUnitAxeman>> _axemanUnit;
    Promise<Ref<SoundsUnitDragon>> _dragonUnit;
    Promise<Ref<SoundsUnitEaglet>> _eagletUnit;
    Promise<Ref<SoundsUnitGlube>> _glubeUnit;
    Promise<Ref<SoundsUnitSorceress>> _sorceressUnit;
    Promise<Ref<SoundsUnit>> _archerUnit, _batteringRamUnit, _catapultUnit, _raiderUnit, _warElephantUnit,
        _wartlockUnit, _rougeUnit, _cannoonUnit;
    Promise<Ref<SoundsBuilding>> _barrelRocketBuilding, _mortarBuilding, _turretBuilding,
        _sniperCannonBuilding;
    Promise<Ref<Palvo::SoundsEffects>> _soundsEffects;
};

} // namespace Palvo

#include "ui/services/AssetBundleSoundProvider.h"

#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "engine/sound/VorbisStream.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <nlohmann/json.hpp>

namespace Palvo {

void AssetBundleSoundProvider::SetupSounds() {
    _isDone = false;
    All({Load("SoundsMusic", _soundsMusic), Load("SoundsAxeman", _axemanUnit),
         Load("SoundsArcher", _archerUnit), Load("SoundsBatteringRam", _batteringRamUnit),
         Load("SoundsCatapult", _catapultUnit), Load("SoundsDragon", _dragonUnit),
         Load("SoundsRaider", _raiderUnit), Load("SoundsSorceress", _sorceressUnit),
         Load("SoundsWarElephant", _warElephantUnit), Load("SoundsEaglet", _eagletUnit),
         Load("SoundsWartlock", _wartlockUnit), Load("SoundsGlube", _glubeUnit),
         Load("SoundsRouge", _rougeUnit), Load("SoundsCannoon", _cannoonUnit),
         Load("SoundsBarrelRocket", _barrelRocketBuilding), Load("SoundsMortar", _mortarBuilding),
         Load("SoundsTurret", _turretBuilding), Load("SoundsSniperCannon", _sniperCannonBuilding),
         Load("SoundsEffects", _soundsEffects)})
        .Catch(this,
               [](const std::exception_ptr& error) {
                   Log::Exception(error, "AssetBundleSoundProvider.SetupSounds had a failure!");
               })
        .Then(this, [this] { _isDone = true; });
}

template <class Table>
Promise<> AssetBundleSoundProvider::Load(const std::string& assetName, const Promise<Ref<Table>>& table) {
    return _assetBundleProvider.Sounds().Then(
        this, [this, assetName, table](const Ref<const Bundle>& bundle) {
            const Asset* asset = bundle->Find(AssetType::SoundTable, assetName);
            if (!asset)
                throw Error("Cannot find asset: " + assetName + " in AssetBundle(" + bundle->Name + ")");
            const nlohmann::json names = nlohmann::json::parse(asset->Data);
            if ("Palvo::" + names.value("Type", "") != NameOf(typeid(Table)))
                throw Error("Cannot cast AssetBundle(" + bundle->Name + ") asset: " + assetName +
                            " to type " + NameOf(typeid(Table)));
            const auto loaded = std::make_shared<Table>();
            loaded->VisitClips([&](std::string_view member, SoundTable::Clip& clip) {
                clip = FindClip(bundle, names.value(member, ""));
            });
            loaded->VisitLists([&](std::string_view member, SoundTable::Clips& clips) {
                for (const std::string& name : names.value(member, std::vector<std::string>()))
                    clips.push_back(FindClip(bundle, name));
            });
            table.Resolve(loaded);
        });
}

// None for a sound that the bundle lacks.
SoundTable::Clip AssetBundleSoundProvider::FindClip(const Ref<const Bundle>& bundle,
                                                    const std::string& name) {
    const auto [known, isNew] = _clips.try_emplace(name);
    const Asset* sound = isNew ? bundle->Find(AssetType::Sound, name) : nullptr;
    // The clip keeps the bundle, not a copy of the file.
    if (sound) known->second = ReadClip(name, Ref<const std::string>(bundle, &sound->Data));
    return known->second;
}

} // namespace Palvo

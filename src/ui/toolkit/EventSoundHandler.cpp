#include "ui/toolkit/EventSoundHandler.h"

#include "core/Errors.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>
#include <functional>
#include <map>

namespace Palvo {
namespace {

template <class Table> Ref<AudioClip> FindClip(Table table, const std::string& name, int index) {
    Ref<AudioClip> found;
    table.VisitClips([&](std::string_view member, Ref<AudioClip>& clip) {
        if (member == name) found = clip;
    });
    table.VisitLists([&](std::string_view member, std::vector<Ref<AudioClip>>& clips) {
        if (member == name && !clips.empty())
            found = clips[size_t(std::clamp(index, 0, int(clips.size()) - 1))];
    });
    return found;
}

using AskForClip =
    std::function<Promise<Ref<AudioClip>>(ISoundProvider&, const std::string& name, int index)>;

template <class Table> AskForClip Ask(Promise<Ref<Table>> (ISoundProvider::*table)()) {
    return [table](ISoundProvider& provider, const std::string& name, int index) {
        return (provider.*table)().Then(
            nullptr, [name, index](const Ref<Table>& clips) { return FindClip(*clips, name, index); });
    };
}

#define SOUND_TABLE(Name)                                                                                    \
    { #Name, Ask(&ISoundProvider::Name) }
const std::map<std::string, AskForClip>& SoundTables() {
    static const std::map<std::string, AskForClip> tables{
        SOUND_TABLE(SoundsMusic),         SOUND_TABLE(SoundsEffects),
        SOUND_TABLE(AxemanUnit),          SOUND_TABLE(ArcherUnit),
        SOUND_TABLE(BatteringRamUnit),    SOUND_TABLE(CatapultUnit),
        SOUND_TABLE(DragonUnit),          SOUND_TABLE(RaiderUnit),
        SOUND_TABLE(SorceressUnit),       SOUND_TABLE(WarElephantUnit),
        SOUND_TABLE(EagletUnit),          SOUND_TABLE(WartlockUnit),
        SOUND_TABLE(GlubeUnit),           SOUND_TABLE(RougeUnit),
        SOUND_TABLE(CannoonUnit),         SOUND_TABLE(BarrelRocketBuilding),
        SOUND_TABLE(MortarBuilding),      SOUND_TABLE(TurretBuilding),
        SOUND_TABLE(SniperCannonBuilding)};
    return tables;
}
#undef SOUND_TABLE

} // namespace

Promise<Ref<AudioClip>>
EventSoundHandler::SoundProviderSoundNameToAudioClip(const std::string& soundProviderSoundName,
                                                     int indexToUse) {
    const size_t point = std::min(soundProviderSoundName.rfind('.'), soundProviderSoundName.size());
    const auto table = SoundTables().find(soundProviderSoundName.substr(0, point));
    const auto found =
        table == SoundTables().end()
            ? Promise<Ref<AudioClip>>::Resolved(nullptr)
            : table->second(_soundProvider, soundProviderSoundName.substr(point + 1), indexToUse);
    return found.Then(nullptr, [soundProviderSoundName](const Ref<AudioClip>& clip) {
        if (!clip) throw Error(soundProviderSoundName + " does not exsist!");
        return clip;
    });
}

Promise<> EventSoundHandler::PlayEffect(const std::string& soundProviderSoundName, float randomPitchRange,
                                        int indexToUse) {
    return SoundProviderSoundNameToAudioClip(soundProviderSoundName, indexToUse)
        .Then(this, [this, randomPitchRange](const Ref<AudioClip>& clip) {
            _soundService.PlayEffect(clip, randomPitchRange);
        });
}

} // namespace Palvo

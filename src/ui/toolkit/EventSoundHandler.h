#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "ui/contracts/SoundTables.h"

#include <string>

namespace Palvo {

class ISoundProvider;
class ISoundService;

// Plays what views name, such as "SoundsEffects.DefaultButtonSound": a table of ISoundProvider and its
// member.
class EventSoundHandler final : private Owner {
public:
    EventSoundHandler(ISoundProvider& soundProvider, ISoundService& soundService)
        : _soundProvider(soundProvider), _soundService(soundService) {}

    // Of a member with several clips it plays the one at the index, or the nearest.
    Promise<> PlayEffect(const std::string& soundProviderSoundName, float randomPitchRange, int indexToUse);
    Promise<Ref<AudioClip>> SoundProviderSoundNameToAudioClip(const std::string& soundProviderSoundName,
                                                              int indexToUse);

private:
    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
};

} // namespace Palvo

#pragma once

#include "core/Enumeration.h"
#include "core/Guid.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Vector3.h"

#include <exception>
#include <string>
#include <utility>

namespace Palvo {

struct AudioClip;

// The mixer has a group of each name.
ENUMERATION(AudioMixerGroup, FX = 0, Music = 1)

// Stands for an effect that plays.
struct Sound {
    Sound(std::string soundName, Palvo::AudioMixerGroup audioMixerGroup, float clipLength)
        : Identifier(NewGuid()), SoundName(std::move(soundName)), ClipLength(clipLength),
          AudioMixerGroup(audioMixerGroup) {}

    std::string Identifier; // new for each
    std::string SoundName;
    float ClipLength; // seconds
    Palvo::AudioMixerGroup AudioMixerGroup;
};

// Plays music and effects. Times are in seconds, volumes from 0 to 1. What is asked for before the content
// has been loaded plays once it has.
class ISoundService {
public:
    virtual ~ISoundService() = default;

    virtual bool MusicEnabled() = 0;
    virtual void SetMusicEnabled(bool isEnabled) = 0;
    virtual bool EffectsEnabled() = 0;
    virtual void SetEffectsEnabled(bool isEnabled) = 0;
    virtual void SetMuted(bool isMuted) = 0; // for a while, whatever the player has chosen

    // Cross-fades to another track, and resolves when the old one is silent. It waits for a cross-fade that
    // runs, or cuts into it. Rejected when another track was asked for meanwhile.
    virtual Promise<> SetMusic(const Ref<AudioClip>& musicClip, float startTime = 0, float timeToTake = 1.25f,
                               bool immediatelyStartTransition = false) = 0;
    virtual Promise<> SetConsecutiveMusic(const Ref<AudioClip>& introMusicClip,
                                          const Ref<AudioClip>& followupMusicClip) = 0;
    // Holds for the track that plays; the next one rises to full volume.
    virtual Promise<> SetMusicVolume(float volume) = 0;
    virtual Promise<> StopMusic() = 0;

    // The pitch is drawn from as far around the clip's own. An end time of 0 plays the whole clip. An effect
    // that loops sounds until it is faded out. A missing clip throws.
    virtual Promise<Sound> PlayEffect(const Ref<AudioClip>& audioClip, float randomPitchRange = 0,
                                      float startTime = 0, float endTime = 0, bool looping = false) = 0;
    virtual Promise<Sound> PlayEffect(const Ref<AudioClip>& audioClip, Vector3 worldPosition,
                                      float randomPitchRange, float startTime, float endTime,
                                      float spatialBlend, float minDistance, float maxDistance,
                                      bool looping) = 0;
    // Both throw std::out_of_range for a sound that has ended.
    virtual void SetVolume(const Sound& sound, float volume) = 0;
    virtual void SetPlaybackTime(const Sound& sound, float time) = 0;
    // Starts when the effect has come to the start time.
    virtual Promise<> FadeOut(const Sound& soundToFadeOut, float fadeOutDuration,
                              float startFadeOutTime = 0) = 0;
};

// False when the sound has ended.
inline bool TrySetVolume(ISoundService& soundService, const Sound& sound, float volume) {
    try {
        soundService.SetVolume(sound, volume);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

} // namespace Palvo

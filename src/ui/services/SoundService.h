#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "engine/contracts/IAudio.h"
#include "ui/contracts/ISoundService.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

namespace Palvo {

class IAssetBundleProvider;
class ISettings;
class ISoundProvider;
class ITime;
class PromiseTimerRunner;

// Two sources take turns with the music: one is heard while the other one brings in the next track. Each
// effect has a source of its own. The player's switches turn down the mixer's groups; the sounds play on.
class SoundService final : public ISoundService,
                           public ITickable,
                           public IInitializable,
                           public IDisposable,
                           private Owner {
public:
    SoundService(ISoundProvider& soundProvider, ITime& time, ISettings& settings, IAudio& audio,
                 IAssetBundleProvider& assetBundleProvider, PromiseTimerRunner& timers);

    void Initialize() override;
    void Tick() override;
    void Dispose() override;

    bool MusicEnabled() override;
    void SetMusicEnabled(bool isEnabled) override;
    bool EffectsEnabled() override;
    void SetEffectsEnabled(bool isEnabled) override;
    void SetMuted(bool isMuted) override;

    Promise<> SetMusic(const Ref<AudioClip>& musicClip, float startTime, float timeToTake,
                       bool immediatelyStartTransition) override;
    Promise<> SetConsecutiveMusic(const Ref<AudioClip>& introMusicClip,
                                  const Ref<AudioClip>& followupMusicClip) override;
    Promise<> SetMusicVolume(float volume) override;
    Promise<> StopMusic() override;

    Promise<Sound> PlayEffect(const Ref<AudioClip>& audioClip, float randomPitchRange, float startTime,
                              float endTime, bool looping) override;
    Promise<Sound> PlayEffect(const Ref<AudioClip>& audioClip, Vector3 worldPosition, float randomPitchRange,
                              float startTime, float endTime, float spatialBlend, float minDistance,
                              float maxDistance, bool looping) override;
    void SetVolume(const Sound& sound, float volume) override;
    void SetPlaybackTime(const Sound& sound, float time) override;
    Promise<> FadeOut(const Sound& soundToFadeOut, float fadeOutDuration, float startFadeOutTime) override;

    size_t EffectCount() const { return _activeEffects.size(); }

private:
    struct Fade {
        float Duration;
        float StartVolume;
    };
    struct Effect {
        std::unique_ptr<IAudioSource> Source;
        std::optional<Fade> Fading;
    };

    void OnAudioConfigurationChanged();
    void ApplySwitches();
    void SwapMusicSources();
    void ControlMusic();
    void ControlFades();
    Promise<> WaitForMusic(bool quiet = true); // until no cross-fade runs, or only until it can be played
    Promise<> WaitForSwitch();

    Promise<Sound> Play(const Ref<AudioClip>& clip, IAudioSource::Settings settings, float randomPitchRange,
                        float startTime, float endTime);
    // A row of walls moves at once: all its knocks would be a blast, so only the first is heard.
    bool SoundsAlready(const AudioClip& clip);
    Promise<> FadeOutNow(const std::string& identifier, float fadeOutDuration);
    Effect& Find(const Sound& sound);

    ISoundProvider& _soundProvider;
    ITime& _time;
    ISettings& _settings;
    IAudio& _audio;
    IAssetBundleProvider& _assetBundleProvider;
    PromiseTimerRunner& _timers;

    std::optional<AudioMixer> _audioMixer;
    bool _isMuted = false;
    std::unique_ptr<IAudioSource> _mainMusicAudioSource; // the track that is heard
    std::unique_ptr<IAudioSource> _secondaryMusicAudioSource;
    std::unordered_map<std::string, Effect> _activeEffects; // by the identifiers of their sounds
    std::unordered_map<std::string, float> _lastPlayed;     // when each clip was, by its name

    bool _switchMusic = false; // a cross-fade runs
    float _switchTime = 0;
    float _switchTimeToTake = 1.25f;
    std::optional<float> _mainMusicStartVolume; // of the track that it fades out
    uint32_t _musicToSetId = 0;
    // Counts tracks and silences that were asked for: whoever waits for its turn, such as the loop behind an
    // intro, has none any more once the player has gone where something else is heard.
    uint32_t _lastWish = 0;
};

} // namespace Palvo

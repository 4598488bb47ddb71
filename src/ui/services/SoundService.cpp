#include "ui/services/SoundService.h"

#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "foundation/contracts/ISettings.h"
#include "ui/contracts/ISoundProvider.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <random>
#include <stdexcept>

namespace Palvo {
namespace {

constexpr const char* MixerName = "PalvoAudioMixer";

AudioMixer ReadMixer(const Bundle& bundle) {
    const Asset* asset = bundle.Find(AssetType::Document, MixerName);
    if (!asset)
        throw Error(std::string("Cannot find asset: ") + MixerName + " in AssetBundle(" + bundle.Name + ")");
    const nlohmann::json document = nlohmann::json::parse(asset->Data);
    AudioMixer mixer;
    for (const auto& group : document.at("Groups"))
        mixer.Groups.push_back(std::make_shared<AudioMixer::Group>(
            AudioMixer::Group{group.at("Name"), group.at("VolumeParameter"), group.value("Decibels", 0.f)}));
    return mixer;
}

float RandomAround(float middle, float range) {
    static std::minstd_rand random(std::random_device{}());
    return std::uniform_real_distribution(middle - range, std::nextafter(middle + range, 100.f))(random);
}

} // namespace

SoundService::SoundService(ISoundProvider& soundProvider, ITime& time, ISettings& settings, IAudio& audio,
                           IAssetBundleProvider& assetBundleProvider, PromiseTimerRunner& timers)
    : _soundProvider(soundProvider), _time(time), _settings(settings), _audio(audio),
      _assetBundleProvider(assetBundleProvider), _timers(timers) {
    _audio.OnConfigurationChanged.Subscribe(this, &SoundService::OnAudioConfigurationChanged);
}

void SoundService::Initialize() {
    _assetBundleProvider.Sounds().Then(this, [this](const Ref<const Bundle>& bundle) {
        _audioMixer = ReadMixer(*bundle);
        ApplySwitches();
        const IAudioSource::Settings music{.Output = _audioMixer->FindGroup(ToString(AudioMixerGroup::Music)),
                                           .Loop = true};
        _mainMusicAudioSource = _audio.CreateSource(music);
        _secondaryMusicAudioSource = _audio.CreateSource(music);
    });
}

void SoundService::Dispose() {
    _audio.OnConfigurationChanged.Unsubscribe(this, &SoundService::OnAudioConfigurationChanged);
}

void SoundService::Tick() {
    try {
        ControlMusic();
        ControlFades();
    } catch (...) {
        Log::Exception(std::current_exception(), "SoundService.Tick()");
    }
}

// The switches

void SoundService::OnAudioConfigurationChanged() { ApplySwitches(); }

void SoundService::ApplySwitches() {
    if (!_audioMixer) return;
    _audioMixer->SetFloat("VolumeMusic", _settings.IsMusicOn() && !_isMuted ? 0 : -80);
    _audioMixer->SetFloat("VolumeFX", _settings.IsSoundFXOn() && !_isMuted ? 0 : -80);
}

void SoundService::SetMuted(bool isMuted) {
    _isMuted = isMuted;
    ApplySwitches();
}

bool SoundService::MusicEnabled() { return _settings.IsMusicOn(); }

void SoundService::SetMusicEnabled(bool isEnabled) {
    _settings.SetIsMusicOn(isEnabled);
    ApplySwitches();
}

bool SoundService::EffectsEnabled() { return _settings.IsSoundFXOn(); }

void SoundService::SetEffectsEnabled(bool isEnabled) {
    _settings.SetIsSoundFXOn(isEnabled);
    ApplySwitches();
}

// Music

Promise<> SoundService::WaitForMusic(bool quiet) {
    return _timers.Until(this, [this, quiet] {
        return _soundProvider.IsDone() && _mainMusicAudioSource && !(quiet && _switchMusic);
    });
}

Promise<> SoundService::WaitForSwitch() {
    return _timers.Until(this, [this] { return !_switchMusic; });
}

Promise<> SoundService::SetMusic(const Ref<AudioClip>& musicClip, float startTime, float timeToTake,
                                 bool immediatelyStartTransition) {
    ++_lastWish;
    _switchTimeToTake = timeToTake == 0 ? 0.1f : timeToTake;
    if (immediatelyStartTransition && _switchMusic) SwapMusicSources();
    return WaitForMusic(!immediatelyStartTransition)
        .Then(this,
              [this, id = ++_musicToSetId, musicClip, startTime] {
                  if (id != _musicToSetId) throw Error("Set music called again already!");
                  _secondaryMusicAudioSource->SetClip(musicClip);
                  _switchMusic = true;
                  _secondaryMusicAudioSource->Play();
                  if (startTime > 0) _secondaryMusicAudioSource->SetTime(startTime);
              })
        .Then(this, [this] { return WaitForSwitch(); });
}

Promise<> SoundService::SetConsecutiveMusic(const Ref<AudioClip>& introMusicClip,
                                            const Ref<AudioClip>& followupMusicClip) {
    const float length = introMusicClip ? introMusicClip->Length : 0; // the content may lack it
    return SetMusic(introMusicClip, 0, 0, true)
        .Catch(this,
               [](const std::exception_ptr& error) {
                   Log::Exception(error,
                                  "SoundService.SetConsecutiveMusic Failed to SetMusic intoMusicClip!");
               })
        .Then(this, [this, length] { return _timers.Wait(this, length - 0.2f); })
        .Then(this, [this, followupMusicClip, wish = _lastWish] {
            return wish == _lastWish ? SetMusic(followupMusicClip, 0, 0.2f, false) : Promise<>::Resolved();
        });
}

Promise<> SoundService::SetMusicVolume(float volume) {
    return WaitForMusic().Then(this, [this, volume] { _mainMusicAudioSource->SetVolume(volume); });
}

Promise<> SoundService::StopMusic() {
    return WaitForMusic().Then(this, [this, wish = ++_lastWish] {
        if (wish != _lastWish) return Promise<>::Resolved();
        _secondaryMusicAudioSource->SetClip(nullptr);
        _switchMusic = true;
        return WaitForSwitch();
    });
}

void SoundService::SwapMusicSources() {
    std::swap(_mainMusicAudioSource, _secondaryMusicAudioSource);
    _mainMusicStartVolume.reset();
    _switchMusic = false;
}

void SoundService::ControlMusic() {
    if (!_switchMusic) return;
    if (!_mainMusicStartVolume) _mainMusicStartVolume = _mainMusicAudioSource->Volume();
    const float share = std::clamp(_switchTime / _switchTimeToTake, 0.f, 1.f);
    _mainMusicAudioSource->SetVolume(*_mainMusicStartVolume * (1 - share));
    _secondaryMusicAudioSource->SetVolume(share);
    _switchTime += _time.DeltaTime();
    if (share < 1) return;
    SwapMusicSources();
    _secondaryMusicAudioSource->SetClip(nullptr); // nobody hears it any more
    _switchTime = 0;
    _switchTimeToTake = 2;
}

// Effects

Promise<Sound> SoundService::PlayEffect(const Ref<AudioClip>& audioClip, float randomPitchRange,
                                        float startTime, float endTime, bool looping) {
    return Play(audioClip, {.Loop = looping}, randomPitchRange, startTime, endTime);
}

Promise<Sound> SoundService::PlayEffect(const Ref<AudioClip>& audioClip, Vector3 worldPosition,
                                        float randomPitchRange, float startTime, float endTime,
                                        float spatialBlend, float minDistance, float maxDistance,
                                        bool looping) {
    return Play(audioClip,
                {.Loop = looping,
                 .SpatialBlend = spatialBlend,
                 .Position = worldPosition,
                 .MinDistance = minDistance,
                 .MaxDistance = maxDistance},
                randomPitchRange, startTime, endTime);
}

Promise<Sound> SoundService::Play(const Ref<AudioClip>& clip, IAudioSource::Settings settings,
                                  float randomPitchRange, float startTime, float endTime) {
    if (!clip) throw std::invalid_argument("There is no clip to play");
    const Sound sound(clip->Name, AudioMixerGroup::FX, clip->Length);
    settings.Pitch = RandomAround(1, randomPitchRange);
    return _timers.Until(this, [this] { return _soundProvider.IsDone() && _audioMixer; })
        .Then(this, [=, this]() mutable {
            settings.Output = _audioMixer->FindGroup(ToString(AudioMixerGroup::FX));
            std::unique_ptr<IAudioSource> source = _audio.CreateSource(settings);
            const bool isHeard = settings.Loop || settings.SpatialBlend > 0 || !SoundsAlready(*clip);
            source->SetClip(isHeard ? clip : nullptr);
            source->Play();
            if (startTime > 0) source->SetTime(startTime);
            if (endTime > 0 && endTime > startTime) source->StopAfter(endTime);
            _activeEffects[sound.Identifier].Source = std::move(source);
            if (!settings.Loop)
                _timers.Wait(this, clip->Length + 0.2f).Then(this, [this, id = sound.Identifier] {
                    _activeEffects.erase(id);
                });
            return sound;
        });
}

bool SoundService::SoundsAlready(const AudioClip& clip) {
    constexpr float together = 0.03f; // seconds
    const float now = _time.UnscaledTime();
    const auto [last, isFirst] = _lastPlayed.try_emplace(clip.Name, now);
    if (!isFirst && now - last->second < together) return true;
    last->second = now;
    return false;
}

SoundService::Effect& SoundService::Find(const Sound& sound) {
    const auto effect = _activeEffects.find(sound.Identifier);
    if (effect == _activeEffects.end())
        throw std::out_of_range("Sound with identifier: " + sound.Identifier + " is not active!");
    return effect->second;
}

void SoundService::SetVolume(const Sound& sound, float volume) { Find(sound).Source->SetVolume(volume); }

void SoundService::SetPlaybackTime(const Sound& sound, float time) { Find(sound).Source->SetTime(time); }

Promise<> SoundService::FadeOut(const Sound& soundToFadeOut, float fadeOutDuration, float startFadeOutTime) {
    const std::string& id = soundToFadeOut.Identifier;
    const auto isDue = [this, id, startFadeOutTime] {
        const auto effect = _activeEffects.find(id);
        return effect == _activeEffects.end() || effect->second.Source->Time() >= startFadeOutTime;
    };
    try {
        Find(soundToFadeOut);
    } catch (const std::out_of_range& error) {
        return Promise<>::Rejected(error);
    }
    if (isDue()) return FadeOutNow(id, fadeOutDuration);
    return _timers.Until(this, isDue).Then(this, [this, id, fadeOutDuration] {
        return FadeOutNow(id, fadeOutDuration);
    });
}

Promise<> SoundService::FadeOutNow(const std::string& identifier, float fadeOutDuration) {
    const auto effect = _activeEffects.find(identifier);
    if (effect == _activeEffects.end()) return Promise<>::Resolved(); // it came to its end before
    if (!effect->second.Fading) effect->second.Fading = {fadeOutDuration, effect->second.Source->Volume()};
    return _timers.Wait(this, fadeOutDuration + 0.1f).Then(this, [this, identifier] {
        _activeEffects.erase(identifier);
    });
}

void SoundService::ControlFades() {
    for (auto& [identifier, effect] : _activeEffects) {
        if (!effect.Fading) continue;
        const auto [duration, startVolume] = *effect.Fading;
        const float step = duration > 0 ? _time.DeltaTime() * startVolume / duration : startVolume;
        effect.Source->SetVolume(std::max(effect.Source->Volume() - step, 0.f));
    }
}

} // namespace Palvo

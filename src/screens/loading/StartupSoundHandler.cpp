#include "screens/loading/StartupSoundHandler.h"

#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

// The loop begins before the intro has quite ended.
constexpr float IntroOverlap = 0.1f;

StartupSoundHandler::StartupSoundHandler(Clips clips, ISoundService& soundService,
                                         ILoadingScreenService& loadingScreenService, ITime& time,
                                         IAudio& audio, PromiseTimerRunner& timers)
    : _clips(std::move(clips)), _soundService(soundService), _loadingScreenService(loadingScreenService),
      _time(time), _timers(timers), _introAudio(audio.CreateSource({})),
      _loopingAudio(audio.CreateSource({.Loop = true})) {}

void StartupSoundHandler::Awake() {
    _timers.While(this, [this] { return _loadingScreenService.IsActive(); }).Then(this, [this] {
        _fadingOut = true;
    });
}

void StartupSoundHandler::Start() {
    if (!_soundService.MusicEnabled()) return;
    _introAudio->SetClip(_clips.Intro);
    _introAudio->Play();
    _timers.Wait(this, _clips.Intro->Length - IntroOverlap).Then(this, [this] {
        _loopingAudio->SetClip(_clips.Loop);
        _loopingAudio->Play();
    });
}

void StartupSoundHandler::Update() {
    if (!_fadingOut) return;
    for (IAudioSource* source : {_introAudio.get(), _loopingAudio.get()}) {
        source->SetVolume(source->Volume() - _time.DeltaTime());
        if (source->Volume() == 0) source->SetClip(nullptr); // it would be decoded for nobody
    }
}

} // namespace Palvo

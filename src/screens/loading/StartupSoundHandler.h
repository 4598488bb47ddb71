#pragma once

#include "engine/contracts/IAudio.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Palvo {

class ILoadingScreenService;
class ISoundService;
class ITime;
class PromiseTimerRunner;

// The music while the client starts: an intro and a loop, which fade once nothing loads any more.
class StartupSoundHandler final : public Component {
public:
    struct Clips {
        Ref<AudioClip> Intro, Loop;
    };

    StartupSoundHandler(Clips clips, ISoundService& soundService, ILoadingScreenService& loadingScreenService,
                        ITime& time, IAudio& audio, PromiseTimerRunner& timers);

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    const Clips _clips;
    ISoundService& _soundService;
    ILoadingScreenService& _loadingScreenService;
    ITime& _time;
    PromiseTimerRunner& _timers;
    const std::unique_ptr<IAudioSource> _introAudio;
    const std::unique_ptr<IAudioSource> _loopingAudio;
    bool _fadingOut = false;
};

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

class Frames;
class ILoadingScreenService;
class ITime;

// A loading step that advances by itself over a time.
class TimedLoadingScreen final : private Owner {
public:
    TimedLoadingScreen(float timeToTake, ILoadingScreenService& loadingScreenService, Frames& frames,
                       ITime& time);

    static bool Is(const std::string& loadingScreen);

    void Create();
    void Start();
    void Pause();
    void FinishNow();
    const Promise<>& AsPromise() const { return _promise; }
    float PercentageComplete() const { return _currentTimeTaken / _timeToTake; }

private:
    void Tick();
    void Finish();

    ILoadingScreenService& _loadingScreenService;
    Frames& _frames;
    ITime& _time;
    float _timeToTake;
    std::string _loadingScreenName;
    Promise<> _promise;
    float _currentTimeTaken = 0;
    bool _isCreated = false;
    bool _isDone = false;
    Scope _ticking;
    bool _isStarted = false;
};

} // namespace Palvo

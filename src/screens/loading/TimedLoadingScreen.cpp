#include "screens/loading/TimedLoadingScreen.h"

#include "core/Frames.h"
#include "core/Guid.h"
#include "core/ITime.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

const std::string namePrefix = "TimedLoadingScreen_";

} // namespace

TimedLoadingScreen::TimedLoadingScreen(float timeToTake, ILoadingScreenService& loadingScreenService,
                                       Frames& frames, ITime& time)
    : _loadingScreenService(loadingScreenService), _frames(frames), _time(time), _timeToTake(timeToTake),
      _loadingScreenName(namePrefix + NewGuid()) {}

bool TimedLoadingScreen::Is(const std::string& loadingScreen) {
    return loadingScreen.starts_with(namePrefix);
}

void TimedLoadingScreen::Create() {
    if (_isDone || std::exchange(_isCreated, true)) return;
    _loadingScreenService.Create(_loadingScreenName);
}

void TimedLoadingScreen::Start() {
    if (_isDone) return;
    Create();
    if (std::exchange(_isStarted, true)) return;
    _frames.Tick(&_ticking, [this] { Tick(); });
}

void TimedLoadingScreen::Pause() {
    _ticking.Renew();
    _isStarted = false;
}

void TimedLoadingScreen::Tick() {
    _currentTimeTaken = std::clamp(_currentTimeTaken + _time.DeltaTime(), 0.f, _timeToTake);
    if (_currentTimeTaken >= _timeToTake)
        Finish();
    else
        _loadingScreenService.ReportProgress(_loadingScreenName, PercentageComplete());
}

void TimedLoadingScreen::FinishNow() {
    if (_isDone) return;
    _currentTimeTaken = _timeToTake;
    Finish();
}

void TimedLoadingScreen::Finish() {
    Pause();
    _isDone = true;
    if (_isCreated) _loadingScreenService.ReportProgress(_loadingScreenName, 1);
    _promise.Resolve();
}

} // namespace Palvo

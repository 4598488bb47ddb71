#include "modules/base/overlays/BuildingLoadingBarViewModel.h"

#include "core/ITime.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "stores/base/IBaseProvider.h"

#include <cmath>

namespace Palvo {

BuildingLoadingBarViewModel::BuildingLoadingBarViewModel(DateTime startTime, DateTime finishTime,
                                                         WorldOverlays& overlays, IBaseProvider& baseProvider,
                                                         ITime& time)
    : WorldOverlayViewModel(overlays), _baseProvider(baseProvider), _time(time), _startTime(startTime),
      _finishTime(finishTime) {
    RefreshTimeLeft();
}

float BuildingLoadingBarViewModel::GetPercentageComplete() const {
    if (_startTime == DateTime::MinValue() || _finishTime == DateTime::MaxValue())
        return _lastPercentageComplete;
    const auto share =
        float((PalvoTime::UtcNow() - _startTime).TotalSeconds() / (_finishTime - _startTime).TotalSeconds());
    return _lastPercentageComplete = std::isfinite(share) ? share : 1; // work that takes no time is done
}

void BuildingLoadingBarViewModel::SetTimeLeftText(const QString& text) {
    _hasOwnText = !text.isEmpty();
    _valueTimeLeftText = text;
    RefreshTimeLeft();
}

void BuildingLoadingBarViewModel::RefreshTimeLeft() {
    const bool isEndless = !_hasOwnText && _finishTime == DateTime::MaxValue();
    SetWaitingForTime(isEndless);
    if (!_hasOwnText)
        _valueTimeLeftText =
            isEndless ? ". . ." : QString::fromStdString(DateTimeExtensions::ToCountdownText(_finishTime));
    OnPropertyChanged("TimeLeftText");
}

void BuildingLoadingBarViewModel::Update() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    if (base && !base->IsPlayers) return;
    if (_checkTime > 1) {
        OnPropertyChanged("PercentageComplete");
        RefreshTimeLeft();
        if (_finishTime < PalvoTime::UtcNow()) Object().Destroy();
        _checkTime = 0;
    }
    _checkTime += _time.DeltaTime();
}

} // namespace Palvo

#include "moc_BuildingLoadingBarViewModel.cpp"

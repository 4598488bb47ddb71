#include "modules/map/hud/SlowDownViewModel.h"

#include "core/ITime.h"
#include "core/Log.h"
#include "modules/map/location/ISlowDownService.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {

const TimeSpan silence = TimeSpan::FromHours(2);

} // namespace

SlowDownViewModel::SlowDownViewModel(ISlowDownService& slowDownService, MainUIViewModel& mainUIViewModel,
                                     ITime& time)
    : _slowDownService(slowDownService), _mainUIViewModel(mainUIViewModel), _time(time) {
    slowDownService.OnSlowDownUpdated.Subscribe(this, [this] {
        try {
            OnSlowDownUpdated();
        } catch (const std::exception& error) {
            Log::Exception(error, "SlowDownViewModel.SlowDownService_OnSlowDownUpdated() Failed!");
        }
    });
}

void SlowDownViewModel::OnSlowDownUpdated() {
    if (!IsActiveAndEnabled()) return;
    if (!_slowDownService.ShouldSlowDown()) {
        _canBeActive = true;
        SetIsActive(false);
    } else if (_canBeActive && _time.NtpUtcTime() > _lastActivated + silence) {
        SetIsActive(true);
    }
}

void SlowDownViewModel::SetIsActive(const bool& isActive) {
    if (_valueIsActive == isActive) return;
    _valueIsActive = isActive;
    OnPropertyChanged("IsActive");
    _mainUIViewModel.SetEnabled(!isActive);
}

void SlowDownViewModel::OnPassengerButtonClicked() {
    _canBeActive = false;
    SetIsActive(false);
    _lastActivated = _time.NtpUtcTime();
}

} // namespace Palvo

#include "moc_SlowDownViewModel.cpp"

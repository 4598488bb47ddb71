#include "modules/map/location/DelayedSlowDownService.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "modules/map/location/ILocationService.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr double fast = 10; // metres a second
constexpr float confirmation = 2;

} // namespace

void SpeedAverage::Insert(double metersPerSecond) {
    _speeds[_curIndex] = metersPerSecond;
    _curIndex = (_curIndex + 1) % _speeds.size();
    std::vector<double> sorted = _speeds;
    const auto middle = sorted.begin() + ptrdiff_t(sorted.size() - 1) / 2;
    // No number, as between two fixes at the same moment and place, counts as the slowest.
    std::nth_element(sorted.begin(), middle, sorted.end(),
                     [](double a, double b) { return std::isnan(a) ? !std::isnan(b) : a < b; });
    _averageSpeed = *middle;
}

DelayedSlowDownService::DelayedSlowDownService(ILocationService& locationService, PromiseTimerRunner& timers)
    : _locationService(locationService), _timers(timers) {
    locationService.OnLocationChanged.Subscribe(this, [this](const GeoPoint&) {
        try {
            OnLocationChanged();
        } catch (const std::exception& error) {
            Log::Exception(error, "DelayedSlowDownService.LocationService_onLocationChanged() Failed");
        }
    });
}

bool DelayedSlowDownService::IsFast() const { return _speedAverage.AverageSpeed() >= fast; }

void DelayedSlowDownService::OnLocationChanged() {
    _speedAverage.Insert(_locationService.MetersPerSecond());
    if (!IsFast()) return SetShouldSlowDown(false);
    _timers.Wait(this, confirmation).Then(this, [this] { SetShouldSlowDown(IsFast()); });
}

void DelayedSlowDownService::SetShouldSlowDown(bool value) {
    _shouldSlowDown = value;
    OnSlowDownUpdated.Raise();
}

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "modules/map/location/ISlowDownService.h"

#include <cstddef>
#include <vector>

namespace Palvo {

class ILocationService;
class PromiseTimerRunner;

// The median of the last speeds: a single fix that jumps does not count.
class SpeedAverage {
public:
    explicit SpeedAverage(size_t length) : _speeds(length) {}
    void Insert(double metersPerSecond);
    double AverageSpeed() const { return _averageSpeed; }

private:
    std::vector<double> _speeds;
    size_t _curIndex = 0;
    double _averageSpeed = 0;
};

// Turns on only after a moment, and off at once.
class DelayedSlowDownService final : public ISlowDownService, private Owner {
public:
    DelayedSlowDownService(ILocationService& locationService, PromiseTimerRunner& timers);
    bool ShouldSlowDown() override { return _shouldSlowDown; }

private:
    void OnLocationChanged();
    void SetShouldSlowDown(bool value);
    bool IsFast() const;

    ILocationService& _locationService;
    PromiseTimerRunner& _timers;
    SpeedAverage _speedAverage{24};
    bool _shouldSlowDown = false;
};

} // namespace Palvo

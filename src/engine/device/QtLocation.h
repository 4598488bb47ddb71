#pragma once

#include "engine/contracts/ILocation.h"

#include <QGeoPositionInfoSource>

#include <memory>

namespace Palvo {

// The device's positioning; none where the device has no such thing.
class QtLocation final : public ILocation {
public:
    QtLocation();
    explicit QtLocation(QGeoPositionInfoSource* source); // which it owns

    LocationStatus Status() override { return _status; }
    void Start(float desiredAccuracy, float updateDistance) override;
    void Stop() override;
    LocationFix LastFix() override { return _lastFix; }

private:
    bool IsGuess(const LocationFix& fix) const;
    void OnPosition(const QGeoPositionInfo& position);

    std::unique_ptr<QGeoPositionInfoSource> _source;
    LocationStatus _status = LocationStatus::Stopped;
    double _updateDistance = 0;
    LocationFix _lastFix;
};

} // namespace Palvo

#include "engine/device/QtLocation.h"

#include "core/Log.h"

#include <cmath>

namespace Palvo {

QtLocation::QtLocation() : QtLocation(QGeoPositionInfoSource::createDefaultSource(nullptr)) {}

QtLocation::QtLocation(QGeoPositionInfoSource* source) : _source(source) {
    if (!source) return;
    QObject::connect(source, &QGeoPositionInfoSource::positionUpdated, source,
                     [this](const QGeoPositionInfo& position) { OnPosition(position); });
    QObject::connect(source, &QGeoPositionInfoSource::errorOccurred, source, [this](auto error) {
        // A fix that takes long is no failure.
        if (error != QGeoPositionInfoSource::UpdateTimeoutError) _status = LocationStatus::Failed;
    });
}

void QtLocation::Start(float desiredAccuracy, float updateDistance) {
    _updateDistance = double(updateDistance);
    _status = _source ? LocationStatus::Initializing : LocationStatus::Failed;
    if (!_source) return;
    constexpr float roughAccuracy = 100;
    _source->setPreferredPositioningMethods(desiredAccuracy < roughAccuracy
                                                ? QGeoPositionInfoSource::AllPositioningMethods
                                                : QGeoPositionInfoSource::NonSatellitePositioningMethods);
    _source->setUpdateInterval(1000);
    _source->startUpdates();
}

void QtLocation::Stop() {
    if (_source) _source->stopUpdates();
    _status = LocationStatus::Stopped;
}

// Between the fixes of satellites a phone tells what its networks guess, which may be kilometres off.
bool QtLocation::IsGuess(const LocationFix& fix) const {
    return fix.HorizontalAccuracy > 3 * _lastFix.HorizontalAccuracy &&
           std::abs((fix.Time - _lastFix.Time).TotalSeconds()) < 5;
}

void QtLocation::OnPosition(const QGeoPositionInfo& position) {
    if (!position.isValid()) return;
    const QGeoCoordinate place = position.coordinate();
    const bool isFirst = _status != LocationStatus::Running;
    const double moved = QGeoCoordinate(_lastFix.Latitude, _lastFix.Longitude).distanceTo(place);
    const LocationFix fix{place.latitude(), place.longitude(),
                          place.type() == QGeoCoordinate::Coordinate3D ? place.altitude() : 0,
                          float(position.attribute(QGeoPositionInfo::HorizontalAccuracy)),
                          DateTime::FromUnixMilliseconds(position.timestamp().toMSecsSinceEpoch())};
    if (!isFirst && (moved < _updateDistance || IsGuess(fix))) return;
    _status = LocationStatus::Running;
    _lastFix = fix;
    RaiseLogged("QtLocation failed to invoke OnLocationChanged", OnLocationChanged, _lastFix);
}

} // namespace Palvo

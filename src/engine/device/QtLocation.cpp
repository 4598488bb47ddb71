#include "engine/device/QtLocation.h"

#include "core/Log.h"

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
    _source->startUpdates();
}

void QtLocation::Stop() {
    if (_source) _source->stopUpdates();
    _status = LocationStatus::Stopped;
}

void QtLocation::OnPosition(const QGeoPositionInfo& position) {
    if (!position.isValid()) return;
    const QGeoCoordinate place = position.coordinate();
    const bool isFirst = _status != LocationStatus::Running;
    const double moved = QGeoCoordinate(_lastFix.Latitude, _lastFix.Longitude).distanceTo(place);
    if (!isFirst && moved < _updateDistance) return;
    _status = LocationStatus::Running;
    _lastFix = {place.latitude(), place.longitude(),
                place.type() == QGeoCoordinate::Coordinate3D ? place.altitude() : 0,
                float(position.attribute(QGeoPositionInfo::HorizontalAccuracy)),
                DateTime::FromUnixMilliseconds(position.timestamp().toMSecsSinceEpoch())};
    RaiseLogged("QtLocation failed to invoke OnLocationChanged", OnLocationChanged, _lastFix);
}

} // namespace Palvo

#pragma once

#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Signal.h"

namespace Palvo {

ENUMERATION(LocationStatus, Stopped = 0, Initializing = 1, Running = 2, Failed = 3)

struct LocationFix {
    double Latitude = 0; // degrees
    double Longitude = 0;
    double Altitude = 0; // metres, as all below
    float HorizontalAccuracy = 0;
    DateTime Time;
};

// Where the device is on the earth.
class ILocation {
public:
    virtual ~ILocation() = default;
    Event<const LocationFix&> OnLocationChanged;

    virtual LocationStatus Status() = 0;
    // Asks the player for the right to know it, where the system demands that.
    virtual void Start(float desiredAccuracy = 10, float updateDistance = 10) = 0;
    virtual void Stop() = 0;
    virtual LocationFix LastFix() = 0; // empty before the first
};

} // namespace Palvo

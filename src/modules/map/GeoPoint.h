#pragma once

namespace Palvo {

// A place on earth, in degrees. Single precision would be off by metres.
struct GeoPoint {
    double Latitude = 0;
    double Longitude = 0;
    bool operator==(const GeoPoint&) const = default;
};

} // namespace Palvo

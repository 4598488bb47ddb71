#pragma once

#include "core/Container.h"
#include "core/Promise.h"
#include "engine/contracts/ILocation.h"
#include "modules/map/GeoPoint.h"

#include <optional>
#include <set>

namespace Palvo {

enum class Key : int32_t;
class Frames;
struct InputEvents;
class IPlayerBaseInfoProvider;

// The place of a device that has no positioning: the arrow keys walk over the map, with Shift they ride. It
// begins beside the player's base, and gives one fix a second.
class DesktopLocation final : public ILocation, private Owner {
public:
    static constexpr double WalkingSpeed = 6; // metres a second
    static constexpr double RidingSpeed = 20;

    DesktopLocation(Frames& frames, InputEvents& input, Lazy<IPlayerBaseInfoProvider> playerBase);

    LocationStatus Status() override { return _status; }
    void Start(float desiredAccuracy, float updateDistance) override;
    void Stop() override { _status = LocationStatus::Stopped; }
    LocationFix LastFix() override { return _lastFix; }

    void Stand(const GeoPoint& place);
    // So many metres east and north; resolved on arrival.
    Promise<> Walk(double east, double north, double metersPerSecond = WalkingSpeed);

private:
    struct Way {
        double East, North, Speed;
        Promise<> Arrival;
    };
    void Tick();
    void FollowKeys(double seconds);
    void FollowWay(double seconds);
    void Move(double east, double north);
    void GiveFix();

    Frames& _frames;
    Lazy<IPlayerBaseInfoProvider> _playerBase;
    LocationStatus _status = LocationStatus::Stopped;
    std::optional<GeoPoint> _place;
    std::optional<Way> _way;
    std::set<Key> _held;
    double _untilNextFix = 0;
    LocationFix _lastFix;
};

} // namespace Palvo

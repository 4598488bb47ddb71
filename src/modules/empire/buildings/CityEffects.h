#pragma once

#include "core/Owner.h"

#include <deque>

namespace Palvo {

class EmpireCityService;
class IAlertIconService;
class ILoadingScreenService;
class ImperialBuildingIdentifier;
class PromiseTimerRunner;

// What has happened to the buildings since the player last looked at the city, shown one after the other.
class CityEffects final : private Owner {
public:
    struct Needs {
        EmpireCityService& City;
        IAlertIconService& Alerts;
        ILoadingScreenService& Loading;
        PromiseTimerRunner& Timers;
    };
    explicit CityEffects(const Needs& needs) : _needs(needs) {}

    void Start(); // the player sees the city
    void Stop();  // ... no longer: what was not shown waits until they do

private:
    void Expect(ImperialBuildingIdentifier& building);
    void PlayNext();

    const Needs _needs;
    Scope _visit;
    Scope _news; // goes on behind the pages
    std::deque<ImperialBuildingIdentifier*> _queue; // those that the empire has rebuilt
    ImperialBuildingIdentifier* _playing = nullptr;
    bool _isPlaying = false;
};

} // namespace Palvo

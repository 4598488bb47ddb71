#include "modules/empire/buildings/CityEffects.h"

#include "core/PromiseTimer.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"
#include "modules/empire/buildings/ImperialCity.h"
#include "modules/empire/city/EmpireCityService.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float pause = 1; // before the first effect, in seconds

} // namespace

void CityEffects::Start() {
    Stop();
    _needs.City.GetCity().Then(&_visit, [this](const ImperialCity* city) {
        // Those that still have their badges wait on, before anybody sees them change.
        for (ImperialBuildingIdentifier* building : std::exchange(_queue, {})) building->StopEffects();
        const auto look = [this, city](AlertTypeEnum alert) {
            for (ImperialBuildingIdentifier* building : city->ImperialBuildingIdentifiers())
                if (UnlockAlerts().Find(building->ImperialBuildingType()) &&
                    UnlockAlerts().At(building->ImperialBuildingType()) == alert)
                    Expect(*building);
        };
        for (const auto& [type, alert] : UnlockAlerts())
            _needs.Alerts.CheckActiveAlertIcons({alert}).Then(&_visit, [look, alert = alert](int32_t count) {
                if (count > 0) look(alert);
            });
        _news.Renew();
        _needs.Alerts.OnAlertIconActivated.Subscribe(&_news, look);
        _needs.Timers.While(&_visit, [this] { return _needs.Loading.IsActive(); })
            .Then(&_visit, [this] { return _needs.Timers.Wait(&_visit, pause); })
            .Then(&_visit,
                  [city] {
                      std::vector<Promise<>> entrances;
                      for (ImperialBuildingIdentifier* building : city->ImperialBuildingIdentifiers())
                          entrances.push_back(building->PlayCityEntranceEffects());
                      return All(entrances);
                  })
            .Then(&_visit, [this] { PlayNext(); });
    });
}

void CityEffects::Stop() {
    _visit.Renew();
    if (_playing) std::exchange(_playing, nullptr)->StopEffects();
    _isPlaying = true; // nothing else before the entrance of the next visit
}

void CityEffects::Expect(ImperialBuildingIdentifier& building) {
    if (&building == _playing || std::ranges::count(_queue, &building)) return;
    building.AwaitUnlockEffects();
    _queue.push_back(&building);
    if (!std::exchange(_isPlaying, true)) PlayNext();
}

void CityEffects::PlayNext() {
    _isPlaying = !_queue.empty();
    _playing = nullptr;
    if (!_isPlaying) return;
    _playing = _queue.front();
    _queue.pop_front();
    _playing->PlayUnlockEffects().Then(&_visit, [this] { PlayNext(); });
}

} // namespace Palvo

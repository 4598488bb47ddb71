#pragma once

#include "core/Promise.h"
#include "modules/map/MappingState.h"

#include <optional>

namespace Palvo {

struct EventPopupSignal;
class IAlertIconService;
class IEventsProvider;
class IGreatHallProvider;
class INewFeaturePopupProvider;
class ITutorialService;
class IStorage;
class NewFeaturePopupViewModel;

// What the player is to learn next. Each answer is the screen that tells it, or none if there is no news.
class MapNews final : private Owner {
public:
    struct Needs {
        INewFeaturePopupProvider& NewFeatures;
        NewFeaturePopupViewModel& NewFeature;
        IAlertIconService& Alerts;
        IGreatHallProvider& GreatHall;
        IStorage& Storage;
        IEventsProvider& Events;
        EventPopupSignal& EventPopup;
        ITutorialService& Tutorial;
    };
    explicit MapNews(const Needs& needs);

    using Screen = Promise<std::optional<MappingState>>;
    Screen BeforeMap(); // a new feature, or a greater reach
    Screen OnMap();     // an event, or something that the player can do from now on

private:
    Screen NewFeature();
    Screen GreaterReach();
    Screen NextEvent();
    Screen MiniTutorial();

    const Needs _needs;
    bool _isFirstVisit = false; // the tutorial has just ended
};

} // namespace Palvo

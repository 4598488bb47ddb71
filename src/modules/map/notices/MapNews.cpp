#include "modules/map/notices/MapNews.h"

#include "core/Log.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/notices/NewFeaturePopupViewModel.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/events/IEventsProvider.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {
namespace {

using News = std::optional<MappingState>;

const auto noNews = [](const std::exception&) { return News(); };

} // namespace

MapNews::MapNews(const Needs& needs) : _needs(needs) {
    needs.Tutorial.OnTutorialFinished.Subscribe(this, [this] { _isFirstVisit = true; });
}

MapNews::Screen MapNews::BeforeMap() {
    return _needs.NewFeatures.HasNewFeaturePopup()
        .Then(this, [this](bool hasPopup) { return hasPopup ? NewFeature() : GreaterReach(); })
        .Catch(this, noNews);
}

MapNews::Screen MapNews::NewFeature() {
    return _needs.NewFeatures.GetLatestNewFeaturePopup()
        .Then(this,
              [this](const Ref<NewFeaturePopup>& popup) {
                  return _needs.NewFeature.SetupFromNewFeaturePopup(*popup);
              })
        .Then(this, [] { return News(MappingState::NewFeaturePopup); });
}

// It is celebrated after the great hall's new level, with which it comes.
MapNews::Screen MapNews::GreaterReach() {
    return _needs.Alerts.CheckActiveAlertIcons({AlertTypeEnum::PlayableRadiusIncrease})
        .Then(this, [this](int32_t increases) {
            if (increases < 1) return Screen::Resolved(News());
            return _needs.GreatHall.GetGreatHallLevel().Then(this, [this](uint32_t level) {
                const int32_t celebrated = _needs.Storage.GreatHallLevel();
                return celebrated == 0 || celebrated == int32_t(level)
                           ? News(MappingState::RadiusExpansionCutscene)
                           : News();
            });
        });
}

MapNews::Screen MapNews::OnMap() {
    // Without anybody who shows events they keep their turn. Newcomers have a first look around before.
    const bool isNewcomer = _isFirstVisit || _needs.Tutorial.IsInTutorial();
    const bool isTimeForEvent = !isNewcomer && _needs.EventPopup.ListenerCount() > 0 &&
                                _needs.Events.IsTimeForStartupGameEventPopup();
    return (isTimeForEvent ? NextEvent() : MiniTutorial()).Catch(this, noNews);
}

MapNews::Screen MapNews::NextEvent() {
    return _needs.Events.GetClosestEvent()
        .Then(this,
              [this](const Ref<EventItem>& event) {
                  if (!event) return MiniTutorial();
                  _needs.EventPopup.Fire(event);
                  return Screen::Resolved(MappingState::EventPopup);
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "MappingStateMachine.Default_EnterAfterActiveAlertIconsChecked");
            return News();
        });
}

MapNews::Screen MapNews::MiniTutorial() {
    return _needs.Alerts.CheckActiveAlertIcons({AlertTypeEnum::BuildOutpostsMiniTutorial})
        .Then(this, [this](int32_t outposts) {
            if (outposts > 0) return Screen::Resolved(MappingState::ShowOutPostMiniTutorialAnimation);
            return _needs.Alerts.CheckActiveAlertIcons({AlertTypeEnum::JoinEmpiresMiniTutorial})
                .Then(this, [](int32_t empires) {
                    return empires > 0 ? News(MappingState::ShowEmpireMiniTutorialAnimation) : News();
                });
        });
}

} // namespace Palvo

/*
 * Gives the entries of the events list their shared behaviour: the countdown, the way into the
 * popup and the way to the seasonal leaderboard. The countdown text rests on Deadline, while the
 * buttons fire signals that other screens react to.
 */
#include "modules/map/events/EventsListEntryViewModel.h"

#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "modules/map/events/PartnerNews.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/social/LeaderboardTabSignal.h"

namespace Palvo {

EventsListEntryViewModel::EventsListEntryViewModel(const Ref<EventItem>& event, const Needs& needs)
    : _event(event), _needs(needs),
      _presentation(MakeOwned<Palvo::EventItemSubViewModel>(*event, needs.Texts)) {}

// A running event without an end is taken to last one day: started on Monday at 10:00, its
// deadline is Tuesday at 10:00. From then on GetDeadlineText shows an empty text while the event
// still runs.
DateTime EventsListEntryViewModel::Deadline() const {
    if (!_event->IsHappeningNow()) return _event->StartAt;
    return _event->EndAt.value_or(_event->StartAt + TimeSpan::FromDays(1));
}

QString EventsListEntryViewModel::GetDeadlineText() const {
    if (_event->IsEventOver()) return "Event is over";
    if (Deadline() <= PalvoTime::UtcNow()) return ""; // it goes on, and nobody knows how long
    return (_event->IsUpcoming() ? "Event starts in: " : "Time left: ") +
           QString::fromStdString(DateTimeExtensions::ToCountdownText(Deadline()));
}

void EventsListEntryViewModel::OnViewPopupButtonPressed() {
    CountEvent("EventOpened", *_event);
    // The event goes out before the state changes, so that the popup can know its event by the
    // time it opens.
    _needs.Popup.Fire(_event);
    _needs.Signal.Fire(MappingState::EventPopup);
}

void EventsListEntryViewModel::ShowSeasonalLeaderboard() {
    _needs.LeaderboardTab.Fire(LeaderboardTab::TopSeasonalCollection);
    _needs.Signal.Fire(MappingState::Leaderboards);
}

void MerchantEventViewModel::LogMerchantInfo() {
    TellPartner(_needs.Partner, _needs.Time, "view_list", *_event);
}

} // namespace Palvo

#include "moc_EventsListEntryViewModel.cpp"

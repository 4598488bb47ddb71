/*
 * Gives a seasonal contest's entry in the list its own title and description, and buttons for the
 * leaderboard and the terms.
 */
#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"

namespace Palvo {

// The contest of the season.
class SeasonalEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(QString, Description)
public:
    SeasonalEventViewModel(const Ref<EventItem>& event, const Needs& needs);

    Q_INVOKABLE void OnLeaderboardButtonPressed() { ShowSeasonalLeaderboard(); }
    Q_INVOKABLE void OnTermsAndConditionsPressed();
};

} // namespace Palvo

/*
 * Looks up the title and description of a seasonal contest by its event type, with built-in texts
 * as the fallback, and leaves the terms to the contest provider.
 */
#include "modules/map/events/SeasonalEventViewModel.h"

#include "api/records/events/Events.h"
#include "screens/events/SeasonalTexts.h"
#include "stores/events/ISeasonalContestProvider.h"
#include "ui/Texts.h"

namespace Palvo {

SeasonalEventViewModel::SeasonalEventViewModel(const Ref<EventItem>& event, const Needs& needs)
    : EventsListEntryViewModel(event, needs) {
    // Each text has a promise of its own, so title and description are set independently, in
    // whichever order the answers come.
    const SeasonalTexts builtIn = BuiltInTextsOf(event->EventType);
    GetTextOr(needs.Texts, this, "Seasonal." + std::to_string(int(event->EventType)) + ".Name", builtIn.Name)
        .Then(this, [this](const std::string& text) { SetTitle(QString::fromStdString(text)); });
    GetTextOr(needs.Texts, this, "Seasonal." + ToString(event->EventType) + ".Description",
              builtIn.Description)
        .Then(this, [this](const std::string& text) { SetDescription(QString::fromStdString(text)); });
}

void SeasonalEventViewModel::OnTermsAndConditionsPressed() { _needs.Contest.OpenTermsAndConditions(); }

} // namespace Palvo

#include "moc_SeasonalEventViewModel.cpp"

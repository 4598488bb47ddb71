/*
 * Describes the war of the strongholds on an event card and counts down to its start or end. The
 * constructor asks for the timer captions and, separately, for a description that depends on
 * whether the player is in an empire. The timer getters read the event anew on each call.
 */
#include "modules/map/events/StrongholdWarEventViewModel.h"

#include "api/records/events/Events.h"
#include "foundation/PalvoTime.h"
#include "stores/empire/IEmpireService.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {

StrongholdWarEventViewModel::StrongholdWarEventViewModel(const Ref<EventItem>& event, const Needs& needs)
    : EventsListEntryViewModel(event, needs) {
    GetTextsOr(needs.Texts, this, {"Events.StartsIn", "Events.EndsIn"}, {"Starts in:", "Ends in:"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _startsIn = QString::fromStdString(texts[0]).toUpper();
            _endsIn = QString::fromStdString(texts[1]).toUpper();
            // The captions are plain fields behind a computed property, so the view has to be told
            // that TimerText changed.
            OnPropertyChanged("TimerText");
        });
    // A failed lookup counts as not being in an empire, so the card still gets a description.
    needs.Empires.IsPlayerInEmpire()
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this,
              [this](bool isInEmpire) {
                  // Starts in mid-word because the openings differ: "G" makes "Go head-to-head",
                  // the other "Join an Empire to go head-to-head".
                  const std::string battle =
                      "o head-to-head with another Empire to see who can destroy the most strongholds. "
                      "Everyone wins something, but the winner wins BIG!";
                  return GetTextOr(_needs.Texts, this,
                                   std::string("Events.StrongholdWar.EventCard.") +
                                       (isInEmpire ? "IsInEmpire" : "NotInEmpire"),
                                   (isInEmpire ? "G" : "Join an Empire to g") + battle);
              })
        .Then(this, [this](const std::string& text) { SetDescription(QString::fromStdString(text)); });
}

bool StrongholdWarEventViewModel::GetShowTimer() const { return !_event->IsEventOver(); }

QString StrongholdWarEventViewModel::GetTimerText() const {
    return _event->IsUpcoming() ? _startsIn : _endsIn;
}

double StrongholdWarEventViewModel::GetSecondsLeft() const {
    // A deadline that has passed gives zero: ten seconds late is max(0, -10) = 0.
    return std::max(0., (Deadline() - PalvoTime::UtcNow()).TotalSeconds());
}

void StrongholdWarEventViewModel::OnLearnMoreButtonPressed() {
    _needs.Signal.Fire(MappingState::StrongholdWarLearnMorePopup);
}

} // namespace Palvo

#include "moc_StrongholdWarEventViewModel.cpp"

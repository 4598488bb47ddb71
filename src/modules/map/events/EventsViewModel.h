/*
 * Declares the screen's view model for the events list, which reloads its rows on each opening and
 * whenever the provider reports a change.
 */
#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <vector>

namespace Palvo {

class IEventsProvider;

// What goes on around the player.
class EventsViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(EventsListEntryViewModel, EventsList)
    PROPERTY(bool, IsEventsLoaded, false)
    LOADED_BY(_loading)
public:
    struct Needs {
        // A reference that the entries keep using, so the object behind it has to outlive both
        // this view model and its rows.
        const EventsListEntryViewModel::Needs& Entries;
        IEventsProvider& Events;
        IEmpireService& Empires;
        MappingStateSignal& Signal;
    };
    explicit EventsViewModel(const Needs& needs);

    void OnOpened() { RefreshEventsList(); }
    void RefreshEventsList();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Show(const std::vector<Ref<EventItem>>& events, bool isInEmpire);

    const Needs _needs;
};

} // namespace Palvo

#pragma once

#include "core/DateTime.h"
#include "core/Owned.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"
#include "modules/map/events/EventItemSubViewModel.h"

namespace Palvo {

class ErrorNotices;
class IEmpireService;
class IGreatHallProvider;
class ILumoraEventService;
class ISeasonalContestProvider;
class ITime;
class LeaderboardTabSignal;
class Travel;
struct EventPopupSignal;

// An event in the list. Each kind has a class and a view of its own.
class EventsListEntryViewModel : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::EventItemSubViewModel* EventItemSubViewModel READ GetEventItemSubViewModel CONSTANT)
    COMPUTED(QString, DeadlineText)
public:
    // What the entries of all kinds use.
    struct Needs {
        MappingStateSignal& Signal;
        EventPopupSignal& Popup;
        LeaderboardTabSignal& LeaderboardTab;
        ISeasonalContestProvider& Contest;
        IEmpireService& Empires;
        IGreatHallProvider& GreatHall;
        ILumoraEventService& Partner;
        ITime& Time;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        Palvo::Travel& Travel;
    };
    EventsListEntryViewModel(const Ref<EventItem>& event, const Needs& needs);

    Palvo::EventItemSubViewModel* GetEventItemSubViewModel() const { return _presentation.get(); }
    DateTime Deadline() const; // of taking part; the start of an event that does not run
    Q_INVOKABLE virtual void OnViewPopupButtonPressed();

protected:
    void ShowSeasonalLeaderboard();

    const Ref<EventItem> _event;
    const Needs& _needs;

private:
    const Owned<Palvo::EventItemSubViewModel> _presentation;
};

class QuestEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
public:
    using EventsListEntryViewModel::EventsListEntryViewModel;
};

// An offer of a merchant nearby, who is a partner of the game.
class MerchantEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
public:
    using EventsListEntryViewModel::EventsListEntryViewModel;
    Q_INVOKABLE void LogMerchantInfo(); // the player sees it
};

class TerritoryWarsEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
public:
    using EventsListEntryViewModel::EventsListEntryViewModel;
    Q_INVOKABLE void OnViewLeaderboardButtonPressed() { ShowSeasonalLeaderboard(); }
};

} // namespace Palvo

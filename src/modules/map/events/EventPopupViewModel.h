#pragma once

#include "core/Owned.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"
#include "modules/map/events/EventItemSubViewModel.h"

namespace Palvo {

class ErrorNotices;
class EventsViewModel;
class GameStateSignal;
class IEventsProvider;
class ILumoraEventService;
class ILumoraProvider;
class ITime;
class PromiseTimerRunner;
struct EventPopupSignal;

// All about one event, which the player can accept. For a merchant's offer they need a card that is linked to
// the game's partner; who links one on the way has accepted the offer.
class EventPopupViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::EventItemSubViewModel*, EventItemSubViewModel)
    QUIET_PROPERTY(QString, RewardText)
    QUIET_PROPERTY(QString, DisclaimerText)
    QUIET_PROPERTY(bool, IsCreditCardConnected, false)
    QUIET_PROPERTY(bool, IsLoadComplete, false)
    QUIET_PROPERTY(bool, IsPreVisaViewVisible, false) // tells why a card is to be linked
    COMPUTED(bool, CanBeAccepted)
public:
    struct Needs {
        MappingStateSignal& Signal;
        Palvo::GameStateSignal& GameState;
        EventPopupSignal& Popup;
        EventsViewModel& List;
        IEventsProvider& Events;
        ILumoraProvider& Cards;
        ILumoraEventService& Partner;
        ITime& Time;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        PromiseTimerRunner& Timers;
    };
    explicit EventPopupViewModel(const Needs& needs);

    bool HasEvent() const { return _event != nullptr; }
    void ResetView(MappingState exitIntent);

    Q_INVOKABLE void OnAcceptButtonPressed();
    Q_INVOKABLE void OnConnectButtonPressed();
    Q_INVOKABLE void OnPreVisaConnectButtonPressed();
    Q_INVOKABLE void OnPreVisaExitButtonPressed() { SetIsPreVisaViewVisible(false); }
    Q_INVOKABLE void OnExitButtonPressed() { _needs.Signal.Fire(_exitIntent); }
    Q_INVOKABLE void LogMerchantInfo(); // the player sees it

private:
    void Present();
    void FollowTime();
    void UpdateCard();
    void LinkCard();

    const Needs _needs;
    Ref<EventItem> _event; // the one that the list shows as well
    Owned<Palvo::EventItemSubViewModel> _presentation;
    MappingState _exitIntent = MappingState::Default;
    bool _isConnecting = false; // the player is on the partner's page because of this event
    Scope _visit;
};

} // namespace Palvo

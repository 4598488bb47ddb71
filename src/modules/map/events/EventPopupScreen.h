#pragma once

#include "modules/map/IMapScreen.h"
#include "modules/map/events/EventPopupViewModel.h"
#include "stores/events/IEventsProvider.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// Over the list of events or the plain map. Then the next event that comes by itself has some time.
class EventPopupScreen final : public IMapScreen {
public:
    EventPopupScreen(MainUIViewModel& main, MappingStateSignal& signal, EventPopupViewModel& popup,
                     IEventsProvider& events)
        : _main(main), _signal(signal), _popup(popup), _events(events) {}

    MappingState State() const override { return MappingState::EventPopup; }
    void Enter(MappingState previous) override {
        if (!_popup.HasEvent()) return _signal.Fire(MappingState::Default);
        // The page on which the player links a card belongs to the visit.
        if (previous != MappingState::AddLumoraCard) _popup.ResetView(previous);
        _main.AddView(_popup);
    }
    void Exit(MappingState) override {
        _main.RemoveView(_popup);
        _events.ResetStartupGameEventPopupTimer();
        _events.RaiseEventsListUpdatedAlertIcon();
    }

private:
    MainUIViewModel& _main;
    MappingStateSignal& _signal;
    EventPopupViewModel& _popup;
    IEventsProvider& _events;
};

} // namespace Palvo

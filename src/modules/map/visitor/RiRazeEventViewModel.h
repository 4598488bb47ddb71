#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"

namespace Palvo::Api::Poco {
struct EventItem;
}

namespace Palvo {

using Api::Poco::EventItem;

class IDialogService;
class IGreatHallProvider;
class ITextProvider;

// The visitor's event as a card in a list of events: what the player has found so far, or that a prize waits.
class RiRazeEventViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Description)
    QUIET_PROPERTY(QString, ClaimButtonText)
    QUIET_PROPERTY(int, TimeFeathersCollected, 0)
    QUIET_PROPERTY(int, MaxTimeFeathers, 0)
    QUIET_PROPERTY(bool, IsCollectionBarVisible, false)
    QUIET_PROPERTY(bool, IsPrizeButtonVisible, false)
    QUIET_PROPERTY(bool, IsActivateButtonVisible, false)
public:
    RiRazeEventViewModel(const Ref<EventItem>& event, MappingStateSignal& signal, ITextProvider& texts,
                         IDialogService& dialogs, IGreatHallProvider& greatHall);

    Q_INVOKABLE void OnClaimButtonPressed() { _signal.Fire(MappingState::RiRazeEventDetails); }
    Q_INVOKABLE void OnViewPopupButtonPressed();

private:
    void Setup(uint32_t greatHallLevel);

    const Ref<EventItem> _event;
    MappingStateSignal& _signal;
    ITextProvider& _texts;
    IDialogService& _dialogs;
    uint32_t _greatHallLevel = 0; // until it is known
};

} // namespace Palvo

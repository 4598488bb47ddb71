#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"

namespace Palvo {

// The visitor's event: what the player has found for him so far, or that a prize waits.
class RiRazeEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Description)
    QUIET_PROPERTY(QString, ClaimButtonText)
    QUIET_PROPERTY(int, TimeFeathersCollected, 0)
    QUIET_PROPERTY(int, MaxTimeFeathers, 0)
    QUIET_PROPERTY(bool, IsCollectionBarVisible, false)
    QUIET_PROPERTY(bool, IsPrizeButtonVisible, false)
    QUIET_PROPERTY(bool, IsActivateButtonVisible, false)
public:
    RiRazeEventViewModel(const Ref<EventItem>& event, const Needs& needs);

    Q_INVOKABLE void OnClaimButtonPressed() { _needs.Signal.Fire(MappingState::RiRazeEventDetails); }
    Q_INVOKABLE void OnViewPopupButtonPressed() override;

private:
    void Setup(uint32_t greatHallLevel);

    uint32_t _greatHallLevel = 0; // until it is known
    bool _wasUpcoming = false, _wasOver = false;
};

} // namespace Palvo

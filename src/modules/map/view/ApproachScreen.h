#pragma once

#include "core/Owner.h"
#include "modules/map/IMapScreen.h"

namespace Palvo {

class ITutorialService;
class MainUIViewModel;
class MapCamera;
class MappingStateSignal;
class PromiseTimerRunner;
class Travel;

// The camera is on its way to a trader whom the player has tapped; then the shop opens.
class ApproachScreen final : public IMapScreen {
public:
    struct Needs {
        MainUIViewModel& Main;
        MapCamera& Camera;
        ITutorialService& Tutorial;
        MappingStateSignal& Signal;
        Palvo::Travel& Travel;
        PromiseTimerRunner& Timers;
    };
    // Of CardDealerSelection or OutlawSelection.
    ApproachScreen(MappingState state, const Needs& needs) : _state(state), _needs(needs) {}

    MappingState State() const override { return _state; }
    void Enter(MappingState previous) override;
    void Exit(MappingState next) override;
    bool IsPassing() const override { return true; }

private:
    void Arrive();

    const MappingState _state;
    const Needs _needs;
    Scope _way;
};

} // namespace Palvo

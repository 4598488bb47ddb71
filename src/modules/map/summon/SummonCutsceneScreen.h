#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/map/IMapScreen.h"
#include "modules/map/summon/SummonedBuildingType.h"

namespace Palvo {

class IBannerService;
class IGreatHallProvider;
class MainUIViewModel;
class PromiseTimerRunner;
class SummonBuildingBannerViewModel;
class SummonedBuildingCutsceneController;

// Shows how what was summoned arrives, with its banner. Outposts and a moved base wait for the player, the
// others end by themselves. A scene that cannot be shown counts as watched.
class SummonCutsceneScreen final : public IMapScreen {
public:
    struct Needs {
        MappingStateSignal& Signal;
        MainUIViewModel& Main;
        SummonBuildingBannerViewModel& Banner;
        SummonedBuildingCutsceneController& Scene;
        IGreatHallProvider& GreatHall;
        IBannerService& Banners;
        PromiseTimerRunner& Timers;
    };
    SummonCutsceneScreen(MappingState state, SummonedBuildingType type, const Needs& needs)
        : _state(state), _type(type), _needs(needs) {}

    MappingState State() const override { return _state; }
    void Enter(MappingState previous) override;
    void Exit(MappingState next) override;
    bool MayLeave() const override { return _state != MappingState::ShowOutpostCutscene; }

private:
    void Play(uint32_t greatHallLevel);
    void GoOn();

    const MappingState _state;
    const SummonedBuildingType _type;
    const Needs _needs;
    Scope _visit;
};

} // namespace Palvo

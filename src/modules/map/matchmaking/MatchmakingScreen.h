#pragma once

#include "modules/map/IMapScreen.h"

namespace Palvo {

class ArmyFrameSubViewModel;
class IBannerService;
class MainUIViewModel;
class MatchmakingViewModel;
class ResourceBarsViewModel;

// The search for an opponent: behind it the map gives way to a globe.
class MatchmakingScreen final : public IMapScreen {
public:
    MatchmakingScreen(MainUIViewModel& main, MatchmakingViewModel& matchmaking,
                      ArmyFrameSubViewModel& armyFrame, ResourceBarsViewModel& resourceBars,
                      IBannerService& banners)
        : _main(main), _matchmaking(matchmaking), _armyFrame(armyFrame), _resourceBars(resourceBars),
          _banners(banners) {}

    MappingState State() const override { return MappingState::Nearby; }
    void Enter(MappingState previous) override;
    void Exit(MappingState next) override;

private:
    MainUIViewModel& _main;
    MatchmakingViewModel& _matchmaking;
    ArmyFrameSubViewModel& _armyFrame;
    ResourceBarsViewModel& _resourceBars;
    IBannerService& _banners;
};

} // namespace Palvo

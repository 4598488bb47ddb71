#include "modules/map/matchmaking/MatchmakingScreen.h"

#include "core/Log.h"
#include "foundation/contracts/IBannerService.h"
#include "modules/map/matchmaking/MatchmakingViewModel.h"
#include "screens/army/ArmyFrameSubViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void MatchmakingScreen::Enter(MappingState) {
    _banners.SetCanShowBanners(false);
    _main.SetActiveViews({&_matchmaking, &_resourceBars});
    // The search works without it.
    _matchmaking.SetupGlobe().Catch(nullptr, [](const std::exception_ptr& error) {
        Log::Exception(error, "MatchmakingScreen: there is no globe");
    });
    _armyFrame.UpdateTroopCounts();
}

void MatchmakingScreen::Exit(MappingState) {
    _banners.SetCanShowBanners(true);
    _matchmaking.RemoveCutsceneController();
}

} // namespace Palvo

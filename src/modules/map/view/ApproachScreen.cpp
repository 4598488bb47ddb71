#include "modules/map/view/ApproachScreen.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/camera/MapCamera.h"
#include "screens/Travel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void ApproachScreen::Enter(MappingState) {
    _needs.Main.RemoveAllViews();
    const float seconds = _state == MappingState::CardDealerSelection ? 2 : 1.5f;
    _needs.Timers.Wait(&_way, seconds).Then(&_way, [this] { Arrive(); });
}

// Also when something else opens on the way.
void ApproachScreen::Exit(MappingState) {
    _way.Renew();
    _needs.Camera.DismissViewTarget();
}

void ApproachScreen::Arrive() {
    if (_state == MappingState::OutlawSelection)
        _needs.Signal.Fire(MappingState::OutlawTrade);
    else if (_needs.Tutorial.IsInTutorial())
        _needs.Signal.Fire(MappingState::TutorialDynamic);
    else
        _needs.Travel.ToDealer();
}

} // namespace Palvo

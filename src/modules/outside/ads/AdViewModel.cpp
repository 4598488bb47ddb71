#include "modules/outside/ads/AdViewModel.h"

namespace Palvo {

void AdViewModel::Start() {
    SetIsWatched(false);
    SetIsActive(true);
}

void AdViewModel::OnCloseButtonPressed() {
    if (!GetIsActive()) return;
    SetIsActive(false);
    OnClosed.Raise();
}

} // namespace Palvo

#include "moc_AdViewModel.cpp"

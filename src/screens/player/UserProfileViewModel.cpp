#include "screens/player/UserProfileViewModel.h"

#include "foundation/contracts/SessionSignals.h"
#include "screens/Navigator.h"
#include "screens/session/IGameResetManager.h"

namespace Palvo {

void UserProfileViewModel::OnLogOutClicked() {
    // The reset that follows is none that recovers from a failure.
    _gameResetManager.RestartResetCounter();
    _logoutSignal.Fire();
}

void UserProfileViewModel::OnCloseClicked() { _navigator.Back(); }

} // namespace Palvo

#include "moc_UserProfileViewModel.cpp"

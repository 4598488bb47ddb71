#include "modules/map/hud/UserProfileButtonViewModel.h"

#include "modules/map/MappingState.h"

namespace Palvo {

void UserProfileButtonViewModel::OnUserProfileButtonPressed() {
    _mappingStateSignal.Fire(MappingState::UserProfile);
}

} // namespace Palvo

#include "moc_UserProfileButtonViewModel.cpp"

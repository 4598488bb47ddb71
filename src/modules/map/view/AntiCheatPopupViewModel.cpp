#include "modules/map/view/AntiCheatPopupViewModel.h"

#include "modules/map/MappingState.h"

namespace Palvo {

void AntiCheatPopupViewModel::OnAcceptButtonPressed() { _mappingStateSignal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_AntiCheatPopupViewModel.cpp"

#include "modules/base/screens/pet_lair/InstallPetLair.h"

#include "modules/base/screens/pet_lair/PetAvailableViewModel.h"
#include "modules/base/screens/pet_lair/PetBaseRechargeViewModel.h"
#include "modules/base/screens/pet_lair/PetEvolveCutscene.h"
#include "modules/base/screens/pet_lair/PetInfoViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallPetLair(Container& container) {
    BindScreen<PetLairLockedViewModel>(container, "PetLairLocked", ScreenLook::WithResources);
    BindScreen<PetAvailableViewModel>(container, "PetAvailable", ScreenLook::WithResources);
    BindScreen<PetInfoViewModel>(container, "PetInfo", ScreenLook::WithResources);
    BindScreen<PetBaseRechargeViewModel>(container, "PetRecharge", ScreenLook::WithResources);
    BindScreen<PetEvolveCutsceneViewModel>(container, "ShowPetEvolveCutscene");
}

} // namespace Palvo

#include "screens/inventory/InstallInventory.h"

#include "core/Container.h"
#include "screens/Screen.h"
#include "screens/inventory/FirstSpellReceivedListener.h"
#include "screens/inventory/PlayerInventoryViewModel.h"

namespace Palvo {

void InstallInventory(Container& container) {
    container.BindEach<PlayerInventoryEntryInfoPopupViewModel::Needs, PlayerInventoryEntryInfoPopupViewModel,
                       InventoryEntryServices>();
    BindScreen<PlayerInventoryViewModel>(container, "PlayerInventory", ScreenLook::WithResources);
    container.BindSelf<FirstSpellReceivedListener>().Eager();
}

} // namespace Palvo

#include "modules/empire/vault/InstallVault.h"

#include "modules/empire/vault/VaultViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallVault(Container& container) { BindScreen<VaultViewModel>(container, "Vault"); }

} // namespace Palvo

#include "modules/empire/InstallEmpire.h"

#include "core/Container.h"
#include "modules/empire/chat/InstallChat.h"
#include "modules/empire/chest/InstallChest.h"
#include "modules/empire/city/InstallCity.h"
#include "modules/empire/creation/InstallCreation.h"
#include "modules/empire/donations/InstallDonations.h"
#include "modules/empire/houses/InstallHouses.h"
#include "modules/empire/members/InstallMembers.h"
#include "modules/empire/search/InstallSearch.h"
#include "modules/empire/vault/InstallVault.h"
#include "modules/empire/war/InstallWar.h"

namespace Palvo {

// A line for each folder.
void InstallEmpire(Container& container, Scene& scene) {
    InstallCity(container, scene);
    InstallMembers(container);
    InstallChat(container);
    InstallCreation(container);
    InstallSearch(container);
    InstallHouses(container);
    InstallDonations(container);
    InstallVault(container);
    InstallWar(container);
    InstallChest(container);
}

} // namespace Palvo

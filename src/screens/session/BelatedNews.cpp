#include "screens/session/BelatedNews.h"

#include "stores/PaidCommand.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void BelatedNews::Initialize() { DoneAfterAll().Subscribe(this, &BelatedNews::Tell); }

void BelatedNews::Tell() {
    _needs.Notices.Show("DoneAfterAll", "That went through after all!", 3);
    _needs.RefreshBaseBuildingSignal.Fire();
    for (const Promise<>& update : {_needs.Inventory.Setup(), _needs.Profile.Setup()})
        update.Catch(this, [](const std::exception&) {}); // they keep what they had
}

} // namespace Palvo

#include "screens/session/BelatedNews.h"

#include "stores/UnderWay.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void BelatedNews::Initialize() {
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &BelatedNews::TellOfEnd);
    CommandNews::Instance().StillUnderWay.Subscribe(
        this, [this] { _needs.Notices.Show("StillUnderWay", "That is still on its way.", 2); });
}

void BelatedNews::TellOfEnd() {
    _needs.Notices.Show("DoneAfterAll", "That went through after all!", 3);
    _needs.RefreshBaseBuildingSignal.Fire();
    for (const Promise<>& update : {_needs.Inventory.Setup(), _needs.Profile.Setup()})
        update.Catch(this, [](const std::exception&) {}); // they keep what they had
}

} // namespace Palvo

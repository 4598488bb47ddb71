#include "screens/session/BelatedNews.h"

#include "stores/UnderWay.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/shop/IShopProvider.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void BelatedNews::Initialize() {
    CommandNews::Instance().InDoubt.Subscribe(this, [this] { _needs.Notices.ShowDoubt(); });
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &BelatedNews::TellOfEnd);
    CommandNews::Instance().StillUnderWay.Subscribe(
        this, [this] { _needs.Notices.Show("StillUnderWay", "That is still on its way.", 2); });
}

void BelatedNews::TellOfEnd() {
    _needs.Notices.Show("DoneAfterAll", "That went through after all!", 3);
    _needs.RefreshBaseBuildingSignal.Fire();
    for (const Promise<>& update :
         {_needs.Inventory.Setup(), _needs.Profile.Setup(), _needs.Shop.Setup(), _needs.GreatHall.Setup(),
          _needs.Production.Setup(), _needs.Friends.Setup(), _needs.Empires.Setup()})
        update.Catch(this, [](const std::exception&) {}); // they keep what they had
}

} // namespace Palvo

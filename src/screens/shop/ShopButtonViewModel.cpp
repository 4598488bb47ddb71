/*
 * Opens the shop from a button with a badge, and dismisses the badge's alerts on the same press.
 */
#include "screens/shop/ShopButtonViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

ShopButtonViewModel::ShopButtonViewModel(
    Navigator& navigator, const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
    IAlertIconService& alertIconService)
    : _navigator(navigator), _alertIconService(alertIconService),
      _alertIcon(alertIcons.Create({AlertTypeEnum::CallingCardNewFeature, AlertTypeEnum::NewDailyDeals})) {}

void ShopButtonViewModel::OnShopButtonPressed() {
    AttributionEvents::Log("ShopOpened");
    _navigator.Open("InAppPurchaseShop");
    // The types are read from the badge, so the list stands only in the constructor. The shop has
    // been opened by then, and a failed dismissal is just logged.
    _alertIconService.DismissAlertIcons(_alertIcon->AlertTypes())
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "ShopButtonViewModel.OnShopButtonPressed");
        });
}

} // namespace Palvo

#include "moc_ShopButtonViewModel.cpp"

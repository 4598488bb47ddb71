/*
 * Registers what the shop is made of with the container: the entries' dependencies, the buttons
 * and popups, the adapters and the screens.
 */
#include "screens/shop/InstallShop.h"

#include "screens/Screen.h"
#include "screens/shop/BuilderPass.h"
#include "screens/shop/BuilderPassInfoViewModel.h"
#include "screens/shop/InAppPurchaseShopChestPopupViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupRollRatesViewModel.h"
#include "screens/shop/InAppPurchaseShopPopupSpecialOfferViewModel.h"
#include "screens/shop/InAppPurchaseShopViewModel.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "screens/shop/ShopAdapters.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "screens/shop/SkinFitting.h"

namespace Palvo {

void InstallShop(Container& container) {
    // The item entries take a record besides their Needs, so only the Needs are bound here.
    container.BindEach<ShopItemEntryViewModel::Needs, ShopBuilderHutSpecialOfferEntryViewModel::Needs,
                       ShopButtonViewModel, InAppPurchaseValidatingSubViewModel, SkinFitting, BuilderPass,
                       BuilderPassRunes, InAppPurchaseShopPopupSpecialOfferViewModel,
                       InAppPurchaseShopPopupRollRatesViewModel, InAppPurchaseShopChestPopupViewModel>();
    container.Bind<AdapterSet>().To<ShopAdapters>();
    // The name must match what callers pass to Navigator.Open: ShopButtonViewModel and RuneOffer
    // both use "InAppPurchaseShop", so a rename has to reach them too.
    BindScreen<InAppPurchaseShopViewModel>(container, "InAppPurchaseShop", ScreenLook::WithResources);
    BindScreen<BuildABundlePopupViewModel>(container, "BuildABundle", ScreenLook::WithResources);
    BindScreen<BuilderPassInfoViewModel>(container, "BuilderPassInfo", ScreenLook::Over);
}

} // namespace Palvo

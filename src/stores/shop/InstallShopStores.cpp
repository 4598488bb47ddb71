#include "stores/shop/InstallShopStores.h"

#include "core/Container.h"
#include "stores/shop/AdLoadVerificationServiceBridge.h"
#include "stores/shop/AdStandIn.h"
#include "stores/shop/InAppPurchaseProvider.h"
#include "stores/shop/LocalStore.h"
#include "stores/shop/LootCrateItemProvider.h"
#include "stores/shop/LumoraEventService.h"
#include "stores/shop/LumoraProviderBridge.h"
#include "stores/shop/ShopLootCrateServiceBridge.h"
#include "stores/shop/ShopProviderBridge.h"
#include "stores/shop/ShopSetupServiceBridge.h"
#include "stores/shop/ShopSignals.h"
#include "stores/shop/SpecialOffersProviderBridge.h"
#include "stores/shop/SubscriptionProviderBridge.h"

namespace Palvo {

void InstallShopStores(Container& container) {
    container.BindSelf<SelectPurchasableItemsSignal>();
    container.Bind<IShopProvider>().To<ShopProviderBridge>();
    container.Bind<IShopLootCrateService>().To<ShopLootCrateServiceBridge>();
    container.Bind<IShopSetupService>().To<ShopSetupServiceBridge>();
    container.Bind<ISpecialOffersProvider>().To<SpecialOffersProviderBridge>();
    container.Bind<ISubscriptionProvider>().To<SubscriptionProviderBridge>();
    container.Bind<ILootCrateItemProvider>().To<LootCrateItemProvider>();
    container.Bind<ILumoraProvider>().To<LumoraProviderBridge>();
    container.Bind<ILumoraEventService, IApplicationFocusHandler, ITickable>().To<LumoraEventService>();
    container.Bind<IAdLoadVerificationService>().To<AdLoadVerificationServiceBridge>().Transient();
    container.Bind<IInAppPurchaseProvider>().To<InAppPurchaseProvider>();
    container.Bind<IPhoneStore>().To<LocalStore>().StandIn();
    container.Bind<IAdProvider>().To<AdStandIn>().StandIn();
}

} // namespace Palvo

/*
 * Tells the container which class answers for each interface through which the rest of the program
 * reaches the player's data and services. BindPlayerStores is the way in: it binds the bridge
 * classes first and then hands the same container to BindPlayerStandIns for the interfaces that
 * still have a simple substitute. Both functions only register pairs and keep no state of their
 * own. Apart from ITickable, each interface is named once across the two lists, so a search for
 * its name here leads straight to the class behind it.
 */
#include "bridges/BindPlayerStores.h"

#include "bridges/JwtProviderMain.h"
#include "bridges/PlayerRetrieveBridge.h"
#include "bridges/army/ArmyProviderBridge.h"
#include "bridges/army/SpellServiceBridge.h"
#include "bridges/base/MoveBaseServiceBridge.h"
#include "bridges/base/PlayableRadius.h"
#include "bridges/base/PlayerBaseInfoProviderBridge.h"
#include "bridges/base/SkinProviderBridge.h"
#include "bridges/exchange/CraftingServiceBridge.h"
#include "bridges/exchange/EagleTempleServiceBridge.h"
#include "bridges/exchange/TradingServiceBridge.h"
#include "bridges/great_hall/GreatHallProviderBridge.h"
#include "bridges/inventory/PlayerInventory.h"
#include "bridges/pets/PetServiceBridge.h"
#include "bridges/production/PlayerProductionBridge.h"
#include "bridges/profile/PlayerProfileBridge.h"
#include "bridges/profile/TutorialInfoServiceBridge.h"
#include "bridges/research/LabResearchServiceBridge.h"
#include "bridges/standins/AchievementsStandIn.h"
#include "bridges/standins/AdStandIn.h"
#include "bridges/standins/AlertIconStandIn.h"
#include "bridges/standins/EmpireStandIn.h"
#include "bridges/standins/FriendsStandIn.h"
#include "bridges/standins/OutpostStandIn.h"
#include "bridges/standins/ProfilePicStandIn.h"
#include "bridges/standins/QuestsStandIn.h"
#include "bridges/standins/ShopStandIn.h"
#include "core/Container.h"

namespace Palvo {
namespace {

// The closing StandIn() sets these bindings apart from those of BindPlayerStores, so keep it on
// each line here. When an interface gets its real class, move its line to the other function and
// drop the mark, or it will still be counted among the substitutes. Some classes, such as
// EmpireChatStandIn, have no header of their own name above; they come in through another include.
void BindPlayerStandIns(Container& container) {
    container.Bind<INewFeaturePopupProvider>().To<NewFeatureStandIn>().StandIn();
    container.Bind<IShopSetupService>().To<ShopSetupStandIn>().StandIn();
    container.Bind<IAchievementsProvider>().To<AchievementsStandIn>().StandIn();
    container.Bind<IAlertIconService>().To<AlertIconStandIn>().StandIn();
    container.Bind<IFriendsProvider>().To<FriendsStandIn>().StandIn();
    container.Bind<IShopProvider>().To<ShopStandIn>().StandIn();
    container.Bind<IOutpostService>().To<OutpostStandIn>().StandIn();
    container.Bind<ISubscriptionProvider>().To<SubscriptionStandIn>().StandIn();
    container.Bind<IDailyRewardProvider>().To<DailyRewardsStandIn>().StandIn();
    container.Bind<IEmpireService>().To<EmpireStandIn>().StandIn();
    container.Bind<IEmpireChatService>().To<EmpireChatStandIn>().StandIn();
    container.Bind<IQuestsProvider>().To<QuestsStandIn>().StandIn();
    container.Bind<IAdProvider>().To<AdStandIn>().StandIn();
    container.Bind<IProfilePicSpriteProvider>().To<ProfilePicStandIn>().StandIn();
}

} // namespace

void BindPlayerStores(Container& container) {
    container.Bind<IJwtProvider>().To<JwtProviderMain>();
    container.Bind<IPlayerProfile>().To<PlayerProfileBridge>();
    // Bound under two interfaces at once: users ask for the inventory, while ITickable puts the
    // same class among those that are ticked. Without the second name its tick would not be
    // reached through this binding.
    container.Bind<IPlayerInventory, ITickable>().To<PlayerInventory>();
    container.Bind<IArmyProvider>().To<ArmyProviderBridge>();
    container.Bind<IGreatHallProvider>().To<GreatHallProviderBridge>();
    container.Bind<ITutorialInfoService>().To<TutorialInfoServiceBridge>();
    container.Bind<ISkinProvider>().To<SkinProviderBridge>();
    container.Bind<IEagleTempleService>().To<EagleTempleServiceBridge>();
    container.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
    container.Bind<IPlayerBaseInfoProvider>().To<PlayerBaseInfoProviderBridge>();
    container.Bind<ISpellService>().To<SpellServiceBridge>();
    // ITickable is bound a second time here, beside PlayerInventory, so it stands for a group of
    // classes and not for a single one.
    container.Bind<IPlayableRadius, ITickable>().To<PlayableRadius>();
    container.Bind<ITradingService>().To<TradingServiceBridge>();
    container.Bind<ICraftingService>().To<CraftingServiceBridge>();
    container.Bind<ILabResearchService>().To<LabResearchServiceBridge>();
    container.Bind<IMoveBaseService>().To<MoveBaseServiceBridge>();
    container.Bind<IPetService>().To<PetServiceBridge>();
    container.BindSelf<PlayerStores>();
    // Known here only as IInitializable, so nothing can ask for this class through an interface of
    // its own.
    container.Bind<IInitializable>().To<PlayerRetrieveBridge>();
    BindPlayerStandIns(container);
}

} // namespace Palvo

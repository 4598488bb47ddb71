#include "stores/InstallStores.h"

#include "core/Container.h"
#include "stores/ResponseHandler.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/EagleTempleServiceBridge.h"
#include "stores/base/GreatHallProviderBridge.h"
#include "stores/base/LabResearchServiceBridge.h"
#include "stores/base/MoveBaseServiceBridge.h"
#include "stores/base/PetServiceBridge.h"
#include "stores/base/PlayableRadius.h"
#include "stores/base/PlayerBaseInfoProviderBridge.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/base/SkinProviderBridge.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/EmpireStandIn.h"
#include "stores/events/AchievementsStandIn.h"
#include "stores/events/QuestsStandIn.h"
#include "stores/inbox/AlertIconStandIn.h"
#include "stores/inventory/CraftingServiceBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/inventory/PlayerInventory.h"
#include "stores/inventory/TradingServiceBridge.h"
#include "stores/map/MapSignals.h"
#include "stores/map/OutpostStandIn.h"
#include "stores/player/JwtProviderMain.h"
#include "stores/player/PlayerProfileBridge.h"
#include "stores/player/PlayerRetrieveBridge.h"
#include "stores/player/ProfilePicStandIn.h"
#include "stores/player/TutorialInfoServiceBridge.h"
#include "stores/shop/InstallShopStores.h"
#include "stores/shop/ShopStandIn.h"
#include "stores/social/FriendsStandIn.h"

namespace Palvo {
namespace {

void BindPlayerStandIns(Container& container) {
    container.Bind<INewFeaturePopupProvider>().To<NewFeatureStandIn>().StandIn();
    container.Bind<IAchievementsProvider>().To<AchievementsStandIn>().StandIn();
    container.Bind<IAlertIconService>().To<AlertIconStandIn>().StandIn();
    container.Bind<IFriendsProvider>().To<FriendsStandIn>().StandIn();
    container.Bind<IOutpostService>().To<OutpostStandIn>().StandIn();
    container.Bind<IDailyRewardProvider>().To<DailyRewardsStandIn>().StandIn();
    container.Bind<IEmpireService>().To<EmpireStandIn>().StandIn();
    container.Bind<IEmpireChatService>().To<EmpireChatStandIn>().StandIn();
    container.Bind<IQuestsProvider>().To<QuestsStandIn>().StandIn();
    container.Bind<IProfilePicSpriteProvider>().To<ProfilePicStandIn>().StandIn();
}

} // namespace

void InstallStores(Container& container) {
    container.BindEach<BaseInfoSignal, RetaliationSignal, ParcelBuildingUpdateSignal,
                       RefreshBaseBuildingSignal, RefreshCardDealerDataSignal, ResourcesCollectedSignal,
                       UpdatedActiveBoostsSignal, ResearchCompletedSignal, PetStatusUpdatedSignal>();
    container.BindEach<GoldValueSignal, StoneValueSignal, WoodValueSignal, RuneValueSignal,
                       UpdatePlayerInventoryETagSignal>();
    container.BindEach<OnLoadingNewTileSignal, RefreshCurrentTileSignal, UpdateOutpostCommandSignal>();
    container.BindEach<UpdateEmpireCommandSignal, RefreshImperialBuildingCommandSignal>();
    container.Bind<IResponseHandler>().To<ResponseHandler>();
    container.Bind<IJwtProvider>().To<JwtProviderMain>();
    container.Bind<IPlayerProfile>().To<PlayerProfileBridge>();
    container.Bind<IPlayerInventory, ITickable>().To<PlayerInventory>();
    container.Bind<IArmyProvider>().To<ArmyProviderBridge>();
    container.Bind<IGreatHallProvider>().To<GreatHallProviderBridge>();
    container.Bind<ITutorialInfoService>().To<TutorialInfoServiceBridge>();
    container.Bind<ISkinProvider>().To<SkinProviderBridge>();
    container.Bind<IEagleTempleService>().To<EagleTempleServiceBridge>();
    container.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
    container.Bind<IPlayerBaseInfoProvider>().To<PlayerBaseInfoProviderBridge>();
    container.Bind<ISpellService>().To<SpellServiceBridge>();
    container.Bind<IPlayableRadius, ITickable>().To<PlayableRadius>();
    container.Bind<ITradingService>().To<TradingServiceBridge>();
    container.Bind<ICraftingService>().To<CraftingServiceBridge>();
    container.Bind<ILabResearchService>().To<LabResearchServiceBridge>();
    container.Bind<IMoveBaseService>().To<MoveBaseServiceBridge>();
    container.Bind<IPetService>().To<PetServiceBridge>();
    container.BindSelf<PlayerStores>();
    container.Bind<IInitializable>().To<PlayerRetrieveBridge>();
    InstallShopStores(container);
    BindPlayerStandIns(container);
}

} // namespace Palvo

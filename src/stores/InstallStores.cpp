#include "stores/InstallStores.h"

#include "core/Container.h"
#include "stores/CommandNews.h"
#include "stores/ResponseHandler.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/BaseTurns.h"
#include "stores/base/EagleTempleServiceBridge.h"
#include "stores/base/GreatHallProviderBridge.h"
#include "stores/base/LabResearchServiceBridge.h"
#include "stores/base/MoveBaseServiceBridge.h"
#include "stores/base/PetServiceBridge.h"
#include "stores/base/PlayableRadius.h"
#include "stores/base/PlayerBaseInfoProviderBridge.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/base/RadiusBooster.h"
#include "stores/base/SetSkinPreviewSignal.h"
#include "stores/base/SkinProviderBridge.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/BattleStarShipmentProviderBridge.h"
#include "stores/empire/EmpireChatServiceBridge.h"
#include "stores/empire/EmpireEventBattleServiceBridge.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/ImperialBuildingServiceBridge.h"
#include "stores/empire/SummoningTreeServiceBridge.h"
#include "stores/events/AchievementsProviderBridge.h"
#include "stores/events/DailyRewardProviderBridge.h"
#include "stores/events/NewFeaturePopupProviderBridge.h"
#include "stores/events/QuestsProviderBridge.h"
#include "stores/events/SeasonalContestProviderBridge.h"
#include "stores/inbox/AlertIconService.h"
#include "stores/inbox/InboxProviderBridge.h"
#include "stores/inventory/CraftingServiceBridge.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/inventory/PlayerInventory.h"
#include "stores/inventory/TradingServiceBridge.h"
#include "stores/map/CardDealerProviderBridge.h"
#include "stores/map/MapSignals.h"
#include "stores/map/OutlawTradeServiceBridge.h"
#include "stores/map/OutpostServiceBridge.h"
#include "stores/map/VillageServiceBridge.h"
#include "stores/player/JwtProviderMain.h"
#include "stores/player/PlayerProfileBridge.h"
#include "stores/player/PlayerRetrieveBridge.h"
#include "stores/player/ProfilePicStandIn.h"
#include "stores/player/TutorialInfoServiceBridge.h"
#include "stores/shop/CollectBuilderHutSubscriptionSignal.h"
#include "stores/shop/InstallShopStores.h"
#include "stores/social/FriendsProvider.h"
#include "stores/social/IFriendRequestAcceptedNotificationHandler.h"
#include "stores/social/LeaderboardProviders.h"
#include "stores/social/LeaderboardTabSignal.h"
#include "stores/social/SharingStandIn.h"

namespace Palvo {
namespace {

void InstallEmpireStores(Container& container) {
    container.Bind<IEmpireService>().To<EmpireServiceBridge>();
    container.Bind<IEmpireChatService>().To<EmpireChatServiceBridge>();
    container.Bind<IEmpireEventBattleService>().To<EmpireEventBattleServiceBridge>();
    container.Bind<IImperialBuildingService>().To<ImperialBuildingServiceBridge>();
    container.Bind<ISummoningTreeService>().To<SummoningTreeServiceBridge>();
    container.Bind<IBattleStarShipmentProvider>().To<BattleStarShipmentProviderBridge>();
}

void InstallEventStores(Container& container) {
    container.Bind<IAchievementsProvider>().To<AchievementsProviderBridge>();
    container.Bind<IQuestsProvider>().To<QuestsProviderBridge>();
    container.Bind<IDailyRewardProvider>().To<DailyRewardProviderBridge>();
    container.Bind<ISeasonalContestProvider>().To<SeasonalContestProviderBridge>();
    container.Bind<INewFeaturePopupProvider>().To<NewFeaturePopupProviderBridge>();
}

void InstallSocialStores(Container& container) {
    container.Bind<IFriendsProvider>().To<FriendsProvider>();
    container.Bind<ILeaderboardProvider<LeaderboardEntry>>().To<PlayerLeaderboardProviderBridge>();
    container.Bind<ILeaderboardProvider<EmpireLeaderboardEntry>>().To<EmpireLeaderboardProviderBridge>();
    container.Bind<ILeaderboardProvider<SeasonalLeaderboardEntry, std::string>>()
        .To<SeasonalLeaderboardProviderBridge>();
    container.Bind<ILeaderboardProvider<TerritoryWarsLeaderboardEntry>>()
        .To<TerritoryWarsLeaderboardProviderBridge>();
    container.BindSelf<IFriendRequestAcceptedNotificationHandler>().StandIn();
    container.Bind<ISharingService>().To<SharingStandIn>().StandIn();
}

void InstallMapStores(Container& container) {
    container.Bind<ICardDealerProvider>().To<CardDealerProviderBridge>();
    container.Bind<IOutpostService>().To<OutpostServiceBridge>();
    container.Bind<IOutlawTradeService>().To<OutlawTradeServiceBridge>();
    container.Bind<IVillageService>().To<VillageServiceBridge>();
}

} // namespace

void InstallStores(Container& container) {
    container.BindSelf<CommandNews>().Eager();
    container.BindEach<BaseInfoSignal, RetaliationSignal, ParcelBuildingUpdateSignal,
                       RefreshBaseBuildingSignal, RefreshCardDealerDataSignal, ResourcesCollectedSignal,
                       OnLocalResourcesCollectedSignal, UpdatedActiveBoostsSignal, ResearchCompletedSignal,
                       PetStatusUpdatedSignal, SetSkinPreviewSignal, VisitBaseSetupSignal>();
    container.BindEach<GoldValueSignal, StoneValueSignal, WoodValueSignal, RuneValueSignal,
                       UpdatePlayerInventoryETagSignal>();
    container.BindEach<OnLoadingNewTileSignal, RefreshCurrentTileSignal, UpdateOutpostCommandSignal,
                       UpdateNextAvailableInteractionDateSignal, DrawCardSignal>();
    container.BindEach<CollectBuilderHutSubscriptionSignal, LeaderboardTabSignal>();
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
    container.BindEach<RadiusBooster, BaseTurns>();
    container.Bind<ITradingService>().To<TradingServiceBridge>();
    container.Bind<ICraftingService>().To<CraftingServiceBridge>();
    container.Bind<ILabResearchService>().To<LabResearchServiceBridge>();
    container.Bind<IMoveBaseService>().To<MoveBaseServiceBridge>();
    container.Bind<IPetService>().To<PetServiceBridge>();
    container.Bind<IAlertIconService, ITickable>().To<AlertIconService>();
    container.Bind<IInboxProvider>().To<InboxProviderBridge>();
    InstallEmpireStores(container);
    InstallEventStores(container);
    InstallSocialStores(container);
    InstallMapStores(container);
    container.BindSelf<PlayerStores>();
    container.Bind<IInitializable>().To<PlayerRetrieveBridge>();
    InstallShopStores(container);
    container.Bind<IProfilePicSpriteProvider>().To<ProfilePicStandIn>().StandIn();
}

} // namespace Palvo

#include "stores/player/PlayerRetrieveBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "api/records/events/Achievements.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/ILabResearchService.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ISkinProvider.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IOutpostService.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/player/ITutorialInfoService.h"
#include "stores/shop/IAdProvider.h"
#include "stores/shop/IShopSetupService.h"
#include "stores/social/IFriendsProvider.h"

namespace Palvo {

PlayerRetrieveBridge::PlayerRetrieveBridge(PlayerStores& stores, IApiClientPlayer& api,
                                           IJwtProvider& jwtProvider,
                                           IInternetConnectivityService& internetConnectivityService,
                                           PromiseTimerRunner& timers, LoginSignal& loginSignal,
                                           BaseInfoSignal& baseInfoSignal,
                                           NoInternetConnectionSignal& noInternetConnectionSignal,
                                           ResetSignal& resetSignal)
    : _stores(stores), _api(api), _jwtProvider(jwtProvider),
      _internetConnectivityService(internetConnectivityService), _timers(timers), _loginSignal(loginSignal),
      _baseInfoSignal(baseInfoSignal), _noInternetConnectionSignal(noInternetConnectionSignal),
      _resetSignal(resetSignal) {}

void PlayerRetrieveBridge::Initialize() {
    _loginSignal.Subscribe(this, &PlayerRetrieveBridge::RetrievePlayer);
    RetrievePlayer();
}

void PlayerRetrieveBridge::RetrievePlayer() {
    if (_isRunning) return;
    _isRunning = true;
    _timers.Until(this, [this] { return _jwtProvider.HasJwt(); })
        .Then(this, [this] { return _api.Get(); })
        .Then(this,
              [this](const Ref<PlayerRetrieve>& player) {
                  UsePlayerRetrieve(*player);
                  return _api.Inventory.Get();
              })
        .Then(this,
              [this](const Ref<InventoryRetrieve>& inventory) {
                  UseInventoryRetrieve(*inventory);
                  _isRunning = false;
                  RetrieveTheRest();
              })
        .Catch(this, [this](const std::exception_ptr& error) { OnFailure(error); });
}

void PlayerRetrieveBridge::UsePlayerRetrieve(const PlayerRetrieve& player) {
    _stores.Profile.Setup(*player.PlayerInfo);
    _stores.GreatHall.Setup(*player.GreatHallInfo);
    _stores.TutorialInfo.Setup(*player.TutorialInfo);
    _stores.AlertIcons.Setup(player.AlertIcons);
    _stores.Friends.Setup(player.Friends);
    _stores.Skins.Setup(*player.PlayerSkins);
    _stores.NewFeature.Setup(player.LatestNewFeature);
    _stores.Ads.Setup(player.AdBonusStats);
    _stores.Production.Setup(*player.PlayerProduction);
    _stores.BaseInfo.Setup(player.PlayerBaseInfo);
    _stores.Empire.Setup(*player.PlayerEmpireInfo);
    _stores.EmpireChat.Setup(*player.PlayerEmpireInfo);
    _stores.Research.Setup(*player.PlayerResearchInfo);
    _stores.MoveBase.Setup(*player.MoveBaseData);

    const PlayerInfo& info = *player.PlayerInfo;
    _stores.Radius.SetBasePlayableRadius(info.PreviousPlayableRadius, info.CurrentPlayableRadius,
                                         info.RadiusAvailableAt);
    const Ref<ResourceBoostItem>* boost =
        FindBy(player.PlayerProduction->ActiveResourceBoosts, &ResourceBoostItem::SourceType,
               ItemTypeEnum::PlayerRadiusBooster);
    _stores.Radius.SetPlayableRadiusBoost(boost ? *boost : nullptr);

    _stores.Quests.Setup();
    RetrieveOutposts(player);
    if (player.PlayerBaseInfo) AnnounceBase();
}

void PlayerRetrieveBridge::RetrieveOutposts(const PlayerRetrieve& player) {
    _api.Outposts.Get()
        .Then(this,
              [this, known = player.PlayerOutposts](const Ref<PlayerOutpostsRetrieve>& answer) {
                  const auto outposts = std::make_shared<PlayerOutpostsRetrieve>(*known);
                  outposts->PlayerOutposts = answer->PlayerOutposts;
                  _stores.Outposts.Setup(outposts);
              })
        .Catch(this, [](const std::exception&) {
            Log::Exception("PlayerRetrieveBridge.UsePlayerRetrieve Get outposts failed!", "");
        });
}

void PlayerRetrieveBridge::AnnounceBase() {
    _stores.BaseInfo.GetBaseSummary().Then(this, [this](const Ref<MapEntitySummary>& summary) {
        _baseInfoSignal.Fire(BaseInfoOf(*summary, EntryIntentEnum::EnemyBaseView));
    });
}

void PlayerRetrieveBridge::UseInventoryRetrieve(const InventoryRetrieve& inventory) {
    _stores.Inventory.Setup(*inventory.Inventory);
    _stores.Army.Setup(inventory.Army);
    _stores.EagleTemple.Setup(*inventory.EagleTempleRetrieve);
}

void PlayerRetrieveBridge::RetrieveTheRest() {
    _stores.Shop.Setup().Catch(this, [](const std::exception_ptr& error) {
        Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() - IShopSetupService.Setup() Failed!");
    });
    _api.Rewards.Get()
        .Then(this,
              [this](const Ref<PlayerAchievements>& playerAchievements) {
                  _stores.Achievements.Setup(playerAchievements);
                  _stores.DailyRewards.Setup(playerAchievements);
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() - Player.Rewards.Get() Failed!");
        });
}

void PlayerRetrieveBridge::OnFailure(const std::exception_ptr& error) {
    _isRunning = false;
    bool isAddressMissing = false;
    try {
        std::rethrow_exception(error);
    } catch (const ClientRequiresUpdateException&) {
        return; // the player sees the update screen
    } catch (const HTTPErrorException& httpError) {
        if (httpError.StatusCode == 401) return; // the player is being signed out
    } catch (const InvalidBaseUrlException&) {
        isAddressMissing = true;
    } catch (...) {
    }
    Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() Failed!");
    _internetConnectivityService.CheckConnection().Then(this, [this, isAddressMissing](bool isConnected) {
        if (isConnected && !isAddressMissing)
            _resetSignal.Fire();
        else
            _noInternetConnectionSignal.Fire();
    });
}

} // namespace Palvo

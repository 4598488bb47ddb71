/*
 * Loads the player after start or login and hands the parts of the answer to the stores. The
 * player record comes first, then the inventory, and then the shop and rewards, whose failures are
 * handled apart from the main chain. Two fields steer this: _isRunning keeps a second retrieval
 * from starting, and _retrieval is the owner of the callbacks and is renewed at logout. A failure
 * in the main chain ends in a reset, a signal for a missing connection or, where the player is
 * dealt with elsewhere, nothing more.
 */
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

PlayerRetrieveBridge::PlayerRetrieveBridge(const Needs& needs) : _needs(needs) {}

void PlayerRetrieveBridge::Initialize() {
    _needs.LoginSignal.Subscribe(this, &PlayerRetrieveBridge::RetrievePlayer);
    // Clearing _isRunning is needed as well as renewing _retrieval: the chain would otherwise
    // leave it set and the next login would start nothing.
    _needs.LogoutSignal.Subscribe(this, [this] {
        _retrieval.Renew();
        _firstHall.Stop();
        _isRunning = false;
    });
    _needs.Stores.BaseInfo.OnBaseCreated.Subscribe(this, [this] {
        // Tries once at once and hands over to _firstHall only if that fails; logout stops those
        // further attempts.
        RetrieveFirstHall().Catch(&_retrieval, [this](const std::exception&) {
            _firstHall.Begin([this] { return RetrieveFirstHall(); });
        });
    });
    _needs.Stores.Inventory.OnRetrieved.Subscribe(this, &PlayerRetrieveBridge::UseArmyAndTemple);
    // Covers a player who already has a token at start, for whom no login signal need come.
    RetrievePlayer();
}

void PlayerRetrieveBridge::RetrievePlayer() {
    // The flag stays set while waiting for a token, so a login signal in that time does not start
    // a second chain.
    if (_isRunning) return;
    _isRunning = true;
    _needs.Timers.Until(&_retrieval, [this] { return _needs.JwtProvider.HasJwt(); })
        .Then(&_retrieval, [this] { return _needs.Api.Get(); })
        .Then(&_retrieval,
              [this](const Ref<PlayerRetrieve>& player) {
                  // The stores are filled from the player record before the inventory is
                  // requested. An exception in here skips the later steps and ends in OnFailure.
                  UsePlayerRetrieve(*player);
                  return _needs.Api.Inventory.Get();
              })
        .Then(&_retrieval,
              [this](const Ref<InventoryRetrieve>& inventory) {
                  UseInventoryRetrieve(*inventory);
                  // Cleared before the rest is loaded, so a slow shop or rewards request does not
                  // hold up a new retrieval.
                  _isRunning = false;
                  RetrieveTheRest();
              })
        .Catch(&_retrieval, [this](const std::exception_ptr& error) { OnFailure(error); });
}

// Parts that are dereferenced here must be present, or the behaviour is undefined. The base may be
// missing, as its reference is passed on as it is and tested before the announcement.
void PlayerRetrieveBridge::UsePlayerRetrieve(const PlayerRetrieve& player) {
    _needs.Stores.Profile.Setup(*player.PlayerInfo);
    _needs.Stores.GreatHall.Setup(*player.GreatHallInfo);
    _needs.Stores.TutorialInfo.Setup(*player.TutorialInfo);
    _needs.Stores.AlertIcons.Setup(player.AlertIcons);
    _needs.Stores.Friends.Setup(player.Friends);
    _needs.Stores.Skins.Setup(*player.PlayerSkins);
    _needs.Stores.NewFeature.Setup(player.LatestNewFeature);
    _needs.Stores.Ads.Setup(player.AdBonusStats);
    _needs.Stores.Production.Setup(*player.PlayerProduction);
    _needs.Stores.BaseInfo.Setup(player.PlayerBaseInfo);
    _needs.Stores.Empire.Setup(*player.PlayerEmpireInfo);
    _needs.Stores.EmpireChat.Setup(*player.PlayerEmpireInfo);
    _needs.Stores.Research.Setup(*player.PlayerResearchInfo);
    _needs.Stores.MoveBase.Setup(*player.MoveBaseData);

    SetReach(*player.PlayerInfo);
    const Ref<ResourceBoostItem>* boost =
        FindBy(player.PlayerProduction->ActiveResourceBoosts, &ResourceBoostItem::SourceType,
               ItemTypeEnum::PlayerRadiusBooster);
    // Passing null when no radius booster is active clears a boost left from an earlier retrieval.
    _needs.Stores.Radius.SetPlayableRadiusBoost(boost ? *boost : nullptr);

    _needs.Stores.Quests.Setup();
    RetrieveOutposts(player);
    // Must follow the setup of BaseInfo, because AnnounceBase asks that store for the summary.
    if (player.PlayerBaseInfo) AnnounceBase();
}

void PlayerRetrieveBridge::SetReach(const PlayerInfo& info) {
    _needs.Stores.Radius.SetBasePlayableRadius(info.PreviousPlayableRadius, info.CurrentPlayableRadius,
                                               info.RadiusAvailableAt);
}

// With the first base come its great hall and the player's reach.
Promise<> PlayerRetrieveBridge::RetrieveFirstHall() {
    return _needs.Api.Get().Then(&_retrieval, [this](const Ref<PlayerRetrieve>& player) {
        _needs.Stores.GreatHall.Setup(*player->GreatHallInfo);
        SetReach(*player->PlayerInfo);
    });
}

void PlayerRetrieveBridge::RetrieveOutposts(const PlayerRetrieve& player) {
    _needs.Api.Outposts.Get()
        .Then(&_retrieval,
              [this, known = player.PlayerOutposts](const Ref<PlayerOutpostsRetrieve>& answer) {
                  // Joins two sources: the map of outposts comes from the separate request, the
                  // other fields from the player record. Working on a copy leaves the player
                  // record unchanged.
                  const auto outposts = std::make_shared<PlayerOutpostsRetrieve>(*known);
                  outposts->PlayerOutposts = answer->PlayerOutposts;
                  _needs.Stores.Outposts.Setup(outposts);
              })
        .Catch(&_retrieval, [this](const std::exception&) {
            Log::Exception("PlayerRetrieveBridge.UsePlayerRetrieve Get outposts failed!", "");
            _needs.Stores.Outposts.Setup(); // which goes on trying
        });
}

void PlayerRetrieveBridge::AnnounceBase() {
    // The signal waits for the store's summary, so it can fire after UsePlayerRetrieve has
    // returned.
    _needs.Stores.BaseInfo.GetBaseSummary().Then(&_retrieval, [this](const Ref<MapEntitySummary>& summary) {
        _needs.BaseInfoSignal.Fire(BaseInfoOf(*summary, EntryIntentEnum::EnemyBaseView));
    });
}

void PlayerRetrieveBridge::UseInventoryRetrieve(const InventoryRetrieve& inventory) {
    _needs.Stores.Inventory.Setup(*inventory.Inventory);
    UseArmyAndTemple(inventory);
}

// Also called straight from the inventory store's OnRetrieved event. That store already has its
// data then, so only the army and the temple are set up here.
void PlayerRetrieveBridge::UseArmyAndTemple(const InventoryRetrieve& inventory) {
    _needs.Stores.Army.Setup(inventory.Army);
    _needs.Stores.EagleTemple.Setup(*inventory.EagleTempleRetrieve);
}

// These requests are not returned to the main chain, so their rejections are caught here and cause
// neither a reset nor a connection signal.
void PlayerRetrieveBridge::RetrieveTheRest() {
    _needs.Stores.Shop.Setup().Catch(&_retrieval, [](const std::exception_ptr& error) {
        Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() - IShopSetupService.Setup() Failed!");
    });
    _needs.Api.Rewards.Get()
        .Then(&_retrieval,
              [this](const Ref<PlayerAchievements>& playerAchievements) {
                  // Both stores are fed from the same rewards answer, which saves a second
                  // request.
                  _needs.Stores.Achievements.Setup(playerAchievements);
                  _needs.Stores.DailyRewards.Setup(playerAchievements);
              })
        .Catch(&_retrieval, [this](const std::exception_ptr& error) {
            Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() - Player.Rewards.Get() Failed!");
            _needs.Stores.Achievements.Setup(); // which go on trying
            _needs.Stores.DailyRewards.Setup();
        });
}

void PlayerRetrieveBridge::OnFailure(const std::exception_ptr& error) {
    // Cleared before the early returns, so that a later login can start a retrieval whatever the
    // error was.
    _isRunning = false;
    bool isAddressMissing = false;
    try {
        // Rethrowing is how the type behind an exception_ptr can be told apart.
        std::rethrow_exception(error);
    } catch (const ClientRequiresUpdateException&) {
        return; // the player sees the update screen
    } catch (const HTTPErrorException& httpError) {
        // Other status codes leave the handler and go on to the log and the connection check: a
        // 500 with a working connection ends in a reset.
        if (httpError.StatusCode == 401) return; // the player is being signed out
    } catch (const InvalidBaseUrlException&) {
        // Without a valid address a reset would not help, so this goes to the connection signal
        // even if the device is online.
        isAddressMissing = true;
    } catch (...) {
    }
    Log::Exception(error, "PlayerRetrieveBridge.RetrievePlayer() Failed!");
    // The owner here is this object and not _retrieval, so the check is not bound to the retrieval
    // that failed.
    _needs.InternetConnectivityService.CheckConnection().Then(
        this, [this, isAddressMissing](bool isConnected) {
            if (isConnected && !isAddressMissing)
                _needs.ResetSignal.Fire();
            else
                _needs.NoInternetConnectionSignal.Fire();
        });
}

} // namespace Palvo

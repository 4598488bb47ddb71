#pragma once

#include "core/LaterTries.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"

#include <exception>
#include <functional>

namespace Palvo::inline Api::inline Poco {
struct InventoryRetrieve;
struct PlayerInfo;
struct PlayerRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IAchievementsProvider;
class IAdProvider;
class IAlertIconService;
class IArmyProvider;
class IDailyRewardProvider;
class IEagleTempleService;
class IEmpireChatService;
class IEmpireService;
class IFriendsProvider;
class IGreatHallProvider;
class IInternetConnectivityService;
class IJwtProvider;
class ILabResearchService;
class IMoveBaseService;
class INewFeaturePopupProvider;
class IOutpostService;
class IPlayableRadius;
class IPlayerBaseInfoProvider;
class IPlayerInventory;
class IPlayerProduction;
class IPlayerProfile;
class IQuestsProvider;
class IShopSetupService;
class ISkinProvider;
class ITutorialInfoService;
class PromiseTimerRunner;
struct BaseInfoSignal;
struct IApiClientPlayer;
struct LoginSignal;
struct LogoutSignal;
struct NoInternetConnectionSignal;
struct ResetSignal;

// Everything that knows a part of the player's state.
struct PlayerStores {
    IPlayerProfile& Profile;
    IGreatHallProvider& GreatHall;
    ITutorialInfoService& TutorialInfo;
    IAlertIconService& AlertIcons;
    IFriendsProvider& Friends;
    ISkinProvider& Skins;
    INewFeaturePopupProvider& NewFeature;
    IAdProvider& Ads;
    IPlayerProduction& Production;
    IPlayerBaseInfoProvider& BaseInfo;
    IEmpireService& Empire;
    IEmpireChatService& EmpireChat;
    ILabResearchService& Research;
    IMoveBaseService& MoveBase;
    IPlayableRadius& Radius;
    IQuestsProvider& Quests;
    IOutpostService& Outposts;
    IPlayerInventory& Inventory;
    IArmyProvider& Army;
    IEagleTempleService& EagleTemple;
    IShopSetupService& Shop;
    IAchievementsProvider& Achievements;
    IDailyRewardProvider& DailyRewards;
};

// Fetches the player as soon as somebody is signed in, and again after each sign-in, and fills all stores.
class PlayerRetrieveBridge final : public IInitializable, private Owner {
public:
    struct Needs {
        PlayerStores& Stores;
        IApiClientPlayer& Api;
        IJwtProvider& JwtProvider;
        IInternetConnectivityService& InternetConnectivityService;
        PromiseTimerRunner& Timers;
        Palvo::LoginSignal& LoginSignal;
        Palvo::LogoutSignal& LogoutSignal;
        Palvo::BaseInfoSignal& BaseInfoSignal;
        Palvo::NoInternetConnectionSignal& NoInternetConnectionSignal;
        Palvo::ResetSignal& ResetSignal;
    };
    explicit PlayerRetrieveBridge(const Needs& needs);

    void Initialize() override;

private:
    void RetrievePlayer();
    void UsePlayerRetrieve(const PlayerRetrieve& player);
    void SetReach(const PlayerInfo& info);
    Promise<> RetrieveFirstHall();
    void RetrieveOutposts(const PlayerRetrieve& player);
    void AnnounceBase();
    void UseInventoryRetrieve(const InventoryRetrieve& inventory);
    void UseArmyAndTemple(const InventoryRetrieve& inventory);
    void RetrieveTheRest();
    void OnFailure(const std::exception_ptr& error);

    Needs _needs;
    Scope _retrieval; // of the player who is signed in
    LaterTries _firstHall;
    bool _isRunning = false;
};

} // namespace Palvo

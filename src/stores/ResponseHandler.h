#pragma once

#include "api/contracts/IResponseHandler.h"
#include "core/Container.h"
#include "core/Owner.h"

#include <functional>

namespace Palvo {

class IAchievementsProvider;
class IAlertIconService;
class IBannerService;
class IDailyRewardProvider;
class IDialogService;
class INotificationService;
class IPlayableRadius;
class IPlayerInventory;
class IPlayerProduction;
class IQuestsProvider;
class ISubscriptionProvider;
struct RefreshCurrentTileSignal;
struct UpdatePlayerInventoryETagSignal;

// Hands the news of each answer to the stores, in a fixed order. The stores send requests themselves, so each
// is made when it is first needed. A store that fails is logged: the server has carried the command out.
class ResponseHandler final : public IResponseHandler, private Owner {
public:
    ResponseHandler(Lazy<IPlayerInventory> playerInventory, Lazy<IAchievementsProvider> achievementsProvider,
                    Lazy<IAlertIconService> alertIconService, Lazy<INotificationService> notificationService,
                    Lazy<IQuestsProvider> questsProvider, Lazy<IDialogService> dialogService,
                    Lazy<IBannerService> bannerService, Lazy<IPlayerProduction> playerProduction,
                    Lazy<ISubscriptionProvider> subscriptionProvider,
                    Lazy<IDailyRewardProvider> dailyRewardProvider, Lazy<IPlayableRadius> playableRadius,
                    RefreshCurrentTileSignal& refreshCurrentTileSignal,
                    UpdatePlayerInventoryETagSignal& updatePlayerInventoryETagSignal);

    void Use(const ResponseUpdates& updates) override;
    void HandleMessage(const std::string& title, const std::string& message) override;

private:
    void UseResources(const ResponseUpdates& updates);
    void UseAchievements(const std::vector<UpdatedAchievementProto>& achievements);
    void UseActiveBoosts(const std::vector<ResourceBoostItemProto>& boosts);
    void UseQuests(const std::vector<QuestItemProto>& quests);

    Lazy<IPlayerInventory> _playerInventory;
    Lazy<IAchievementsProvider> _achievementsProvider;
    Lazy<IAlertIconService> _alertIconService;
    Lazy<INotificationService> _notificationService;
    Lazy<IQuestsProvider> _questsProvider;
    Lazy<IDialogService> _dialogService;
    Lazy<IBannerService> _bannerService;
    Lazy<IPlayerProduction> _playerProduction;
    Lazy<ISubscriptionProvider> _subscriptionProvider;
    Lazy<IDailyRewardProvider> _dailyRewardProvider;
    Lazy<IPlayableRadius> _playableRadius;
    RefreshCurrentTileSignal& _refreshCurrentTileSignal;
    UpdatePlayerInventoryETagSignal& _updatePlayerInventoryETagSignal;
};

} // namespace Palvo

#pragma once

#include "api/contracts/IResponseHandler.h"
#include "core/Container.h"
#include "core/Owner.h"
#include "stores/inventory/IPlayerInventory.h"

#include <functional>

namespace Palvo {

class IAchievementsProvider;
class IAlertIconService;
class IBannerService;
class IDailyRewardProvider;
class IDialogService;
class INotificationService;
class IPlayableRadius;
class IPlayerProduction;
class IQuestsProvider;
class ISubscriptionProvider;
struct RefreshCurrentTileSignal;
struct UpdatePlayerInventoryETagSignal;

// Hands the news of each answer to the stores, in a fixed order. The stores send requests themselves, so each
// is made when it is first needed. A store that fails is logged: the server has carried the command out.
class ResponseHandler final : public IResponseHandler, private Owner {
public:
    struct Needs {
        Lazy<IPlayerInventory> PlayerInventory;
        Lazy<IAchievementsProvider> AchievementsProvider;
        Lazy<IAlertIconService> AlertIconService;
        Lazy<INotificationService> NotificationService;
        Lazy<IQuestsProvider> QuestsProvider;
        Lazy<IDialogService> DialogService;
        Lazy<IBannerService> BannerService;
        Lazy<IPlayerProduction> PlayerProduction;
        Lazy<ISubscriptionProvider> SubscriptionProvider;
        Lazy<IDailyRewardProvider> DailyRewardProvider;
        Lazy<IPlayableRadius> PlayableRadius;
        Palvo::RefreshCurrentTileSignal& RefreshCurrentTileSignal;
        Palvo::UpdatePlayerInventoryETagSignal& UpdatePlayerInventoryETagSignal;
    };
    explicit ResponseHandler(const Needs& needs);

    void Use(const ResponseUpdates& updates) override;
    void HandleLostAnswer() override;
    void HandleMessage(const std::string& title, const std::string& message) override;

private:
    void UseResources(const ResponseUpdates& updates);
    void UseAchievements(const std::vector<UpdatedAchievementProto>& achievements);
    void UseActiveBoosts(const std::vector<ResourceBoostItemProto>& boosts);
    void UseQuests(const std::vector<QuestItemProto>& quests);

    Needs _needs;
};

} // namespace Palvo

#include "stores/ResponseHandler.h"

#include "api/records/Conversions.h"
#include "api/records/events/Achievements.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/shop/Shop.h"
#include "core/Log.h"
#include "foundation/contracts/IBannerService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/INotificationService.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/map/MapSignals.h"
#include "stores/shop/ISubscriptionProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

template <class F> void Guarded(const char* step, F use) {
    try {
        use();
    } catch (const std::exception& error) {
        Log::Exception(error, std::string("ResponseHandler.") + step + " failed");
    }
}

template <class T> bool HasAny(const std::vector<T>* list) { return list && !list->empty(); }

} // namespace

ResponseHandler::ResponseHandler(const Needs& needs) : _needs(needs) {}

void ResponseHandler::Use(const ResponseUpdates& updates) {
    if (updates.InventoryQueue) Guarded("UseResourceResponse", [&] { UseResources(updates); });
    if (HasAny(updates.UpdatedInventoryItems))
        Guarded("UseUpdateInventoryResponse", [&] {
            _needs.PlayerInventory->UpdateInventory(
                To<std::vector<InventoryItem>>(*updates.UpdatedInventoryItems));
        });
    if (updates.UpdatedAchievements)
        Guarded("UseAchievementResponse", [&] { UseAchievements(*updates.UpdatedAchievements); });
    if (HasAny(updates.AlertIcons))
        Guarded("UseAlertIconResponse", [&] {
            _needs.AlertIconService->UpdateAlertIcons(To<std::vector<Ref<AlertIcon>>>(*updates.AlertIcons));
        });
    if (HasAny(updates.Banners))
        Guarded("UseBannerResponse", [&] {
            _needs.BannerService->UseBanners(To<std::vector<Ref<BannerItem>>>(*updates.Banners));
        });
    if (updates.PendingPushNotifications)
        Guarded("UseDefaultResponse", [&] { _needs.NotificationService->UpdateNotifcations(); });
    if (updates.UpdatedActiveBoosts)
        Guarded("UseActiveBoostsUpdateResponse", [&] { UseActiveBoosts(*updates.UpdatedActiveBoosts); });
    if (updates.Subscriptions)
        Guarded("UseSpecialOffersResponse", [&] {
            _needs.SubscriptionProvider->UpdateSubscriptions(
                To<std::vector<Ref<SubscriptionItem>>>(*updates.Subscriptions));
        });
    if (updates.UpdatedDailyRewards)
        Guarded("UseDailyRewardsResponse", [&] {
            auto rewards = To<std::vector<Ref<DailyRewardData>>>(*updates.UpdatedDailyRewards);
            std::erase(rewards, nullptr);
            _needs.DailyRewardProvider->UpdateDailyRewards(rewards);
        });
    if (updates.IsTileRefreshed)
        Guarded("UseTileRefreshResponse", [&] { _needs.RefreshCurrentTileSignal.Fire(); });
    if (HasAny(updates.UpdatedEvents))
        Guarded("UseUpdateEventsResponse", [&] {
            OnUpdateEventsResponseReceived.Raise(To<std::vector<Ref<EventItem>>>(*updates.UpdatedEvents));
        });
    if (updates.UpdatedQuests) Guarded("UseUpdateQuestsResponse", [&] { UseQuests(*updates.UpdatedQuests); });
}

// Whatever it did, these would have heard of it.
void ResponseHandler::HandleLostAnswer() {
    _needs.PlayerInventory->Setup();
    _needs.AchievementsProvider->Setup();
    _needs.QuestsProvider->Setup();
    _needs.DailyRewardProvider->Setup();
    _needs.AlertIconService->Setup();
    _needs.PlayerProduction->Setup();
}

void ResponseHandler::UseResources(const ResponseUpdates& updates) {
    // An answer without a queue empties the one that is known.
    _needs.PlayerInventory->SetInvetoryQueue(To<std::vector<ResourceTransaction>>(*updates.InventoryQueue));
    if (!HasAny(updates.UpdatedPlayerInventory)) return;
    const std::string etag = updates.InventoryEtag->value_or("");
    if (!etag.empty()) _needs.UpdatePlayerInventoryETagSignal.Fire(etag);
    _needs.PlayerInventory->UpdateResources(To<std::vector<Resource>>(*updates.UpdatedPlayerInventory));
}

// The stores take only what they hold already, and only once they are set up: asking for the old entry first
// sees to both. The same goes for quests.
void ResponseHandler::UseAchievements(const std::vector<UpdatedAchievementProto>& achievements) {
    for (const UpdatedAchievementProto& message : achievements) {
        const auto type = AchievementTypeEnum(message.AchievementType);
        _needs.AchievementsProvider->GetAchievement(type).Then(
            this,
            [this, type, updated = To<Ref<Achievement>>(message)] {
                _needs.AchievementsProvider->UpdateAchievement(type, updated);
            },
            [](const std::exception&) {}); // it is none of today's
    }
}

void ResponseHandler::UseQuests(const std::vector<QuestItemProto>& quests) {
    for (const QuestItemProto& message : quests) {
        const auto type = QuestTypeEnum(message.QuestType);
        _needs.QuestsProvider->GetQuest(type).Then(
            this,
            [this, type, updated = To<Ref<QuestItem>>(message)] {
                _needs.QuestsProvider->UpdateQuest(type, updated);
            },
            [](const std::exception&) {});
    }
}

void ResponseHandler::UseActiveBoosts(const std::vector<ResourceBoostItemProto>& messages) {
    const auto boosts = To<std::vector<Ref<ResourceBoostItem>>>(messages);
    _needs.PlayerProduction->UpdateActiveBoosts(boosts);
    if (boosts.empty()) return;
    const auto radius = std::find_if(boosts.begin(), boosts.end(), [](const Ref<ResourceBoostItem>& boost) {
        return boost->SourceType == ItemTypeEnum::PlayerRadiusBooster;
    });
    _needs.PlayableRadius->SetPlayableRadiusBoost(radius == boosts.end() ? nullptr : *radius);
}

void ResponseHandler::HandleMessage(const std::string& title, const std::string& message) {
    _needs.DialogService->DisplayAlert(title, message, false, false);
}

} // namespace Palvo

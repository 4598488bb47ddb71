#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

#include <optional>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
struct AlertIconProto;
struct BannerItemProto;
struct EventItemProto;
struct InventoryItemProto;
struct QuestItemProto;
struct ResourceBoostItemProto;
struct ResourceProto;
struct RewardItemProto;
struct SubscriptionItemProto;
struct TransactionProto;
struct UpdatedAchievementProto;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

// The news about the player that an answer brings besides its own result. What this kind of answer never
// carries is null.
struct ResponseUpdates {
    const std::vector<ResourceProto>* UpdatedPlayerInventory = nullptr;
    const std::vector<TransactionProto>* InventoryQueue = nullptr;
    const std::optional<std::string>* InventoryEtag = nullptr;
    const std::vector<InventoryItemProto>* UpdatedInventoryItems = nullptr;
    const std::vector<UpdatedAchievementProto>* UpdatedAchievements = nullptr;
    const std::vector<AlertIconProto>* AlertIcons = nullptr;
    const std::vector<BannerItemProto>* Banners = nullptr;
    const std::vector<ResourceBoostItemProto>* UpdatedActiveBoosts = nullptr;
    const std::vector<SubscriptionItemProto>* Subscriptions = nullptr;
    const std::vector<RewardItemProto>* UpdatedDailyRewards = nullptr;
    const std::vector<EventItemProto>* UpdatedEvents = nullptr;
    const std::vector<QuestItemProto>* UpdatedQuests = nullptr;
    bool PendingPushNotifications = false;
    bool IsTileRefreshed = false;
};

// Brings the stores up to date with each answer, before the caller hears of it.
class IResponseHandler {
public:
    virtual ~IResponseHandler() = default;
    Event<const std::vector<Ref<EventItem>>&> OnUpdateEventsResponseReceived;

    virtual void Use(const ResponseUpdates& updates) = 0;
    // Of something that the player pays for or gets once: nobody knows whether it was carried out.
    virtual void HandleLostAnswer() = 0;
    virtual void HandleMessage(const std::string& title, const std::string& message) = 0;
};

} // namespace Palvo

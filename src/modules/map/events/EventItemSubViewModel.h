#pragma once

#include "core/DateTime.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

class ITextProvider;

// An event as its card and its popup show it. What happens to the event later reaches it only through them.
class EventItemSubViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(QString, Description)
    PROPERTY(int, EventType)         // EventTypeEnum
    PROPERTY(QString, EventCategory) // an EventCategoryTypeEnum
    PROPERTY(int, RewardType)        // ItemTypeEnum
    PROPERTY(int, RewardCount)
    QUIET_PROPERTY(QString, RewardCountText)
    PROPERTY(QString, MerchantName)
    PROPERTY(QString, Address)
    PROPERTY(double, MinPurchase)
    OWN_PROPERTY(double, DistanceInMeters, 0)
    QUIET_PROPERTY(QString, DistanceText)
    PROPERTY(QString, MerchantLogoUrl)
    PROPERTY(QString, MerchantThumbnailUrl)
    PROPERTY(QString, MerchantBackgroundImageUrl)
    PROPERTY(bool, IsUpcoming, false)
    PROPERTY(bool, IsAvailable, false)        // not over
    PROPERTY(bool, IsTimeLimitedEvent, false) // it will be
    PROPERTY(bool, IsActivated, false)        // the player takes part
    PROPERTY(bool, IsClaimable, false)        // ... and can still earn the reward
    PROPERTY(Palvo::DateTime, StartAt)
    PROPERTY(Palvo::DateTime, EndAt)
    PROPERTY(Palvo::DateTime, ActivationExpiresAt)
    COMPUTED(bool, IsTimerVisible)
    COMPUTED(double, SecondsLeft) // until it begins, to earn the reward, or to take part; 0 if nobody knows
public:
    EventItemSubViewModel(const EventItem& event, ITextProvider& texts);

    // Shows that the player takes part before the server has agreed.
    void OptimisticallyActivate();

private:
    ITextProvider& _texts;
};

} // namespace Palvo

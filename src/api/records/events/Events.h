#pragma once

#include "api/records/inventory/LootCrates.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// The prizes of an event: by tier, then by the identifier that claims one.
using EventPrizeTable = OrderedMap<uint32_t, OrderedMap<uint32_t, PrizeCrateItem>>;

// An event on the map or for the player's empire.
struct EventItem {
    EventTypeEnum EventType{};
    std::optional<DateTime> ActivatedAt; // by the player
    std::optional<DateTime> ActivationExpiresAt;
    std::optional<DateTime> EndAt; // absent for an event without an end
    ItemTypeEnum RewardType{};
    int32_t RewardCount = 0;
    EventCategoryTypeEnum EventCategory{};

    // Of empire wars.
    std::string EmpireName;
    uint32_t EmpireFlagId = 0;
    std::string OpponentEmpireId;
    std::string OpponentEmpireName;
    uint32_t OpponentEmpireFlagId = 0;

    std::string EventId;
    bool IsStackable = false;
    double MinPurchase = 0; // of merchants
    int32_t Order = 0;
    Vector2 TileLocation;
    uint32_t ParcelId = 0;
    std::string Title;
    std::string Description;

    // Of merchants.
    std::string Address;
    Vector2 MerchantLocation; // latitude and longitude
    std::string MerchantId;
    std::string MerchantName;
    std::string MerchantStoreId;
    std::string MerchantLogoUrl;
    std::string MerchantBackgroundImageUrl;
    std::string MerchantThumbnailImageUrl;
    double Distance = 0; // metres from the player, filled by the events provider

    DateTime StartAt;

    // Of seasonal contests.
    std::string DisclaimerText;
    std::vector<ContestPrizeItem> ContestPrizes;

    // Of donation events.
    ItemTypeEnum ContributionItemTypeRequired{};
    OrderedMap<uint32_t, int32_t> DonationChestTiers; // the contribution that reaches each tier
    std::optional<int32_t> PlayerMaxContribution;     // absent without a limit
    int32_t PlayerContributionAmount = 0;
    EventPrizeTable EventPrizes;

    bool IsActivated() const;
    bool IsClaimable() const;
    bool IsAvailable() const; // by the device's own clock
    bool IsUpcoming() const;
    bool IsHappeningNow() const;
    bool IsEventOver() const;
    bool IsPrizeClaimable() const;
    // The highest tier that the player's contribution has reached, or -1.
    int32_t EventPrizeTier() const;
};

struct EventsRetrieve {
    std::vector<Ref<EventItem>> Events;
    bool IsPlayerCreditCardConnected = false;
};

} // namespace Palvo::inline Api::inline Poco

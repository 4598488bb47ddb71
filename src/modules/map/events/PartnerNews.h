#pragma once

#include "api/records/events/Events.h"
#include "api/records/shop/Lumora.h"
#include "core/ITime.h"
#include "foundation/AttributionEvents.h"
#include "foundation/StringExtensions.h"
#include "stores/shop/ILumoraEventService.h"

namespace Palvo {

// Tells the card partner what the player does with a merchant's offer.
inline void TellPartner(ILumoraEventService& partner, ITime& time, const char* what, const EventItem& offer) {
    partner.Log({what, offer.MerchantId, offer.MerchantStoreId, time.NtpUtcTime()});
}

// Counts it at the attribution service, and once more for a merchant whom the operator's account knows.
inline void CountEvent(const std::string& milestone, const EventItem& event) {
    AttributionEvents::Log(milestone);
    if (!StringExtensions::IsBlank(event.MerchantId))
        AttributionEvents::Log(milestone + "." + event.MerchantId);
}

} // namespace Palvo

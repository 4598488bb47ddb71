#pragma once

#include "core/DateTime.h"
#include "protocol/enumerations/Items.h"

#include <string>
#include <vector>

// The player's payment cards at the card partner, and what the partner is told of the merchants' screens.
namespace Palvo::inline Api::inline Poco {

struct LumoraCard {
    std::string Id;
    std::string LastFourDigits;
    LumoraCardTypeEnum CardType{};
    DateTime CreatedAt;
};

struct LumoraDevice {
    std::string OSVersion;
    std::string AppVersion;
    std::string Model;
    std::string DeviceId;
    std::string IP; // always empty
};

struct LumoraEvent {
    std::string Type;
    std::string MerchantID;
    std::string StoreID;
    DateTime Timestamp;
};

// Written as JSON.
struct LumoraBatchEvents {
    std::string GamerID;   // the player's identifier at the partner
    std::string SessionID; // of this run of the client
    Poco::LumoraDevice LumoraDevice;
    std::vector<LumoraEvent> LumoraEvents;
};

} // namespace Palvo::inline Api::inline Poco

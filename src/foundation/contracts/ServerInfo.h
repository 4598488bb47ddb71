#pragma once

#include "core/DateTime.h"

#include <cstdint>
#include <string>
#include <vector>

// What the server tells of itself, read from JSON.
namespace Palvo::inline Api::inline Poco {

// What any JSON answer may carry beside its content. An empty answer is a success.
struct EmptyBody {
    bool Success = true;
    std::string ErrorDetails;
    uint32_t ErrorType = 0;
    double RequestUnitCharge = 0;
    std::string CorrelationId;
    bool PendingPushNotifications = false;
};

struct BackendHealth {
    std::string Version;
    std::string Environment;
    bool GameSettings = false;
};

// An announced maintenance.
struct ServerDowntimeInfo {
    DateTime StartTime;
    DateTime EndTime;
    std::string Message; // for the player
};

// One section of the credits.
struct Credit {
    std::string Header;
    std::vector<std::string> Names;
};

} // namespace Palvo::inline Api::inline Poco

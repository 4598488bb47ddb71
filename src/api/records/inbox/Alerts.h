#pragma once

#include "core/DateTime.h"
#include "protocol/enumerations/Notifications.h"

#include <cstdint>
#include <utility>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// An alert badge. It shows at once by a count, or from the earliest of some times on: never both.
struct AlertIcon {
    AlertIcon() = default;
    AlertIcon(AlertTypeEnum alertType, uint32_t alertCount) : AlertType(alertType), _alertCount(alertCount) {}

    AlertTypeEnum AlertType{};

    const std::vector<DateTime>& ActiveAt() const { return _activeAt; }
    void SetActiveAt(std::vector<DateTime> activeAt) {
        _activeAt = std::move(activeAt);
        if (!_activeAt.empty()) _alertCount = 0;
    }
    uint32_t AlertCount() const { return _alertCount; }
    void SetAlertCount(uint32_t alertCount) {
        _alertCount = alertCount;
        if (_alertCount) _activeAt.clear();
    }

    bool IsActive() const;

private:
    std::vector<DateTime> _activeAt;
    uint32_t _alertCount = 0;
};

// The announcement of a new feature.
struct NewFeaturePopup {
    NewFeatureTypeEnum FeatureType{};
    DateTime StartAt;
    DateTime EndAt;
};

} // namespace Palvo::inline Api::inline Poco

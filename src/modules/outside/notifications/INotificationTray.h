#pragma once

#include "core/DateTime.h"

#include <cstdint>
#include <string>

namespace Palvo {

// Where the device shows what apps want to tell. A notification replaces the one of the same number.
class INotificationTray {
public:
    virtual ~INotificationTray() = default;
    // The player may switch each channel off in the device's settings.
    virtual void CreateChannel(const std::string& id, const std::string& name,
                               const std::string& description) = 0;
    virtual void Schedule(int32_t number, TimeSpan delay, const std::string& title, const std::string& body,
                          const std::string& channel) = 0;
    virtual void Cancel(int32_t number) = 0;
};

} // namespace Palvo

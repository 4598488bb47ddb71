#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AlertIcon;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The badges that tell the player that something waits, by kind.
class IAlertIconService {
public:
    virtual ~IAlertIconService() = default;
    Event<AlertTypeEnum> OnAlertIconActivated;   // more badges of this kind are due than before
    Event<AlertTypeEnum> OnAlertIconDeactivated; // fewer are

    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const std::vector<Ref<AlertIcon>>& alertIcons) = 0;
    virtual void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>& alertIconsToUpdate) = 0;
    virtual Promise<> DismissAlertIcons(const std::vector<AlertTypeEnum>& alertTypesToDismiss) = 0;
    virtual Promise<int32_t> CheckActiveAlertIcons(const std::vector<AlertTypeEnum>& alertTypes) = 0;
    // Badges of these kinds are dismissed instead of shown when their time comes.
    virtual void AddToDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) = 0;
    virtual void RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) = 0;
};

} // namespace Palvo

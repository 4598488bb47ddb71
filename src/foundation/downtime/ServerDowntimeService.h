#pragma once

#include "core/Owner.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IServerDowntimeService.h"
#include "foundation/contracts/ServerInfo.h"

#include <optional>

namespace Palvo {

class ITextProvider;
struct PlannedResetSignal;
struct ServerDowntimeInfoSignal;

// Keeps the announced maintenance, and restarts the client when it begins and when it ends.
class ServerDowntimeService final : public IServerDowntimeService, private Owner {
public:
    ServerDowntimeService(ITextProvider& textProvider, ServerDowntimeInfoSignal& serverDowntimeInfoSignal,
                          PlannedResetSignal& resetSignal);

    Promise<std::string> GetMessage() override;
    Promise<DateTime> GetStartTime() override;
    Promise<DateTime> GetEndTime() override;

private:
    void OnAnnounced(const ServerDowntimeInfo& announced);
    void OnNothingAnnounced();
    void Store(const std::optional<ServerDowntimeInfo>& info, bool resets);

    // The restarts that it causes leave it as it is.
    static inline std::optional<ServerDowntimeInfo> _serverDowntimeInfo;

    ITextProvider& _textProvider;
    PlannedResetSignal& _resetSignal;
    bool _startTimeIsInFuture = false; // when the window was stored
};

namespace ServerDowntimeServiceExtentions {
Promise<bool> IsCurrentlyInDowntime(IServerDowntimeService& service, DateTime now = PalvoTime::UtcNow());
}

} // namespace Palvo

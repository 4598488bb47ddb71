#pragma once

#include "core/Owner.h"
#include "modules/outside/notifications/INotificationTray.h"

#include <map>

namespace Palvo {

class PromiseTimerRunner;

// Notifications of the desktop, by D-Bus. They come while the game runs; without a desktop that shows any,
// the log has them.
class DesktopNotificationTray final : public INotificationTray, private Owner {
public:
    explicit DesktopNotificationTray(PromiseTimerRunner& timers) : _timers(timers) {}

    void CreateChannel(const std::string&, const std::string&, const std::string&) override {}
    void Schedule(int32_t number, TimeSpan delay, const std::string& title, const std::string& body,
                  const std::string& channel) override;
    void Cancel(int32_t number) override { _scheduled.erase(number); }

private:
    void Show(const std::string& title, const std::string& body);

    PromiseTimerRunner& _timers;
    std::map<int32_t, Scope> _scheduled;
};

} // namespace Palvo

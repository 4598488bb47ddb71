#pragma once

#include "core/Owner.h"
#include "modules/outside/notifications/IPushKit.h"

namespace Palvo {

class IRealtime;
class IPreferences;

// For devices without a push service: notifications come as signals, on a channel that only this device and
// the server know.
class SignalledPushKit final : public IPushKit, private Owner {
public:
    SignalledPushKit(IRealtime& realtime, IPreferences& preferences);

    std::string PushId() override { return _pushId; }
    void SetPlayer(const std::string&) override {} // the server knows whose device it is

private:
    void Receive(const std::string& payload);

    const std::string _pushId;
};

} // namespace Palvo

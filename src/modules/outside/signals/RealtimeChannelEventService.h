#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IChannelEventService.h"

namespace Palvo {

class INotificationService;
class IRealtime;

class RealtimeChannelEventService final : public IChannelEventService, private Owner {
public:
    RealtimeChannelEventService(IRealtime& realtime, INotificationService& notifications);

    void SubscribeTileChannel(const std::string& channelName) override { Change(_tileChannel, channelName); }
    void StopTileChannel() override { Change(_tileChannel, ""); }
    void SubscribeOutpostChannel(const std::string& channelName) override {
        Change(_outpostChannel, channelName);
    }
    void StopOutpostChannel() override { Change(_outpostChannel, ""); }
    void SubscribeEmpireChannel(const std::string& channelName) override {
        Change(_empireChannel, channelName);
    }
    void StopEmpireChannel() override { Change(_empireChannel, ""); }
    void SubscribeEmpireChatChannel(const std::string& channelName) override {
        Change(_empireChatChannel, channelName);
    }
    void StopEmpireChatChannel() override { Change(_empireChatChannel, ""); }

private:
    void Change(std::string& held, const std::string& channelName);
    void OnSignal(const std::string& channel, const std::string& payload);
    void MakeUpForTheMissed();

    IRealtime& _realtime;
    INotificationService& _notifications;
    std::string _tileChannel, _outpostChannel, _empireChannel, _empireChatChannel; // empty without one
};

} // namespace Palvo

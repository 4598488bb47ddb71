#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class ImperialBuildingTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// The server tells that something has changed which the player looks at: a tile of the map, an outpost, an
// empire, or the chat of their own empire. One of each kind at a time.
class IChannelEventService {
public:
    virtual ~IChannelEventService() = default;
    Event<int32_t, int32_t> OnTileRefreshCommand; // column and row
    Event<const std::string&> OnOutpostRefreshCommand;
    Event<const std::string&> OnEmpireRefreshCommand;
    Event<int32_t> OnEmpireChatUpdatedCommand; // the latest message
    Event<> OnEmpireChatRefreshCommand;
    Event<ImperialBuildingTypeEnum> OnImperialBuildingDonationRefreshCommand;
    Event<> OnEmpireStarShipmentUpdateCommand;
    Event<int32_t> OnEmpireChatScoutUpdatedCommand; // the latest message

    // Signals may have been missed. What can be told by the commands above has been: whoever needs more asks.
    Event<> OnReturned;

    virtual void SubscribeTileChannel(const std::string& channelName) = 0;
    virtual void StopTileChannel() = 0;
    virtual void SubscribeOutpostChannel(const std::string& channelName) = 0; // the outpost's id
    virtual void StopOutpostChannel() = 0;
    virtual void SubscribeEmpireChannel(const std::string& channelName) = 0; // the empire's id
    virtual void StopEmpireChannel() = 0;
    virtual void
    SubscribeEmpireChatChannel(const std::string& channelName) = 0; // the empire's id and "-chat"
    virtual void StopEmpireChatChannel() = 0;
};

} // namespace Palvo

#include "modules/outside/signals/RealtimeChannelEventService.h"

#include "core/Base64.h"
#include "core/Log.h"
#include "foundation/contracts/INotificationService.h"
#include "modules/outside/signals/IRealtime.h"
#include "protocol/Serializer.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/messages/Player.h"

#include <optional>

namespace Palvo {
namespace {

// What happened on a channel. The number 6 means another thing in an empire than in its chat.
enum class RealtimeCommand {
    EmpireRefresh = 3,
    ChatUpdated = 5,
    StarShipmentUpdate = 6,
    ChatRefresh = 6,
    BuildingDonation = 7,
    ScoutChatUpdated = 10,
};

std::optional<RealtimeMessageProto> DataFromPayload(const std::string& payload) {
    try {
        return Serializer::Deserialize<RealtimeMessageProto>(FromBase64(payload));
    } catch (const std::exception& error) {
        Log::Exception(error, "RealtimeChannelEventService.DataFromPayload Failed!");
        return std::nullopt;
    }
}

} // namespace

RealtimeChannelEventService::RealtimeChannelEventService(IRealtime& realtime,
                                                         INotificationService& notifications)
    : _realtime(realtime), _notifications(notifications) {
    _realtime.OnReturn.Subscribe(this, [this] { MakeUpForTheMissed(); });
    _realtime.OnSignal.Subscribe(
        this, [this](const std::string& channel, const std::string& payload) { OnSignal(channel, payload); });
    _realtime.OnError.Subscribe(this, [](const std::string& error) {
        Log::Exception(error, "RealtimeChannelEventService - No connection to the signals");
    });
}

void RealtimeChannelEventService::Change(std::string& held, const std::string& channelName) {
    if (held == channelName) return;
    if (!held.empty()) _realtime.Leave(held);
    held = channelName;
    if (!held.empty()) _realtime.Subscribe(held);
}

void RealtimeChannelEventService::MakeUpForTheMissed() {
    const auto raise = [](const std::string& channel, auto& event, const auto&... values) {
        if (!channel.empty())
            RaiseLogged("RealtimeChannelEventService.MakeUpForTheMissed Failed!", event, values...);
    };
    raise(_outpostChannel, OnOutpostRefreshCommand, std::string(_outpostChannel));
    raise(_empireChannel, OnEmpireRefreshCommand, std::string(_empireChannel));
    raise(_empireChannel, OnEmpireStarShipmentUpdateCommand);
    raise(_empireChatChannel, OnEmpireChatRefreshCommand);
    raise("all", OnReturned);
    _notifications.UpdateNotifcations().Catch(this,
                                              [](const std::exception&) {}); // the next answer tells of them
}

void RealtimeChannelEventService::OnSignal(const std::string& channel, const std::string& payload) {
    const auto raise = [](const char* name, auto& event, const auto&... values) {
        RaiseLogged(std::string("RealtimeChannelEventService.OnSignal ") + name + " Failed!", event,
                    values...);
    };
    if (channel.empty()) return;
    if (channel == _outpostChannel)
        return raise("OnOutpostRefreshCommand", OnOutpostRefreshCommand, std::string(channel));
    if (channel != _tileChannel && channel != _empireChannel && channel != _empireChatChannel) return;
    const std::optional<RealtimeMessageProto> message = DataFromPayload(payload);
    if (!message) return;
    const auto command = RealtimeCommand(message->Command);
    if (channel == _tileChannel) {
        raise("OnTileRefreshCommand", OnTileRefreshCommand, message->TileX, message->TileY);
    } else if (channel == _empireChannel) {
        if (command == RealtimeCommand::BuildingDonation)
            raise("OnImperialBuildingDonationRefreshCommand", OnImperialBuildingDonationRefreshCommand,
                  ImperialBuildingTypeEnum(message->SourceType));
        else if (command == RealtimeCommand::StarShipmentUpdate)
            raise("OnEmpireStarShipmentUpdateCommand", OnEmpireStarShipmentUpdateCommand);
        else if (command == RealtimeCommand::EmpireRefresh)
            raise("OnEmpireRefreshCommand", OnEmpireRefreshCommand, std::string(channel));
    } else {
        if (command == RealtimeCommand::ChatUpdated)
            raise("OnEmpireChatUpdatedCommand", OnEmpireChatUpdatedCommand, message->MessageId);
        else if (command == RealtimeCommand::ScoutChatUpdated)
            raise("OnEmpireChatScoutUpdatedCommand", OnEmpireChatScoutUpdatedCommand, message->MessageId);
        else if (command == RealtimeCommand::ChatRefresh)
            raise("OnEmpireChatRefreshCommand", OnEmpireChatRefreshCommand);
    }
}

} // namespace Palvo

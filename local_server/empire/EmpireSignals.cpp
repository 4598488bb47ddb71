#include "empire/EmpireSignals.h"
#include "empire/Strongholds.h"

#include "core/Base64.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Player.h"
#include "world/World.h"

#include <utility>

namespace LocalServer {
namespace {

constexpr i32 EmpireRefresh = 3, ChatUpdated = 5, ShipmentUpdate = 6, BuildingDonation = 7,
              ScoutChatUpdated = 10;

} // namespace

EmpireSignals::Seen EmpireSignals::See(SavedEmpire empire) {
    Seen seen;
    if (!empire.Messages.empty()) seen.LastMessage = empire.Messages.back().Id;
    if (!empire.Reports.empty()) seen.LastReport = empire.Reports.back().Id;
    empire.Messages.clear();
    empire.Reports.clear();
    for (SavedImperialBuilding& building : empire.Buildings) {
        seen.Buildings[building.Type] = Serializer::Serialize(building);
        building.Gifts.clear();
    }
    if (empire.Shipment) seen.Shipment = Serializer::Serialize(*empire.Shipment);
    empire.Shipment.reset();
    seen.Empire = Serializer::Serialize(empire);
    return seen;
}

void EmpireSignals::Signal(const std::string& channel, i32 command, i32 message, u32 building) const {
    RealtimeMessageProto signal;
    signal.Command = command;
    signal.MessageId = message;
    signal.SourceType = i32(building);
    _world.Signal(channel, Palvo::ToBase64(Serializer::Serialize(signal)));
}

void EmpireSignals::Look() {
    std::map<std::string, Seen> now;
    for (const SavedEmpire& empire : _world.Empires()) {
        Seen& seen = now[empire.Id] = See(empire);
        if (const SavedWar* war = FindWar(_world, empire.Id)) seen.Empire += Serializer::Serialize(*war);
    }
    const auto before = std::exchange(_seen, now);
    for (const auto& [id, old] : before) {
        const auto found = now.find(id);
        if (found == now.end()) {
            Signal(id, EmpireRefresh, 0, 0); // it is gone
            continue;
        }
        const Seen& seen = found->second;
        for (const auto& [type, building] : seen.Buildings) {
            const auto known = old.Buildings.find(type);
            if (known != old.Buildings.end() && known->second != building)
                Signal(id, BuildingDonation, 0, type);
        }
        if (seen.Empire != old.Empire) Signal(id, EmpireRefresh, 0, 0);
        if (seen.Shipment != old.Shipment) Signal(id, ShipmentUpdate, 0, 0);
        if (seen.LastMessage != old.LastMessage) Signal(id + "-chat", ChatUpdated, seen.LastMessage, 0);
        if (seen.LastReport != old.LastReport) Signal(id + "-chat", ScoutChatUpdated, seen.LastReport, 0);
    }
}

} // namespace LocalServer

#pragma once

#include "world/Saved.h"

#include <map>
#include <string>

namespace LocalServer {

class World;

// Tells those who look at an empire, or at its chat, when something there has changed.
class EmpireSignals {
public:
    explicit EmpireSignals(World& world) : _world(world) {}
    void Look();

private:
    struct Seen {
        std::string Empire; // without what has a signal of its own
        std::map<u32, std::string> Buildings;
        std::string Shipment;
        i32 LastMessage = 0, LastReport = 0;
    };
    static Seen See(SavedEmpire empire);
    void Signal(const std::string& channel, i32 command, i32 message, u32 building) const;

    World& _world;
    std::map<std::string, Seen> _seen; // by the empires' ids
};

} // namespace LocalServer

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

namespace LocalServer {

class World;

// Lets the players on a tile ask for it anew.
void SignalTile(World& world, uint32_t x, uint32_t y);

// Tells the players on a tile when what they see there has changed, and those who look at an outpost.
class TileSignals {
public:
    explicit TileSignals(World& world) : _world(world) {}
    void Look();

private:
    World& _world;
    std::map<std::pair<uint32_t, uint32_t>, std::string> _seen; // by column and row
    std::map<std::string, std::string> _outposts;
};

} // namespace LocalServer

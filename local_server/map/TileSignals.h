#pragma once

#include <map>
#include <string>
#include <utility>

namespace LocalServer {

class World;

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

#include "map/TileSignals.h"

#include "map/TileRoutes.h"

#include "core/Base64.h"

namespace LocalServer {

void SignalTile(World& world, uint32_t x, uint32_t y) {
    RealtimeMessageProto message;
    message.TileX = i32(x);
    message.TileY = i32(y);
    world.Signal(std::to_string(x) + std::to_string(y), Palvo::ToBase64(Serializer::Serialize(message)));
}

void TileSignals::Look() {
    std::map<std::pair<uint32_t, uint32_t>, std::string> now;
    for (const SavedPlayer& player : _world.Players())
        if (!player.BaseId.empty())
            now[{player.TileX, player.TileY}] +=
                Serializer::Serialize(TileBuildingOf(player, player, _world.Now()));
    for (const SavedTile& tile : _world.Tiles()) now[{tile.X, tile.Y}] += std::to_string(tile.Changes);
    for (const SavedTile& tile : _world.Tiles())
        for (const SavedThing& thing : tile.Things)
            if (thing.Type == u32(TileEntityTypeEnum::Outpost)) {
                const std::string outpost = Serializer::Serialize(thing);
                const auto [known, isNew] = _outposts.try_emplace(thing.Id, outpost);
                if (!isNew && std::exchange(known->second, outpost) != outpost) _world.Signal(thing.Id, "");
            }
    const auto before = std::exchange(_seen, now);
    if (before.empty()) return; // the server has just started
    for (const auto& [place, bases] : before) now.try_emplace(place);
    for (const auto& [place, bases] : now) {
        const auto old = before.find(place);
        if (old != before.end() && old->second == bases) continue;
        SignalTile(_world, place.first, place.second);
    }
}

} // namespace LocalServer

#pragma once

#include "town/MapGround.h"
#include "world/World.h"

#include <map>

namespace LocalServer {

// What stands on a tile now. Whoever comes there first finds neighbours, traders, a village, crates and
// things to pick up. Those that can be picked up move twice a day.
SavedTile& TileAt(World& world, u32 x, u32 y);
void MoveItems(SavedTile& tile); // now, and not at noon or midnight of the world only

SavedThing* FindThing(SavedTile& tile, const std::string& id); // or none
SavedThing& PutThing(World& world, SavedTile& tile, TileEntityTypeEnum type, u32 parcel);
void RemoveThing(SavedTile& tile, std::string id);
bool CanBePickedUp(TileEntityTypeEnum type); // crates and what lies around

// Free parcels beside the streets of a tile, or all over it, the nearest to a parcel first, with some room
// between them and what is taken. Where there are few streets, other land comes last.
std::vector<u32> SpotsNear(u32 x, u32 y, u32 parcel, std::vector<u32> taken, bool isBesideStreet = true);
// The same spots for what is large. Last come those right before or behind something large: players look
// north at first, and would see the one hide the other.
std::vector<u32> SideBySide(const std::vector<u32>& spots, std::vector<u32> large);
const std::vector<Ground>& GroundOf(u32 x, u32 y);
// A free parcel north of a street, from which its owner first looks at the base.
MapPlace HomeNear(const MapPlace& place);
// A tile north of the first player, near land, or beside them if that tile has none.
MapPlace StartOfNewcomers(World& world);
std::vector<u32> BasesOn(World& world, u32 x, u32 y);
std::vector<u32> TakenOn(World& world, const SavedTile& tile); // by bases and by whatever else stands there
// Nobody builds closer than two parcels to something else.
bool HasRoom(u32 parcel, const std::vector<u32>& taken);

// For trials: puts, moves, ages and removes what stands on a tile, by default that of player-1.
//     control/map?put=CommonLootCrate&near=2      on the third free spot around player-1
//     control/map?put=Everything                  one of each kind
//     control/map?crowd=600                       neighbours and all kinds of things side by side
//     control/map?move=thing-7&parcel=3240
//     control/map?age=MapVillage&in=5             the first of its kind ends in five seconds
//     control/map?remove=Outlaw
//     control/map?shuffle=1                       items move, as they do twice a day
// Outposts.h tells what else it does.
void ControlMap(World& world, const std::map<std::string, std::string>& wishes);

} // namespace LocalServer

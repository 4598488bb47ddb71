#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Outposts: built by card, filled with tokens by many, and emptied by each who has helped. A player takes
// part in four at a time.
void AddOutpostRoutes(PlayerRoutes& routes);

constexpr u32 GreatHallLevelForOutposts = 3;

// For another outpost of the player: the wanted slot, or the first that is free. Else it refuses.
u32 FreeSlot(const Call& call, u32 wanted, ErrorTypeEnum refusal);
void FillOutposts(const Call& call, map<u32, optional<BuildingProto>>& slots);
// Adds what an outpost has and others do not.
void ShowOutpost(const SavedThing& outpost, BuildingProto& shown);
// Whether it vanishes now that its time is over. Those of invented players begin anew.
bool EndOutpost(World& world, SavedThing& outpost);

// Gives tokens in somebody's name, with a count in the names of as many invented players:
//     control/map?give=3&name=Mossgate&to=Outpost
//     control/map?give=1&count=500
void ControlOutpost(SavedThing& outpost, const Arguments& wishes);

} // namespace LocalServer

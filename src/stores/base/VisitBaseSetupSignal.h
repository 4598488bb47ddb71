#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"

#include <cstdint>
#include <string>

namespace Palvo {

// Where a visit of another player's base ends.
ENUMERATION(VisitBaseExitIntent, Default = 0, UserProfile_Base = 1, UserProfile_Map = 2, FriendsList_Base = 3,
            FriendsList_Map = 4, Inbox_Base = 5, Inbox_Map = 6, Leaderboards_Base = 7, Leaderboards_Map = 8,
            PlayerSearch_Base = 9, PlayerSearch_Map = 10, Empire = 11, StrongholdWar_AttackPopup = 12,
            StrongholdWar = 13, ProfileStats_Map = 14, BattleStarShipment_Empire = 15)

// Another player's base is about to be shown: the owner's name and avatar, and where the visit ends.
struct VisitBaseSetupSignal : Signal<const std::string&, int32_t, VisitBaseExitIntent> {};

} // namespace Palvo

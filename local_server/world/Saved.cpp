#include "world/Saved.h"

#include "protocol/Describe.h"

namespace LocalServer {

// clang-format off
MESSAGES(SavedMessages,
    (9001, SavedSession)
    (9002, SavedPlayer)
    (9003, SavedWorld)
    (9004, SavedShop)
    (9005, SavedArmy)
    (9006, SavedFights)
    (9007, SavedBattle)
    (9010, SavedGrowth)
    (9010, SavedObjective)
    (9011, SavedRewards)
    (9012, SavedMember)
    (9013, SavedEmpire)
    (9014, SavedAd)
    (9014, SavedWar)
    (9020, SavedExplorer)
    (9021, SavedThing)
    (9022, SavedTile)
    (9023, SavedEvents)
    (9024, SavedPlace)
    (9030, SavedGift)
    (9031, SavedImperialBuilding)
    (9040, SavedShipment)
    (9041, SavedSummons)
    (9042, SavedStronghold)
    (9043, SavedWarFight)
    (9044, SavedWarSide)
    (9045, SavedGathering))
// clang-format on

} // namespace LocalServer

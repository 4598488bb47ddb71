#pragma once

#include "world/Calendar.h"
#include "world/PlayerRoutes.h"

#include "protocol/messages/Empire.h"

namespace LocalServer {

// What an empire does together: it fights a war (see Strongholds.h), or fills a chest with tokens. One at a
// time, by the calendar.
void AddEmpireEventRoutes(PlayerRoutes& routes);

// After each event and its rest the next one is announced. If that has begun before the player came, they see
// the one after it.
void AnnounceNext(World& world, SavedEmpire& empire, const SavedPlayer& player);
// What goes on in the empire, as the player sees it.
std::optional<EventDetailsProto> ActiveEventOf(World& world, SavedEmpire& empire, const SavedPlayer& player);
bool MayTakePart(const SavedEmpire& empire, const SavedPlayer& player, DateTime startedAt);
DateTime EventsEndAt(World& world, const SavedEmpire& empire);
// One badge tells of an event that comes or runs, and none of what is over.
void SettleEventBadges(World& world, SavedPlayer& player);
// Makes room for the next event of the empire, and of the one that it has fought. Who has not taken their
// prize yet finds it in their inbox.
void Conclude(World& world, SavedEmpire& empire);
void SendPrizes(World& world, SavedEmpire& empire, SavedPlayer& player); // likewise to one who leaves
// A prize of an empire's event; false if the event is none of an empire.
bool ClaimEmpirePrize(Call& call, ClaimEventPrizeProtoResponse& response);

struct EventFigures {
    using Things = std::vector<std::pair<ItemTypeEnum, i32>>;
    double HoursOfRest = 0; // after each event, before the next is announced
    struct {
        Rhythm When;
        i32 Attacks = 0; // of each member
        std::vector<u32> Halls;
        Things Winners, Losers;
    } War;
    struct {
        Rhythm When;
        i32 MostOfEach = 0;
        std::vector<i32> Tiers;
        std::vector<Things> Prizes; // one of each tier's for each member
    } Donation;
};
const EventFigures& FiguresOfEvents();
PrizeCrateItemProto CrateOf(const EventFigures::Things& things);

// For trials, by control/player:
//     control/player?id=player-1&gather=60         members can give tokens for a minute
//     control/player?id=player-2&tokens=100        ... and one of them does
//     control/player?id=player-1&war=600&against=empire-2&begins=30      which chests understand as well
//     control/player?id=player-1&storm=8           attacks for their side, with so many troops of each kind
//     control/player?id=player-1&end=1             all that is over now; end=won or end=lost decides a war
void ControlEmpireEvents(World& world, SavedPlayer& player, const Arguments& wishes);

} // namespace LocalServer

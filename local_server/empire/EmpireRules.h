#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Empire.h"

#include <string>
#include <utility>
#include <vector>

namespace LocalServer {

// What the parts of an empire have in common.

struct StartingEmpire {
    std::string Name;
    u32 Flag = 1;
    EmpireInviteTypeEnum InviteType = EmpireInviteTypeEnum::Open;
    u32 GreatHallLevel = 0;
    u32 Capacity = 0; // 0 for as many as usual
};
struct EmpireFigures {
    using Cost = std::vector<std::pair<ItemTypeEnum, i32>>;
    Cost FoundingCost, EditingCost;
    u32 GreatHallLevel = 0; // of whoever wants to join one
    u32 Capacity = 0;
    std::vector<u32> Flags;
    std::vector<StartingEmpire> Empires;
    struct {
        double Hours = 0, ShareOfMembers = 0;
    } Revolt;
    struct {
        std::string Joined, Left, Kicked, Revolt, Crowned;
    } Reports; // of the scouts, about a member
};
const EmpireFigures& FiguresOfEmpires();
u32 CapacityOf(const SavedEmpire& empire);

SavedMember* FindMember(SavedEmpire& empire, const std::string& playerId); // or none
bool IsActive(const SavedMember& member);
EmpireRankTypeEnum RankIn(SavedEmpire& empire, const SavedPlayer& player);
SavedEmpire& EmpireIn(const Call& call); // that the path names
EmpireProto Shown(const Call& call, SavedEmpire& empire);
// To those of its members who rule it, or to all.
void AddBadges(World& world, SavedEmpire& empire, AlertTypeEnum badge, bool onlyRulers, DateTime from = {});

// The chat

void AddChatRoutes(PlayerRoutes& routes);
void Say(SavedEmpire& empire, const SavedPlayer& player, const std::string& text, DateTime now,
         bool isBot = false);
void Report(SavedEmpire& empire, std::string text, const std::string& about, DateTime now);
void ControlChat(World& world, SavedPlayer& player, SavedEmpire& empire, const Arguments& wishes);

// Revolts: the members vote on another emperor. Those who have joined since may not.

void AddRevoltRoutes(PlayerRoutes& routes);
std::optional<RevoltDetailsProto> RevoltOf(SavedEmpire& empire, const SavedPlayer& player, DateTime now);
void ControlRevolt(World& world, SavedPlayer& player, SavedEmpire& empire, const Arguments& wishes);

} // namespace LocalServer

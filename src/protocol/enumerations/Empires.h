/*
 * Fixes the numbers for empire invites, ranks, roles and regions, and for events and their
 * categories. Each value is written out, so adding or moving a name doesn't shift the others. In
 * the rank enum, real ranks run from 1 to 3 and the two pending states sit at 101 and 102, so a
 * test such as "rank >= 3" would catch pending players along with lords.
 */
#pragma once

#include "core/Enumeration.h"

// Empires and events.
namespace Palvo::inline Communication::inline Protobuf {

// Zero is Unknown here, so a zeroed value can't pass for Open, which is 1.
ENUMERATION(EmpireInviteTypeEnum, Unknown = 0, Open = 1, Private = 2, InviteOnly = 3)

ENUMERATION(EmpireRankTypeEnum, Unknown = 0, Emperor = 1, King = 2, Lord = 3, PendingInvite = 101,
            PendingRequest = 102)

ENUMERATION(EmpireRoleTypeEnum, HandlePendingInvites = 1, InvitePlayers = 2, RemovePlayers = 3,
            UpdateEmpireName = 4, UpdateEmpireBanner = 5, UpgradePlayerRank = 6, DowngradePlayerRank = 7,
            UpdateEmperor = 8, SwitchAutoApproveInvites = 9, UpdateEmpireRequirements = 10,
            UpdateEmpireInviteType = 11, HandlePendingRequests = 12, ViewChat = 13, AddChatMessages = 14,
            UpdateDescription = 15)

ENUMERATION(EmpireRegionTypeEnum, Country = 0, State = 1)

ENUMERATION(EventCategoryTypeEnum, None = 0, MerchantPOI = 1, EmpireItemDonation = 2,
            SinglePlayerItemDonation = 3, SeasonalContestItemCollection = 4, EmpireWars = 5)

ENUMERATION(EventTypeEnum, None = 0, LOCKED_RUNE_CHEST = 3000, EMPIRE_TOKEN_CHEST = 3001,
            DR_VEVIDE_SINGLE_PLAYER = 3002, SEASONAL_CONTEST_THANKSGIVING = 3003,
            SEASONAL_CONTEST_CHRISTMAS = 3004, SEASONAL_CONTEST_HALLOWEEN = 3005, EMPIRE_WARS_ONE = 3006,
            SEASONAL_CONTEST_TERRITORY_WARS = 3007)

} // namespace Palvo::inline Communication::inline Protobuf

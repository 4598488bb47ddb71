#pragma once

#include "protocol/Message.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

// What the server keeps in its folder, written with the codec of the protocol.
namespace LocalServer {

using namespace Palvo::Communication;
using namespace Palvo::Communication::Protobuf;
using Palvo::DateTime;
using Palvo::TimeSpan;

// clang-format off

MESSAGE(SavedSession,
    FIELD(1, Jwt, string)
    FIELD(2, RefreshToken, string)
    FIELD(3, ExpiresAt, date))

// Progress of an objective that comes by itself.
MESSAGE(SavedGrowth,
    FIELD(1, Objective, u32) // AchievementTypeEnum
    FIELD(2, At, date)
    FIELD(3, By, u32))

MESSAGE(SavedRewards,
    FIELD(1, ObjectivesActiveAt, date)
    FIELD(2, ObjectivesResetAt, date)
    FIELD(3, CheckedObjectives, list<u32>) // AchievementTypeEnum
    FIELD(4, Growths, list<SavedGrowth>)
    FIELD(5, ClaimedQuestTiers, map<u32, u32>) // QuestTypeEnum
    FIELD(6, DailyRewardAt, date))

// One that is not watched yet.
MESSAGE(SavedAd,
    FIELD(1, Id, string)
    FIELD(2, Type, u32)) // AdTypeEnum

MESSAGE(SavedShop,
    FIELD(1, DealsEndAt, date)
    FIELD(2, Resets, u32) // of the deals
    FIELD(3, BoughtAt, map<string, date>) // of each thing that was bought since
    FIELD(4, OffersEndAt, date)
    FIELD(5, ShownOffers, list<u32>)
    FIELD(6, PurchaseCounts, map<u32, u32>) // PurchaseIdEnum
    FIELD(7, BuilderPassEndsAt, date)
    FIELD(8, PaidOrders, list<string>)
    FIELD(9, Receipts, list<string>)) // those that were redeemed

MESSAGE(SavedFights,
    FIELD(1, Crowns, i32)
    FIELD(2, RestsUntil, date)) // from attacks on the base

MESSAGE(SavedArmy,
    FIELD(1, Revealed, list<u32>)      // cards that the barracks have shown
    FIELD(2, ToldOf, list<u32>)        // cards that a badge has announced
    FIELD(3, ToldToUpgrade, list<u32>) // ... as ready for their next level
    FIELD(4, Paid, map<string, i32>)   // gold for each troop in training, by its id
    FIELD(5, Fallen, map<u32, i32>)    // troops of the last army that fell
    FIELD(6, CanRecallFallen, bool))

MESSAGE(SavedPlayer,
    FIELD(1, Id, string)
    FIELD(2, NickName, string)
    FIELD(3, Avatar, i32)
    FIELD(4, Resources, list<TransactionProto>)
    FIELD(5, Items, list<InventoryItemProto>)
    FIELD(6, AvailableTroops, list<BarrackUnitProto>)
    FIELD(7, TrainingTroops, list<BarrackUnitProto>)
    FIELD(8, Buildings, list<ParcelBuildingProto>)
    FIELD(9, BaseId, string)
    FIELD(10, TileX, u32)
    FIELD(11, TileY, u32)
    FIELD(12, ParcelId, u32)
    FIELD(13, Researches, list<ResearchStatProto>)
    FIELD(14, TaxCollectedAt, date)
    FIELD(15, TaxReserve, i32)
    FIELD(16, NextCitizenStartAt, date)
    FIELD(17, NextCitizenAvailableAt, date)
    FIELD(18, TutorialCheckpoint, u32)
    FIELD(19, BaseSkin, u32)
    FIELD(20, InventoryVersion, u32)
    FIELD(21, Boosts, list<ResourceBoostItemProto>)
    FIELD(22, IsNpc, bool)
    FIELD(23, Sessions, list<SavedSession>)
    FIELD(25, Army, optional<SavedArmy>)
    FIELD(30, Badges, list<AlertIconProto>)
    FIELD(31, Friends, list<FriendItemProto>)
    FIELD(32, Inbox, list<InboxItemProto>) // the newest last
    FIELD(33, Rewards, optional<SavedRewards>)
    FIELD(34, PushId, string) // of the device on which they play
    FIELD(35, PendingNews, list<NotificationDataProto>)
    FIELD(40, Shop, optional<SavedShop>)
    FIELD(41, Ads, list<SavedAd>)
    FIELD(42, PaymentCards, list<LumoraCardProto>)
    FIELD(50, Fights, optional<SavedFights>))

MESSAGE(SavedMember,
    FIELD(1, PlayerId, string)
    FIELD(2, Rank, u32) // EmpireRankTypeEnum
    FIELD(3, JoinedAt, date))

MESSAGE(SavedEmpire,
    FIELD(1, Id, string)
    FIELD(2, Name, string)
    FIELD(3, FlagId, u32)
    FIELD(4, InviteType, u32) // EmpireInviteTypeEnum
    FIELD(5, GhLevelRequired, u32)
    FIELD(6, CrownCountRequired, i32)
    FIELD(7, Members, list<SavedMember>) // those who wait to become one as well
    FIELD(8, Messages, list<ChatMessageItemProto>))

MESSAGE(SavedBattle,
    FIELD(1, Id, string)
    FIELD(2, AttackerId, string)
    FIELD(3, DefenderId, string)
    FIELD(4, StartedAt, date)
    FIELD(5, Input, optional<BattleInputProto>) // as it was handed out, then as it was fought
    FIELD(6, Troops, list<BarrackUnitProto>)                   // that the attacker can send
    FIELD(7, Verdict, optional<BattleValidateProtoResponse>)) // once it was fought

MESSAGE(SavedWorld,
    FIELD(1, Players, list<SavedPlayer>)
    FIELD(2, NextId, u32)
    FIELD(3, Empires, list<SavedEmpire>)
    FIELD(4, Battles, list<SavedBattle>)) // the newest last

// clang-format on

} // namespace LocalServer

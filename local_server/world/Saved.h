#pragma once

#include "protocol/Message.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

// What the server keeps in its folder, written with the codec of the protocol.
namespace LocalServer {

using namespace Palvo::Communication;
using Palvo::DateTime;
using Palvo::TimeSpan;

// clang-format off

MESSAGE(SavedSession,
    FIELD(1, Jwt, string)
    FIELD(2, RefreshToken, string)
    FIELD(3, ExpiresAt, date)
    FIELD(4, Replaces, string)) // the Jwt of the one that it came for, until it has been used

// Progress of an objective that comes by itself.
MESSAGE(SavedGrowth,
    FIELD(1, Objective, u32) // AchievementTypeEnum
    FIELD(2, At, date)
    FIELD(3, By, u32))

MESSAGE(SavedObjective,
    FIELD(1, Type, u32) // AchievementTypeEnum
    FIELD(2, Required, u32)
    FIELD(3, Reached, u32)
    FIELD(4, IsAnnounced, bool)) // as reached

MESSAGE(SavedRewards,
    FIELD(1, ObjectivesActiveAt, date)
    FIELD(2, ObjectivesResetAt, date)
    FIELD(3, CheckedObjectives, list<u32>) // AchievementTypeEnum
    FIELD(4, Growths, list<SavedGrowth>)
    FIELD(5, ClaimedQuestTiers, map<u32, u32>) // QuestTypeEnum
    FIELD(6, DailyRewardAt, date)
    FIELD(8, Objectives, list<SavedObjective>))

// One that is not watched yet.
MESSAGE(SavedAd,
    FIELD(1, Id, string)
    FIELD(2, Type, u32) // AdTypeEnum
    FIELD(3, ShopItemId, string) // of a deal of the shop
    FIELD(4, Prize, i32)         // of a spin of the empire's wheel
    FIELD(5, AskedForAt, date))

MESSAGE(SavedShop,
    FIELD(1, DealsEndAt, date)
    FIELD(2, Resets, u32) // of the deals
    FIELD(3, BoughtAt, map<string, date>) // of each thing that was bought since
    FIELD(4, OffersEndAt, date)
    FIELD(5, ShownOffers, list<u32>)
    FIELD(6, PurchaseCounts, map<u32, u32>) // PurchaseIdEnum
    FIELD(7, BuilderPassEndsAt, date)
    FIELD(8, PaidOrders, list<string>)
    FIELD(9, Receipts, list<string>) // those that were redeemed
    FIELD(10, ExtraOffers, u32))

MESSAGE(SavedFights,
    FIELD(1, Crowns, i32)
    FIELD(2, RestsUntil, date)     // from attacks on the base
    FIELD(3, LastOpponent, string) // that the search has found: a player
    FIELD(4, IsPaid, bool)         // for that one, whose base the player has not seen yet
    FIELD(5, FindsNobody, bool)
    FIELD(6, NextCity, string) // from which the next opponent comes
    FIELD(7, Battles, u32)     // attacks of their own and on their base
    FIELD(8, Won, u32)
    FIELD(9, Deeds, map<u32, u32>)         // what counts for quests: QuestTypeEnum
    FIELD(10, ToldQuestTiers, map<u32, u32>)) // the last of each whose prize a badge has announced

MESSAGE(SavedArmy,
    FIELD(1, Revealed, list<u32>)      // cards that the barracks have shown
    FIELD(2, ToldOf, list<u32>)        // cards that a badge has announced
    FIELD(3, ToldToUpgrade, list<u32>) // ... as ready for their next level
    FIELD(4, Paid, map<string, i32>)   // gold for each troop in training, by its id
    FIELD(5, Fallen, map<u32, i32>)    // troops of the last army that fell
    FIELD(6, CanRecallFallen, bool))

// What the player has done on the map.
MESSAGE(SavedExplorer,
    FIELD(1, CollectedAt, list<date>)  // in the last minute
    FIELD(2, JoinedAt, optional<date>) // the visitor's event
    FIELD(3, Feathers, i32)            // found during his visit
    FIELD(4, HasPrize, bool)
    FIELD(5, VisitorLeavesAt, date)
    FIELD(6, HolidayGifts, i32)) // that count for the contest of the season

MESSAGE(SavedGift,
    FIELD(1, Building, u32) // ImperialBuildingTypeEnum
    FIELD(2, Item, u32)
    FIELD(3, Amount, i32))

MESSAGE(SavedPlace,
    FIELD(1, TileX, u32)
    FIELD(2, TileY, u32)
    FIELD(3, ParcelId, u32))

MESSAGE(SavedEvents,
    FIELD(1, Accepted, map<string, date>) // until then the reward can be earned
    FIELD(2, Ends, map<string, date>)     // that are not as planned
    FIELD(3, Pictures, string)            // of all merchants, if they have not their own
    FIELD(4, Shops, map<string, optional<SavedPlace>>) // which stay where they were found first
    FIELD(5, Found, map<string, i32>)                  // for a quest that was accepted
    FIELD(6, Done, map<string, date>))                 // quests, until they come again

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
    FIELD(26, CanLearn, bool) // a charm: a badge has said so
    FIELD(27, Events, optional<SavedEvents>)
    FIELD(28, TutorialId, string) // the flow that they play; none is that of newcomers
    FIELD(29, HasOwnName, bool)   // the first one is free
    FIELD(30, Badges, list<AlertIconProto>)
    FIELD(31, Friends, list<FriendItemProto>)
    FIELD(32, Inbox, list<InboxItemProto>) // the newest last
    FIELD(33, Rewards, optional<SavedRewards>)
    FIELD(34, PushId, string) // of the device on which they play
    FIELD(35, PendingNews, list<NotificationDataProto>)
    FIELD(36, Crates, map<string, optional<GeneratedLootCrateItemProto>>) // in messages, by their ids
    FIELD(40, Shop, optional<SavedShop>)
    FIELD(41, Ads, list<SavedAd>)
    FIELD(42, PaymentCards, list<LumoraCardProto>)
    FIELD(50, LastExchangeId, string) // for tokens; empty once an ad has added to it
    FIELD(51, LastExchangeTokens, i32)
    FIELD(52, LastTradeId, string) // likewise
    FIELD(53, LastTradeItem, u32)
    FIELD(54, LastTradeCount, u32)
    FIELD(60, Explorer, optional<SavedExplorer>)
    FIELD(61, Moves, u32) // of the base, each dearer than the one before
    FIELD(62, MovesResetAt, date)
    FIELD(63, OutpostSlots, map<u32, string>) // from 1 to 4, by the outposts' ids
    FIELD(64, TokenAdAt, date)                // the next one that brings tokens
    FIELD(65, Contest, u32) // EventTypeEnum, unless it is that of the season
    FIELD(66, SeenAt, date) // when their game began last
    FIELD(70, Fights, optional<SavedFights>)
    FIELD(80, GiftsTakenAt, date) // from the villages of their empire
    FIELD(81, LastGift, optional<SavedGift>) // to its city, to which an ad may add
    FIELD(120, FreeCardAt, date)       // the next one that the card dealer gives away
    FIELD(121, StackedCards, list<u32>)) // that the player finds next

MESSAGE(SavedMember,
    FIELD(1, PlayerId, string)
    FIELD(2, Rank, u32) // EmpireRankTypeEnum
    FIELD(3, JoinedAt, date))

MESSAGE(SavedStronghold,
    FIELD(1, Id, string)
    FIELD(2, Hall, u32)
    FIELD(3, Buildings, list<ParcelBuildingProto>) // as the attacks have left them
    FIELD(4, Destruction, f32))                    // from 0 to 1

MESSAGE(SavedWarFight,
    FIELD(1, PlayerId, string)
    FIELD(2, BattleId, string)
    FIELD(3, Tier, u32)
    FIELD(4, Contribution, f32)
    FIELD(5, StartedAt, date)
    FIELD(6, EndedAt, date)) // never, if it broke off

MESSAGE(SavedWarSide,
    FIELD(1, EmpireId, string)
    FIELD(2, Strongholds, list<SavedStronghold>) // that its members destroy
    FIELD(3, Fights, list<SavedWarFight>))

MESSAGE(SavedWar,
    FIELD(1, StartedAt, date)
    FIELD(2, Id, string)
    FIELD(5, EndsAt, date)
    FIELD(6, Sides, list<SavedWarSide>) // two
    FIELD(7, Claimed, list<string>))    // by these players

MESSAGE(SavedGathering,
    FIELD(1, StartsAt, date)
    FIELD(2, EndsAt, date)
    FIELD(3, Given, map<string, i32>) // tokens, by player
    FIELD(4, Claimed, list<string>)
    FIELD(5, Id, string))

MESSAGE(SavedShipment,
    FIELD(1, Stars, map<string, i32>)       // for the next ship, by player
    FIELD(2, Spins, map<string, i32>)       // since the last ship that each has spun for
    FIELD(3, ShipsToSpin, map<string, i32>)) // that have left with stars of theirs

MESSAGE(SavedSummons,
    FIELD(1, PlayerId, string)
    FIELD(2, Troops, list<SummonedTroopItemProto>)) // that others have given them

// A building of an empire's city.
MESSAGE(SavedImperialBuilding,
    FIELD(1, Type, u32) // ImperialBuildingTypeEnum
    FIELD(2, IsRebuilt, bool)
    FIELD(3, Gifts, list<ContributorItemProto>)) // of each member and thing, the newest first

MESSAGE(SavedEmpire,
    FIELD(1, Id, string)
    FIELD(2, Name, string)
    FIELD(3, FlagId, u32)
    FIELD(4, InviteType, u32) // EmpireInviteTypeEnum
    FIELD(5, GhLevelRequired, u32)
    FIELD(6, CrownCountRequired, i32)
    FIELD(7, Members, list<SavedMember>) // those who wait to become one as well
    FIELD(8, Messages, list<ChatMessageItemProto>)
    FIELD(9, War, optional<SavedWar>)
    FIELD(10, Capacity, u32) // 0 for as many as usual
    FIELD(11, Reports, list<ChatMessageItemProto>) // of the scouts
    FIELD(12, Revolt, optional<RevoltDetailsProto>)
    FIELD(20, Buildings, list<SavedImperialBuilding>)
    FIELD(21, Shipment, optional<SavedShipment>)
    FIELD(22, Summons, list<SavedSummons>)
    FIELD(23, Gathering, optional<SavedGathering>)
    FIELD(24, IsFounded, bool)) // by a player; the others were there from the beginning

MESSAGE(SavedBattle,
    FIELD(1, Id, string)
    FIELD(2, AttackerId, string)
    FIELD(3, DefenderId, string)
    FIELD(4, StartedAt, date)
    FIELD(5, Input, optional<BattleInputProto>) // as it was handed out, then as it was fought
    FIELD(6, Troops, list<BarrackUnitProto>)                   // that the attacker can send
    FIELD(7, Verdict, optional<BattleValidateProtoResponse>) // once it was fought
    FIELD(8, SummonedTroops, list<SummonedTroopItemProto>)   // that a tree may call
    FIELD(9, Cards, list<InventoryItemProto>)) // the attacker's, as they were then

// Something on the map that is no base.
MESSAGE(SavedThing,
    FIELD(1, Id, string)
    FIELD(2, Type, u32) // TileEntityTypeEnum
    FIELD(3, ParcelId, u32)
    FIELD(4, Rotation, u32)
    FIELD(5, Level, i32) // the tier of an outpost
    FIELD(6, CreatedAt, date)
    FIELD(7, ExpiresAt, optional<date>)
    FIELD(8, OwnerId, string)  // the player who has put it there
    FIELD(9, EmpireId, string) // that holds the village
    FIELD(10, ResetAt, date)   // until then
    FIELD(11, Tokens, map<string, u32>) // in an outpost, by the names of those who have given them
    FIELD(12, AskedPlayers, list<string>)) // whose help was asked for there

MESSAGE(SavedTile,
    FIELD(1, X, u32)
    FIELD(2, Y, u32)
    FIELD(3, Things, list<SavedThing>)
    FIELD(4, HalfDay, u32) // when its items moved last
    FIELD(5, Changes, u32))

MESSAGE(SavedWorld,
    FIELD(1, Players, list<SavedPlayer>)
    FIELD(2, NextId, u32)
    FIELD(3, Empires, list<SavedEmpire>)
    FIELD(4, Battles, list<SavedBattle>) // the newest last
    FIELD(5, FirstDay, date)
    FIELD(6, SeasonEndsAt, date) // of which nobody has been paid yet
    FIELD(10, Tiles, list<SavedTile>))

// clang-format on

} // namespace LocalServer

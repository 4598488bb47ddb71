#pragma once

#include "protocol/Message.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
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
    FIELD(24, Battles, map<string, string>) // of each battle the id and that of the defending player
    FIELD(40, Shop, optional<SavedShop>))

MESSAGE(SavedWorld,
    FIELD(1, Players, list<SavedPlayer>)
    FIELD(2, NextId, u32))

// clang-format on

} // namespace LocalServer

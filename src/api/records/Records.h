#pragma once

// The client's records: the data that the game holds, plain structs made from the server's messages.
//
// Records are shared. An answer of the server, and whatever has an identity or a state of its own (a
// building, a player, an offer, a troop), is held by Ref<T> wherever it is held: a store that patches it
// patches it for all, and the reference may be empty. Amounts, costs, prizes, figures and the arguments of
// requests are plain values. No type is held in both ways.
//
// A text that the server did not send is an empty one, a list or a map an empty one too; std::optional marks
// the few fields where a missing value means something else.
//
// Conversions.h makes records of messages: To<Ref<Empire>>(message).
//
// This header is for those who handle records of every kind; others include what they need.
#include "api/records/ApiRoute.h"
#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "api/records/army/BattleBuff.h"
#include "api/records/army/BattleInput.h"
#include "api/records/army/SpellLevelStat.h"
#include "api/records/army/TroopUnit.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/base/Pets.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/empire/SummoningTree.h"
#include "api/records/events/Achievements.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inbox/Notifications.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/inventory/Resource.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Lumora.h"
#include "api/records/shop/Shop.h"
#include "api/records/social/Friends.h"
#include "api/records/social/Leaderboard.h"
#include "foundation/contracts/ServerInfo.h"

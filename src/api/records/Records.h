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
#include "api/records/Achievements.h"
#include "api/records/Ads.h"
#include "api/records/Alerts.h"
#include "api/records/ApiRoute.h"
#include "api/records/Army.h"
#include "api/records/BaseInfo.h"
#include "api/records/Battle.h"
#include "api/records/BattleBuff.h"
#include "api/records/BattleInput.h"
#include "api/records/Chat.h"
#include "api/records/Empire.h"
#include "api/records/EmpireEvents.h"
#include "api/records/Events.h"
#include "api/records/Friends.h"
#include "api/records/ImperialCity.h"
#include "api/records/Inbox.h"
#include "api/records/Inventory.h"
#include "api/records/InventoryItem.h"
#include "api/records/ItemTypes.h"
#include "api/records/Leaderboard.h"
#include "api/records/LootCrates.h"
#include "api/records/Lumora.h"
#include "api/records/MapBuildings.h"
#include "api/records/MapEntity.h"
#include "api/records/Notifications.h"
#include "api/records/ParcelBase.h"
#include "api/records/ParcelBuilding.h"
#include "api/records/Pets.h"
#include "api/records/Player.h"
#include "api/records/Resource.h"
#include "api/records/ResourceBoostItem.h"
#include "api/records/ServerInfo.h"
#include "api/records/Shop.h"
#include "api/records/SpellLevelStat.h"
#include "api/records/SummoningTree.h"
#include "api/records/TroopUnit.h"

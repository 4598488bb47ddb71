/*
 * Describes the empire routes as a tree of structs whose leaves are Operation members named after
 * HTTP verbs, so that a call reads like a path: Empires.Events.Donate.Put(empireId, eventId,
 * amount). The structs hold no logic and no state of their own; a member fixes only the arguments
 * and the result. Messages and records are merely declared ahead, which keeps this header light,
 * but code that makes a call or reads a result needs the full definition from the type's own
 * header.
 */
#pragma once

#include "api/contracts/Operation.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
// The underlying type is part of the declaration and has to equal the one in the full definition,
// or a file that sees both does not compile.
enum class ImperialBuildingTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
enum class TroopTypeEnum : int32_t;
struct ValidateEmpireEventBattleProtoRequest;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct BattleRetrieve;
struct BattleStarShipment;
struct ChatMessageItem;
struct ChatMessagesRetrieve;
struct ClaimEventPrize;
struct ClaimImperialVillageGiftsData;
struct CreateEmpireArgs;
struct CreateEmpireEventBattleRetrieve;
struct Empire;
struct EmpireEventDonationRetrieve;
struct EmpireRecommendationsRetrieve;
struct EmpireRetrieve;
struct EmpireRevoltResponse;
struct EmpireSearchItem;
struct EmpireSummoningLedgerRetrieve;
struct ImperialBuildingDonation;
struct ImperialBuildingDonationsRetrieve;
struct ImperialVillageGiftsRetrieve;
struct PrizeWheelTransaction;
struct ScoutEmpireEventBaseRetrieve;
struct ScoutMessagesRetrieve;
struct SummoningTreeDonation;
struct SummoningTreeRetrieve;
struct TopChatMessagesRetrieve;
struct UpdateEmpireArgs;
struct UpdateEmpireMemberArgs;
struct ValidateEmpireEventBattleRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The routes of the empires: members, events, chat, shipments and the imperial city.

struct IApiClientEmpiresRecommendations {
    Operation<Ref<EmpireRecommendationsRetrieve>()> Get;
};

struct IApiClientEmpiresSearch {
    // The matches come as a plain vector of items, without a record around them.
    Operation<std::vector<Ref<EmpireSearchItem>>(std::string searchKey)> Get;
};

// Both arguments that name the member are strings, so the compiler does not notice when they are
// swapped. Put brings nothing back, while Delete gives an Empire.
struct IApiClientEmpiresMembers {
    Operation<void(std::string empireId, std::string username, UpdateEmpireMemberArgs args)> Put;
    Operation<Ref<Empire>(std::string empireId, std::string username)> Delete;
};

struct IApiClientEmpiresPendingMembersInvite {
    Operation<Ref<EmpireRetrieve>(std::string empireId)> Put;
};

struct IApiClientEmpiresPendingMembers {
    // The number of arguments chooses between two signatures: Post(empireId) gives an
    // EmpireRetrieve, and Post(empireId, userName) gives an Empire. A caller that stores the
    // result has to expect the matching type.
    Operation<Ref<EmpireRetrieve>(std::string empireId),
              Ref<Empire>(std::string empireId, std::string userName)>
        Post;
    // Put and Delete take the same arguments as the longer Post and give the same type, so the
    // verb alone tells the three apart.
    Operation<Ref<Empire>(std::string empireId, std::string userName)> Put;
    Operation<Ref<Empire>(std::string empireId, std::string userName)> Delete;
    IApiClientEmpiresPendingMembersInvite Invite;
};

struct IApiClientEmpiresEventsDonate {
    Operation<Ref<EmpireEventDonationRetrieve>(std::string empireId, std::string eventId, int32_t amount)>
        Put;
};

// Needs no empire id, unlike the other event routes. The tier is a string here, but a uint32_t for
// scouting and starting a battle, so a numeric tier has to be turned into text first: 3 becomes
// "3".
struct IApiClientEmpiresCollectEventTierReward {
    Operation<Ref<ClaimEventPrize>(std::string eventId, std::string tier, std::string prizeId)> Put;
};

struct IApiClientEmpiresScoutEmpireEventBase {
    Operation<Ref<ScoutEmpireEventBaseRetrieve>(std::string empireId, std::string eventId, uint32_t tier)>
        Get;
};

// Takes the same three arguments as scouting, so the values that were used to look at a base can
// be passed on unchanged to start the battle.
struct IApiClientEmpiresStartEmpireEventBaseBattle {
    Operation<Ref<CreateEmpireEventBattleRetrieve>(std::string empireId, std::string eventId, uint32_t tier)>
        Post;
};

// From here on the battle is named by battleId and no longer by tier, so a caller has to keep that
// id from the start of a battle until its validation.
struct IApiClientEmpiresValidateEmpireEventBaseBattle {
    Operation<Ref<ValidateEmpireEventBattleRetrieve>(std::string empireId, std::string eventId,
                                                     std::string battleId,
                                                     ValidateEmpireEventBattleProtoRequest request)>
        Put;
};

struct IApiClientEmpiresEventsBattles {
    Operation<Ref<BattleRetrieve>(std::string empireId, std::string eventId, std::string battleId)> Get;
};

struct IApiClientEmpiresEvents {
    IApiClientEmpiresEventsDonate Donate;
    IApiClientEmpiresCollectEventTierReward CollectEventTierReward;
    IApiClientEmpiresScoutEmpireEventBase ScoutEmpireEventBase;
    IApiClientEmpiresStartEmpireEventBaseBattle StartEmpireEventBaseBattle;
    IApiClientEmpiresValidateEmpireEventBaseBattle ValidateEmpireEventBaseBattle;
    IApiClientEmpiresEventsBattles Battles;
};

struct IApiClientEmpiresChatMessagesTop {
    // The flag belongs to the request, so the caller decides before the call whether messages are
    // wanted in the answer.
    Operation<Ref<TopChatMessagesRetrieve>(std::string empireId, bool includeMessages)> Get;
};

struct IApiClientEmpiresChatMessages {
    // The range is given by two integers. The scout messages below use strings for theirs, so
    // bounds of one list cannot be passed to the other without conversion.
    Operation<Ref<ChatMessagesRetrieve>(std::string empireId, int32_t startId, int32_t endId)> Get;
    Operation<Ref<ChatMessageItem>(std::string empireId, std::string message)> Post;
    IApiClientEmpiresChatMessagesTop Top;
};

struct IApiClientEmpiresScoutChatMessages {
    Operation<Ref<ScoutMessagesRetrieve>(std::string empireId, std::string startID, std::string endID)> Get;
};

struct IApiClientEmpiresChat {
    IApiClientEmpiresChatMessages Messages;
    IApiClientEmpiresScoutChatMessages ScoutMessages;
};

// The two verbs share their only argument but not their result: Get gives the shipment, Put a
// PrizeWheelTransaction.
struct IApiClientEmpiresBattleStarShipments {
    Operation<Ref<BattleStarShipment>(std::string empireId)> Get;
    Operation<Ref<PrizeWheelTransaction>(std::string empireId)> Put;
};

struct IApiClientEmpiresImperialCityBuildings {
    Operation<Ref<ImperialBuildingDonationsRetrieve>(std::string empireId, ImperialBuildingTypeEnum building)>
        Get;
    // The building and the item are separate enum class types, so swapping them does not compile.
    // The amount and the bonus flag have no such guard, since an int32_t and a bool convert into
    // each other.
    Operation<Ref<ImperialBuildingDonation>(std::string empireId, ImperialBuildingTypeEnum building,
                                            ItemTypeEnum itemType, int32_t amount, bool isAdBonusEnabled)>
        Put;
};

struct IApiClientEmpiresImperialCityVillage {
    Operation<Ref<ImperialVillageGiftsRetrieve>(std::string empireId)> Get;
    // Gives no result, so a caller that shows the gifts has to update its own copy or call Get
    // again.
    Operation<void(std::string empireId, ClaimImperialVillageGiftsData requestData)> Put;
};

struct IApiClientEmpiresImperialCitySummoningTreeLedger {
    Operation<Ref<EmpireSummoningLedgerRetrieve>(std::string empireId, std::string startID,
                                                 std::string endID)>
        Get;
};

struct IApiClientEmpiresImperialCitySummoningTree {
    Operation<Ref<SummoningTreeRetrieve>(std::string empireId)> Get;
    // The map holds one count for each troop type, so a donation of 5 of one type and 2 of another
    // is a single call with two entries. The caller supplies requestId itself.
    Operation<Ref<SummoningTreeDonation>(std::string empireId, std::string requestId,
                                         OrderedMap<TroopTypeEnum, int32_t> troopsDonated)>
        Put;
    IApiClientEmpiresImperialCitySummoningTreeLedger Ledger;
};

struct IApiClientEmpiresImperialCity {
    IApiClientEmpiresImperialCityBuildings Buildings;
    IApiClientEmpiresImperialCityVillage Village;
    IApiClientEmpiresImperialCitySummoningTree SummoningTree;
};

struct IApiClientEmpiresRevolt {
    // One route carries both votes: true is an upvote, false the opposite.
    Operation<Ref<EmpireRevoltResponse>(std::string empireId, bool isUpvote)> Put;
};

// Post is the only one of the three direct operations without an empire id, because the empire
// does not exist before the call. Its result is the new Empire, whereas Put returns nothing.
struct IApiClientEmpires {
    Operation<Ref<Empire>(CreateEmpireArgs args)> Post;
    Operation<Ref<EmpireRetrieve>(std::string empireId)> Get;
    Operation<void(std::string empireId, UpdateEmpireArgs args)> Put;
    IApiClientEmpiresRecommendations Recommendations;
    IApiClientEmpiresSearch Search;
    IApiClientEmpiresMembers Members;
    IApiClientEmpiresPendingMembers PendingMembers;
    IApiClientEmpiresEvents Events;
    IApiClientEmpiresChat Chat;
    IApiClientEmpiresBattleStarShipments BattleStarShipments;
    IApiClientEmpiresImperialCity ImperialCity;
    IApiClientEmpiresRevolt Revolt;
};

} // namespace Palvo

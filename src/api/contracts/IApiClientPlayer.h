/*
 * Describes the player routes as nested structs, where the path through the members names the
 * resource and the last member names the verb, as in Player.Army.Troops.Recruit.Put(request).
 * IApiClientPlayer at the end gathers the groups by value, so the whole tree lives and dies with
 * one object. Results come mostly as Ref to a record; a void result carries no new state, so the
 * caller has to change its own copy or fetch again. The types are only declared ahead, and callers
 * include the definitions that they use.
 */
#pragma once

#include "api/contracts/Operation.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AchievementTypeEnum : int32_t;
enum class AdTypeEnum : int32_t;
enum class AlertTypeEnum : int32_t;
enum class BuildingSkinEnum : int32_t;
enum class GiftTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
enum class PurchaseIdEnum : int32_t;
enum class QuestTypeEnum : int32_t;
enum class ResearchTypeEnum : int32_t;
enum class RewardSourceTypeEnum : int32_t;
enum class RewardTypeEnum : int32_t;
enum class SpellTypeEnum : int32_t;
struct AddTroopsProtoRequest;
struct BulkWallUpdateProtoRequest;
struct CreateAdInstanceProtoRequest;
struct InboxItemUpdateProtoRequest;
struct InboxRetrieveProtoRequest;
struct ParcelBuildingCreateProtoRequest;
struct ParcelBuildingUpdateProtoRequest;
struct UpdateBaseLocationProtoRequest;
struct UpdateBaseLocationProtoResponse;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Mobile::inline Pets {
// This enum lives in another namespace than the protocol enums above. Inline namespaces let both
// be written without a qualifier, but declaring it among the others would create a second type and
// make the name ambiguous.
enum class PetTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct AppliedInventoryItem;
struct ApplyInventoryItemArgs;
struct Army;
struct ArmyFormationsRetrieve;
struct BaseInfo;
struct BattleRetrieve;
struct BulkWallUpdate;
struct ClaimCitizenInfo;
struct ClaimQuestRewardResponse;
struct CollectInboxRewardResponse;
struct CollectResourcesProduced;
struct CollectedReward;
struct CraftItemArgs;
struct CraftingTransaction;
struct EagleTempleExchangeTransaction;
struct ExchangeRates;
struct FriendItem;
struct GeneratedLootCrateItem;
struct Inbox;
struct InventoryRetrieve;
struct LumoraCard;
struct ParcelBuildingUpdateInfo;
struct PlayerAchievements;
struct PlayerInfo;
struct PlayerOutpostsRetrieve;
struct PlayerRetrieve;
struct ProfileStats;
struct QuestsRetrieve;
struct ReferralLinkRetrieve;
struct RemoveFromInboxData;
struct RetreiveNotifications;
struct SearchedPlayerItem;
struct ShopItemPurchase;
struct ShopRetrieve;
struct SpecialOffersRetrieve;
struct StartLabResearch;
struct TradeTransaction;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The routes of the player: state, base, army, inventory, shop, inbox, friends, profile, rewards.

struct IApiClientPlayerBattleSearch {
    // Takes no arguments and gives a BaseInfo, not a battle. The Get beside it in the parent is
    // the one that reads a battle, and it needs an id.
    Operation<Ref<BaseInfo>()> Get;
};

struct IApiClientPlayerBattle {
    Operation<Ref<BattleRetrieve>(std::string battleId)> Get;
    IApiClientPlayerBattleSearch Search;
};

struct IApiClientPlayerInventoryExchange {
    // The whole exchange travels in one map with one unsigned count for each item type, so 3 of
    // one item and 4 of another are two entries of the same call.
    Operation<Ref<EagleTempleExchangeTransaction>(OrderedMap<ItemTypeEnum, uint32_t> exchangedItemCounts)>
        Put;
};

struct IApiClientPlayerInventoryResourceExchange {
    Operation<Ref<ExchangeRates>()> Get;
    // The amount belongs to the output: Put(a, 10, b) asks for 10 of b and pays in a, and the
    // price is not an argument. Both item types share one enum, so the compiler accepts them in
    // the wrong order and the trade would run the other way.
    Operation<Ref<TradeTransaction>(ItemTypeEnum inputItemType, int32_t outputAmount,
                                    ItemTypeEnum outputItemType)>
        Put;
};

struct IApiClientPlayerInventoryCraft {
    Operation<Ref<CraftingTransaction>(CraftItemArgs args)> Put;
};

struct IApiClientPlayerInventory {
    Operation<Ref<InventoryRetrieve>()> Get;
    // Gives a bare string instead of the inventory, so it cannot replace Get where the items
    // themselves are needed.
    Operation<std::string()> Head;
    // Put names only an item type and returns nothing. Post takes a set of arguments and tells
    // through AppliedInventoryItem what came of it, so a caller that needs the outcome uses Post.
    Operation<void(ItemTypeEnum itemType)> Put;
    Operation<Ref<AppliedInventoryItem>(ApplyInventoryItemArgs args)> Post;
    IApiClientPlayerInventoryExchange Exchange;
    IApiClientPlayerInventoryResourceExchange ResourceExchange;
    IApiClientPlayerInventoryCraft Craft;
};

struct IApiClientPlayerBaseComplete {
    Operation<Ref<ParcelBuildingUpdateInfo>(std::string buildingId)> Put;
};

struct IApiClientPlayerBaseResources {
    // Collects for one item type, so several resources need several calls.
    Operation<Ref<CollectResourcesProduced>(ItemTypeEnum itemType)> Put;
};

struct IApiClientPlayerBaseWalls {
    // One request message covers the whole change to the walls, in contrast to Put of the base,
    // which names a single building.
    Operation<Ref<BulkWallUpdate>(BulkWallUpdateProtoRequest request)> Put;
};

struct IApiClientPlayerBaseSkins {
    Operation<void(BuildingSkinEnum buildingSkin)> Put;
};

struct IApiClientPlayerBase {
    // A new building is addressed by the lot it goes on, because it has no id yet. Later calls for
    // the same building use buildingId.
    Operation<Ref<ParcelBuildingUpdateInfo>(uint32_t lotId, ParcelBuildingCreateProtoRequest request)> Post;
    // Two unrelated actions share this verb, and the arguments choose: an id with an update
    // message changes a building, a location message alone moves the base. The second gives the
    // protocol message itself by value, not a Ref to a record, so its caller needs the header of
    // that message.
    Operation<Ref<ParcelBuildingUpdateInfo>(std::string buildingId, ParcelBuildingUpdateProtoRequest request),
              UpdateBaseLocationProtoResponse(UpdateBaseLocationProtoRequest request)>
        Put;
    IApiClientPlayerBaseComplete Complete;
    IApiClientPlayerBaseResources Resources;
    IApiClientPlayerBaseWalls Walls;
    IApiClientPlayerBaseSkins Skins;
};

struct IApiClientPlayerCitizen {
    Operation<Ref<ClaimCitizenInfo>()> Put;
};

struct IApiClientPlayerArmyTroopsRecruitComplete {
    // Takes no troop id, so the call concerns the recruitment as a whole and not a chosen troop.
    // Like the other recruitment call, it gives an Army that the caller can take as the new state.
    Operation<Ref<Army>()> Put;
};

struct IApiClientPlayerArmyTroopsRecruit {
    Operation<Ref<Army>(AddTroopsProtoRequest request)> Put;
    IApiClientPlayerArmyTroopsRecruitComplete Complete;
};

struct IApiClientPlayerArmyTroops {
    Operation<Ref<Army>(std::string troopId)> Delete;
    IApiClientPlayerArmyTroopsRecruit Recruit;
};

struct IApiClientPlayerArmySpells {
    // One operation both equips and removes: true equips the spell, false takes it off.
    Operation<void(SpellTypeEnum spellType, bool isEquipping)> Put;
};

struct IApiClientPlayerArmyFormations {
    Operation<Ref<ArmyFormationsRetrieve>()> Get;
};

struct IApiClientPlayerArmy {
    IApiClientPlayerArmyTroops Troops;
    IApiClientPlayerArmySpells Spells;
    IApiClientPlayerArmyFormations Formations;
};

struct IApiClientPlayerInBarracks {
    Operation<void(ItemTypeEnum itemType)> Put;
};

struct IApiClientPlayerProfileNickname {
    // A change of nickname brings back a PlayerInfo, but a change of avatar brings back nothing,
    // so only the first can refresh the caller's copy from its answer.
    Operation<Ref<PlayerInfo>(std::string newNickname)> Put;
};

struct IApiClientPlayerProfileAvatar {
    Operation<void(int32_t newAvatar)> Put;
};

struct IApiClientPlayerProfile {
    Operation<Ref<ProfileStats>(std::string userName, std::string notificationId)> Get;
    IApiClientPlayerProfileNickname Nickname;
    IApiClientPlayerProfileAvatar Avatar;
};

struct IApiClientPlayerRewards {
    Operation<Ref<PlayerAchievements>()> Get;
    // A reward is picked by the pair of its type and its source; neither is enough alone.
    Operation<Ref<CollectedReward>(RewardTypeEnum rewardType, RewardSourceTypeEnum rewardSourceType)> Put;
};

struct IApiClientPlayerShopSpecialOffers {
    Operation<Ref<SpecialOffersRetrieve>()> Get;
    // Special offers are named by an enum, shop items below by a string, so the two kinds of id
    // cannot be mixed up.
    Operation<void(PurchaseIdEnum purchaseId)> Put;
};

struct IApiClientPlayerShopItems {
    Operation<Ref<ShopItemPurchase>(std::string itemId)> Put;
};

struct IApiClientPlayerShop {
    Operation<Ref<ShopRetrieve>()> Get;
    IApiClientPlayerShopSpecialOffers SpecialOffers;
    IApiClientPlayerShopItems Items;
};

// Put here has the same signature as Put of the notifications themselves, so choosing the wrong
// level of the path compiles without a word. Delete exists only at this level.
struct IApiClientPlayerNotificationsIdentifier {
    Operation<void(std::string notificationId)> Put;
    Operation<void(std::string notificationId)> Delete;
};

struct IApiClientPlayerNotifications {
    Operation<Ref<RetreiveNotifications>()> Get;
    Operation<void(std::string notificationId)> Put;
    IApiClientPlayerNotificationsIdentifier Identifier;
};

struct IApiClientPlayerInboxBase {
    Operation<Ref<BaseInfo>(std::string id)> Get;
};

struct IApiClientPlayerInboxFriendRequest {
    // Approval and refusal go through the same call, and the flag decides. The empire invitation
    // works likewise, but this one also returns a FriendItem.
    Operation<Ref<FriendItem>(std::string itemId, bool isApproved)> Put;
};

struct IApiClientPlayerInboxReferral {
    Operation<void(std::string inboxItemId)> Put;
};

struct IApiClientPlayerInboxEmpireInvite {
    Operation<void(std::string itemId, bool accepted)> Put;
};

struct IApiClientPlayerInboxMerchantEvent {
    Operation<Ref<GeneratedLootCrateItem>(std::string itemId)> Put;
};

struct IApiClientPlayerInboxRewards {
    Operation<Ref<CollectInboxRewardResponse>(std::string itemId)> Put;
};

struct IApiClientPlayerInbox {
    // Takes a message even though it is a Get, so what to retrieve is described by its fields and
    // not by separate arguments.
    Operation<Ref<Inbox>(InboxRetrieveProtoRequest request)> Get;
    Operation<Ref<RemoveFromInboxData>(std::string id)> Delete;
    Operation<void(InboxItemUpdateProtoRequest request)> Put;
    IApiClientPlayerInboxBase Base;
    IApiClientPlayerInboxFriendRequest FriendRequest;
    IApiClientPlayerInboxReferral Referral;
    IApiClientPlayerInboxEmpireInvite EmpireInvite;
    IApiClientPlayerInboxMerchantEvent MerchantEvent;
    IApiClientPlayerInboxRewards Rewards;
};

struct IApiClientPlayerFriendsSearch {
    Operation<std::vector<Ref<SearchedPlayerItem>>(std::string userName)> Get;
};

struct IApiClientPlayerFriends {
    Operation<std::vector<Ref<FriendItem>>()> Get;
    // Post wants the id of a player, but Delete wants the id of an item. Both are strings, so
    // passing one for the other is not caught by the compiler.
    Operation<void(std::string playerId)> Post;
    Operation<void(std::string itemId)> Delete;
    IApiClientPlayerFriendsSearch Search;
};

struct IApiClientPlayerAlertsDeactivate {
    // Takes a list, so several alerts can be switched off in one call.
    Operation<void(std::vector<AlertTypeEnum> alertTypes)> Put;
};

struct IApiClientPlayerAlerts {
    IApiClientPlayerAlertsDeactivate Deactivate;
};

struct IApiClientPlayerAd {
    // An empty message is no body.
    Operation<Ref<AdInstance>(AdTypeEnum adType, CreateAdInstanceProtoRequest request)> Post;
};

struct IApiClientPlayerTutorial {
    Operation<void(uint32_t tutorialCheckpoint)> Put;
};

struct IApiClientPlayerGifts {
    Operation<void(GiftTypeEnum giftType)> Put;
};

struct IApiClientPlayerReferral {
    Operation<Ref<ReferralLinkRetrieve>()> Get;
    Operation<void(std::string userName)> Put;
};

struct IApiClientPlayerOutposts {
    Operation<Ref<PlayerOutpostsRetrieve>()> Get;
    // Two strings in a row: the outpost comes first, the friend second, and nothing but the order
    // tells them apart.
    Operation<void(std::string outpostId, std::string friendId)> Post;
};

struct IApiClientPlayerLumoraProfile {
    // The optional keeps a missing value distinct from an empty string, so callers must test it
    // before they read it.
    Operation<std::optional<std::string>()> Get;
};

struct IApiClientPlayerLumoraCards {
    Operation<std::vector<Ref<LumoraCard>>()> Get;
    Operation<void(std::string cardId)> Delete;
};

struct IApiClientPlayerLumora {
    IApiClientPlayerLumoraProfile Profile;
    IApiClientPlayerLumoraCards Cards;
};

struct IApiClientPlayerBannersShowAt {
    Operation<void(std::vector<std::string> bannerIdsShown)> Put;
};

struct IApiClientPlayerBanners {
    IApiClientPlayerBannersShowAt ShowAt;
};

struct IApiClientPlayerCrowns {
    // The answer is the bare number, without a record around it.
    Operation<int32_t()> Get;
};

struct IApiClientPlayerObjectivesChecked {
    Operation<void(std::vector<AchievementTypeEnum> achievementTypes)> Put;
};

struct IApiClientPlayerObjectives {
    IApiClientPlayerObjectivesChecked Checked;
};

struct IApiClientPlayerQuests {
    Operation<Ref<QuestsRetrieve>()> Get;
    Operation<Ref<ClaimQuestRewardResponse>(QuestTypeEnum questType)> Put;
};

struct IApiClientPlayerResearches {
    Operation<Ref<StartLabResearch>(ResearchTypeEnum researchType)> Post;
};

// All three verbs take just the pet type, and only Get returns something, a generated item. The
// other two give the caller no state to store.
struct IApiClientPlayerPetsFetch {
    Operation<void(PetTypeEnum petType)> Post;
    Operation<Ref<GeneratedLootCrateItem>(PetTypeEnum petType)> Get;
    Operation<void(PetTypeEnum petType)> Put;
};

struct IApiClientPlayerPetsRecharge {
    Operation<void(PetTypeEnum petType)> Put;
};

struct IApiClientPlayerPetsFeed {
    // Several foods fit in one call, with one count for each item type.
    Operation<void(PetTypeEnum petType, OrderedMap<ItemTypeEnum, int32_t> fedItemCounts)> Put;
};

struct IApiClientPlayerPetsUpgrade {
    Operation<void(PetTypeEnum petType)> Put;
};

struct IApiClientPlayerPets {
    Operation<void(PetTypeEnum petType)> Post;
    IApiClientPlayerPetsFetch Fetch;
    IApiClientPlayerPetsRecharge Recharge;
    IApiClientPlayerPetsFeed Feed;
    IApiClientPlayerPetsUpgrade Upgrade;
};

struct IApiClientPlayer {
    Operation<Ref<PlayerRetrieve>()> Get;
    IApiClientPlayerBattle Battle;
    IApiClientPlayerInventory Inventory;
    IApiClientPlayerBase Base;
    IApiClientPlayerCitizen Citizen;
    // Within this struct the names Army and Inbox mean these members and hide the records of the
    // same names. An operation added here that returns Ref<Army> has to qualify the type.
    IApiClientPlayerArmy Army;
    IApiClientPlayerInBarracks InBarracks;
    IApiClientPlayerProfile Profile;
    IApiClientPlayerRewards Rewards;
    IApiClientPlayerShop Shop;
    IApiClientPlayerNotifications Notifications;
    IApiClientPlayerInbox Inbox;
    IApiClientPlayerFriends Friends;
    IApiClientPlayerAlerts Alerts;
    IApiClientPlayerAd Ad;
    IApiClientPlayerTutorial Tutorial;
    IApiClientPlayerGifts Gifts;
    IApiClientPlayerReferral Referral;
    IApiClientPlayerOutposts Outposts;
    IApiClientPlayerLumora Lumora;
    IApiClientPlayerBanners Banners;
    IApiClientPlayerCrowns Crowns;
    IApiClientPlayerObjectives Objectives;
    IApiClientPlayerQuests Quests;
    IApiClientPlayerResearches Researches;
    IApiClientPlayerPets Pets;
};

} // namespace Palvo

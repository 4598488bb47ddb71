#pragma once

#include "api/records/base/ParcelBase.h"
#include "api/records/inventory/Resource.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Shop.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <string>
#include <vector>

// The player, and the snapshot of the player's whole state that the client starts from.
namespace Palvo::inline Api::inline Poco {

struct AlertIcon;
struct FriendItem;
struct MapEntitySummary;
struct NewFeaturePopup;
struct ParcelBuilding;
struct PlayerEmpireInfo;
struct PlayerOutpostsRetrieve;
struct ResearchStat;
struct ResourceBoostItem;

struct PlayerInfo {
    std::string Nickname;
    int32_t Avatar = 0;
    uint32_t Theme = 0;
    double CurrentPlayableRadius = 0;  // around the base, before boosts
    double PreviousPlayableRadius = 0; // before the last upgrade of the great hall
    DateTime RadiusAvailableAt;        // end of that upgrade
    std::vector<Resource> ChangeUsernameCost;
    int32_t TotalCrowns = 0;
    std::vector<Resource> LoyaltyRewards; // that wait for the player
};

struct TutorialInfo {
    std::string TutorialId; // the flow that the player is in
    uint32_t TutorialCheckpoint = 0;
};

struct PlayerSkins {
    std::vector<Poco::BaseSkinSettings> BaseSkinSettings; // on offer
    std::vector<BuildingSkinEnum> OwnedBuildingSkins;
    BuildingSkinEnum CurrentAppliedSkin{};
};

struct PlayerProduction {
    std::vector<Ref<ResourceBoostItem>> ActiveResourceBoosts;
    OrderedMap<AdTypeEnum, AdBonusTypeStats> AdBonusStats;
    DateTime GoldProductionAdBoostEndAt;
    uint32_t CitizenTaxProductionRate = 0;
    DateTime StoneProductionAdBoostEndAt;
    int32_t StoneProductionRate = 0;
    DateTime WoodProductionAdBoostEndAt;
    int32_t WoodProductionRate = 0;
};

struct PlayerResearchInfo {
    std::vector<Ref<ResearchStat>> ResearchStats;
    Ref<ResearchStat> CurrentResearchStat;
    uint32_t LabLevel = 0;
    DateTime LabLevelAvailableAt;
};

struct CollectResourcesProduced {
    std::vector<Ref<ParcelBuilding>> UpdatedBuildings;
};

// Only LatestNewFeature and PlayerBaseInfo may be empty.
struct PlayerRetrieve {
    Ref<Poco::PlayerInfo> PlayerInfo;
    Ref<Poco::GreatHallInfo> GreatHallInfo;
    Ref<Poco::TutorialInfo> TutorialInfo;
    std::vector<Ref<AlertIcon>> AlertIcons;
    std::vector<Ref<FriendItem>> Friends;
    Ref<Poco::PlayerSkins> PlayerSkins;
    Ref<NewFeaturePopup> LatestNewFeature;
    PurchasableItemsCollection PurchasableItems;
    OrderedMap<AdTypeEnum, AdBonusTypeStats> AdBonusStats;
    Ref<Poco::PlayerProduction> PlayerProduction;
    Ref<PlayerOutpostsRetrieve> PlayerOutposts;
    Ref<MapEntitySummary> PlayerBaseInfo;
    Ref<Poco::PlayerEmpireInfo> PlayerEmpireInfo;
    Ref<Poco::MoveBaseData> MoveBaseData;
    Ref<Poco::PlayerResearchInfo> PlayerResearchInfo;
};

} // namespace Palvo::inline Api::inline Poco

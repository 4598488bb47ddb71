/*
 * Builds the records about the player: sign-in tokens, achievements, quests, skins, production,
 * ads and alerts. The response to a player's retrieval is the main source: PlayerRetrieve passes
 * it whole to the conversions of its nested records, and each picks out the fields it needs.
 * Hand-written overloads split mixed lists by type or supply a text for a name that is missing;
 * the rest is declared with COPY.
 */
#include "api/records/player/Player.h"
#include "api/records/ApiRoute.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/army/Army.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Lumora.h"
#include "api/records/social/Friends.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

namespace Palvo::inline Api::inline Poco {

// Four ways of signing in or renewing end in the same record, so code that holds a PalvoJwt need
// not know which of them produced it.
COPY(PalvoJwt, GenerateJwtFromFbProtoResponse)
COPY(PalvoJwt, GenerateJwtFromGoogleProtoResponse)
COPY(PalvoJwt, GenerateJwtFromAppleProtoResponse)
COPY(PalvoJwt, GenerateJwtFromRefreshTokenProtoResponse)

COPY(Achievement, PlayerAchievementProto)
COPY(Achievement, UpdatedAchievementProto, "TierValue = UpdatedValue")
COPY(QuestItem, QuestItemProto)
COPY(QuestsRetrieve, QuestsRetrieveProtoResponse)
COPY(ClaimQuestRewardResponse, ClaimQuestRewardProtoResponse)
COPY(BannerItem, BannerItemProto)
COPY(AchievementUnlockedBannerArgs, AchievementUnlockedBannerProto)

void Convert(const RewardItemProto& message, Ref<DailyRewardData>& record) {
    // Cleared first, so a reward without daily data ends as a null reference and never keeps an
    // earlier one. Readers must be ready for null.
    record.reset();
    if (!message.DailyRewardData) return;
    record = std::make_shared<DailyRewardData>();
    // The type of the reward sits on the outer message, so it is left out here and assigned from
    // there.
    Copy<"-RewardType">(*message.DailyRewardData, *record);
    Assign(message.RewardType, record->RewardType);
}

void Convert(const RewardsRetrieveProtoResponse& message, PlayerAchievements& record) {
    Copy<"-CurrentAchievements, -Rewards">(message, record);
    for (const RewardItemProto& reward : message.Rewards) {
        // The source decides how RewardType is read: the same number is an AchievementTypeEnum for
        // an achievement and a RewardTypeEnum for a subscription. Entries from other sources are
        // dropped, and so is an achievement without its data.
        const auto source = RewardSourceTypeEnum(reward.SourceType);
        if (source == RewardSourceTypeEnum::Achievement && reward.AchievementData)
            record.CurrentAchievements.Set(AchievementTypeEnum(reward.RewardType),
                                           To<Ref<Achievement>>(*reward.AchievementData));
        else if (source == RewardSourceTypeEnum::Subscription)
            record.Rewards.Set(RewardTypeEnum(reward.RewardType), To<Ref<DailyRewardData>>(reward));
    }
}

void Convert(const PlayerRetrieveProtoResponse& message, PlayerInfo& record) {
    Copy<"Nickname = NickName, CurrentPlayableRadius = PlayableRadius, RadiusAvailableAt = GhLevelEndAt">(
        message, record);
    // Tests the message and not the record: only an absent name is replaced, and one sent as an
    // empty string stays empty.
    if (!message.NickName) record.Nickname = "Anonymous";
}

// Takes just the cost of changing the name from an update; the other fields of the record keep
// their values.
void Convert(const PlayerUpdateProtoResponse& message, PlayerInfo& record) {
    Assign(message.ChangeUsernameCost, record.ChangeUsernameCost);
}

void Convert(const PlayerRetrieveProtoResponse& message, TutorialInfo& record) {
    Copy(message, record);
    if (!message.TutorialId) record.TutorialId = "Unassigned";
}

void Convert(const PlayerRetrieveProtoResponse& message, PlayerSkins& record) {
    Copy<"BaseSkinSettings = AvailableBaseSkins, -OwnedBuildingSkins, -CurrentAppliedSkin">(message, record);
    // Owned skins come as inventory items whose value is the skin itself and not an amount: a
    // BaseSkin item with the value 4 adds skin 4. An item listed twice is added twice.
    for (const ResourceProto& item : message.UpdatedPlayerInventory)
        if (ItemTypeEnum(item.ResourceType) == ItemTypeEnum::BaseSkin)
            record.OwnedBuildingSkins.push_back(BuildingSkinEnum(item.ResourceValue));
    // The applied skin is that of the first building of type Base. Without such a building the
    // field is not touched.
    for (const BuildingProto& building : message.TileBuildings)
        if (TileEntityTypeEnum(building.BuildingType) == TileEntityTypeEnum::Base) {
            record.CurrentAppliedSkin = BuildingSkinEnum(building.BuildingSkin);
            break;
        }
}

COPY(PlayerProduction, PlayerRetrieveProtoResponse)
COPY(PlayerResearchInfo, PlayerRetrieveProtoResponse, "CurrentResearchStat?")
COPY(CollectResourcesProduced, CollectResourcesProducedProtoResponse)

COPY(AdInstance, CreateAdInstanceProtoResponse,
     "OutpostBoostStartAt = OutpostProductionBoostStartAt, OutpostBoostEndAt = OutpostProductionBoostEndAt, "
     "OutpostBoostMultiplier = OutpostProductionBoostMultiplier, PrizeWheelTransaction = *")
COPY(PrizeWheelTransaction, CreateAdInstanceProtoResponse, "-CurrentShipment")
COPY(AdBonusTypeStats, AdBonusTypeStatsProto)

COPY(NewFeaturePopup, NewFeaturePopupProto)
COPY(LumoraCard, LumoraCardProto)

void Convert(const AlertIconProto& message, AlertIcon& record) {
    record.AlertType = AlertTypeEnum(message.AlertType);
    // The time and the count go in through AlertIcon's setters, not by plain assignment.
    record.SetActiveAt(message.ActiveAt);
    record.SetAlertCount(message.AlertCount);
}

// A star hands the whole response to the nested record's own conversion, so the overloads above
// for PlayerInfo, TutorialInfo and PlayerSkins run as part of this one. A field added to one of
// those records is best mapped there, not here.
COPY(PlayerRetrieve, PlayerRetrieveProtoResponse,
     "PlayerInfo = *, GreatHallInfo = *, TutorialInfo = *, PlayerSkins = *, PlayerProduction = *, "
     "PlayerOutposts = *, PlayerEmpireInfo = *, MoveBaseData = *, PlayerResearchInfo = *")

} // namespace Palvo::inline Api::inline Poco

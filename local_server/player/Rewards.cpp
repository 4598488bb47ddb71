#include "player/Rewards.h"
#include "shop/Shop.h"
#include "social/Friends.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Empire.h"

namespace LocalServer {
namespace {

constexpr i32 PointsRequired = 60;
constexpr i32 PointsOfObjective = 20;
const TimeSpan Day = TimeSpan::FromDays(1);

u32 CountBuildings(const SavedPlayer& player, ParcelBuildingTypeEnum type) {
    return u32(std::ranges::count(player.Buildings, u32(type), &ParcelBuildingProto::ParcelBuildingType));
}

// What a player has reached of a goal.
struct Goal {
    u32 Type; // AchievementTypeEnum or QuestTypeEnum
    u32 Required;
    u32 (*Reached)(const SavedPlayer& player);
};

const Goal Objectives[] = {
    {u32(AchievementTypeEnum::HumbleAbode), 4,
     [](const SavedPlayer& player) { return CountBuildings(player, ParcelBuildingTypeEnum::House); }},
    {u32(AchievementTypeEnum::FirstResident), 14,
     [](const SavedPlayer& player) { return u32(AmountOf(player, ItemTypeEnum::Citizen)); }},
    {u32(AchievementTypeEnum::QuarterMaster), 16,
     [](const SavedPlayer& player) { return u32(player.AvailableTroops.size()); }},
    {u32(AchievementTypeEnum::GoldCoffers), 100, [](const SavedPlayer&) { return 0u; }},
};

// Each tier takes as much again, and pays as much more.
const Goal Quests[] = {
    {u32(QuestTypeEnum::AxemanArmy), 5,
     [](const SavedPlayer& player) {
         return u32(std::ranges::count(player.AvailableTroops, u32(TroopTypeEnum::Axeman),
                                       &BarrackUnitProto::UnitType));
     }},
    {u32(QuestTypeEnum::ArcherArmy), 5,
     [](const SavedPlayer& player) {
         return u32(std::ranges::count(player.AvailableTroops, u32(TroopTypeEnum::Archer),
                                       &BarrackUnitProto::UnitType));
     }},
    {u32(QuestTypeEnum::TurretThrasaher), 10, [](const SavedPlayer&) { return 0u; }},
};

// Those of every day, and what a trial has added.
std::vector<Goal> ObjectivesOf(const SavedRewards& rewards) {
    std::vector<Goal> goals(std::begin(Objectives), std::end(Objectives));
    for (const u32 type : rewards.AddedObjectives)
        goals.push_back({type, 1, [](const SavedPlayer&) { return 0u; }});
    return goals;
}

// The player's objectives, renewed if their day is over.
SavedRewards& RewardsOf(SavedPlayer& player, DateTime now) {
    if (!player.Rewards) player.Rewards.emplace();
    SavedRewards& rewards = *player.Rewards;
    if (rewards.ObjectivesResetAt > now) return rewards;
    rewards.Growths.clear();
    rewards.CheckedObjectives.clear();
    rewards.AddedObjectives.clear();
    rewards.AnnouncedObjectives.clear();
    for (const Goal& goal : Objectives) // what was reached before is no news
        if (goal.Reached(player) >= goal.Required) rewards.AnnouncedObjectives.push_back(goal.Type);
    rewards.ObjectivesActiveAt = now;
    rewards.ObjectivesResetAt = now.Date() + Day;
    return rewards;
}

PlayerAchievementProto Shown(const Goal& goal, const SavedPlayer& player, const SavedRewards& rewards,
                             DateTime now) {
    PlayerAchievementProto shown;
    shown.CurrentTier = 1;
    shown.TierValue = goal.Reached(player);
    shown.TieredTasks = {{1, goal.Required}};
    shown.TieredRewards = {{1, {{u32(ItemTypeEnum::ObjectivePoint), PointsOfObjective, 0}}}};
    for (const SavedGrowth& growth : rewards.Growths) {
        if (growth.Objective != goal.Type) continue;
        if (growth.At <= now) {
            shown.TierValue += growth.By;
        } else {
            shown.UpdateValueAt = growth.At;
            shown.ValueToAdd = i32(growth.By);
        }
    }
    shown.TierValue = std::min(shown.TierValue, goal.Required);
    return shown;
}

bool AreActive(const SavedRewards& rewards, DateTime now) { return rewards.ObjectivesActiveAt <= now; }

i32 PointsOf(const SavedPlayer& player, const SavedRewards& rewards, DateTime now) {
    i32 points = 0;
    if (!AreActive(rewards, now)) return points;
    for (const Goal& goal : ObjectivesOf(rewards))
        if (Shown(goal, player, rewards, now).TierValue >= goal.Required) points += PointsOfObjective;
    return points;
}

RewardItemProto DailyReward(const SavedRewards& rewards) {
    RewardItemProto item;
    item.RewardType = u32(RewardTypeEnum::BuilderPass);
    item.SourceType = u32(RewardSourceTypeEnum::Subscription);
    item.DailyRewardData.emplace();
    item.DailyRewardData->CanCollectAt = rewards.DailyRewardAt;
    item.DailyRewardData->ResourceRewards = {{u32(ItemTypeEnum::Rune), 10, 0}};
    return item;
}

void RetrieveRewards(Call& call, RewardsRetrieveProtoResponse& response) {
    const SavedRewards& rewards = RewardsOf(call.Player, call.Now);
    response.ObjectivesActiveAt = rewards.ObjectivesActiveAt;
    response.ObjectivesResetAt = rewards.ObjectivesResetAt;
    response.ObjectivesChecked = rewards.CheckedObjectives;
    response.ObjectivePointsRequired = PointsRequired;
    if (HasBuilderPass(call.Player, call.Now)) response.Rewards.push_back(DailyReward(rewards));
    response.TotalObjectivePoints = PointsOf(call.Player, rewards, call.Now);
    if (!AreActive(rewards, call.Now)) return;
    for (const Goal& goal : ObjectivesOf(rewards)) {
        RewardItemProto item;
        item.RewardType = goal.Type;
        item.SourceType = u32(RewardSourceTypeEnum::Achievement);
        item.AchievementData = Shown(goal, call.Player, rewards, call.Now);
        response.Rewards.push_back(item);
    }
}

void CollectDailyReward(Call& call, SavedRewards& rewards, CollectRewardProtoRepsonse& response) {
    if (!HasBuilderPass(call.Player, call.Now) || rewards.DailyRewardAt > call.Now)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    rewards.DailyRewardAt = call.Now + Day;
    Give(call.Player, ItemTypeEnum::Rune, 10);
    response.UpdatedDailyRewards = {DailyReward(rewards)};
}

// That of the builder pass, or the prize for the points of the day: the next objectives begin with the next
// day.
void Collect(Call& call, CollectRewardProtoRepsonse& response) {
    SavedRewards& rewards = RewardsOf(call.Player, call.Now);
    if (call.From.Number("reward") == int64_t(RewardTypeEnum::BuilderPass))
        return CollectDailyReward(call, rewards, response);
    if (PointsOf(call.Player, rewards, call.Now) < PointsRequired)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    rewards.ObjectivesActiveAt = rewards.ObjectivesResetAt;
    response.ObjectiveResourceRewards = {{u32(ItemTypeEnum::Rune), 25, 0}};
    Give(call.Player, ItemTypeEnum::Rune, 25);
    response.ObjectivesActiveAt = rewards.ObjectivesActiveAt;
    response.ObjectivesResetAt = rewards.ObjectivesResetAt;
    response.ObjectivePointsRequired = PointsRequired;
}

void CheckObjectives(Call& call, UpdateObjectivesCheckedProtoResponse&) {
    std::vector<u32>& checked = RewardsOf(call.Player, call.Now).CheckedObjectives;
    for (const u32 type : call.Body<UpdateObjectivesCheckedProtoRequest>().ObjectiveTypes)
        if (!std::ranges::count(checked, type)) checked.push_back(type);
}

QuestItemProto ShownQuest(const Goal& goal, const SavedPlayer& player) {
    const u32* claimed = player.Rewards ? player.Rewards->ClaimedQuestTiers.Find(goal.Type) : nullptr;
    QuestItemProto shown;
    shown.QuestType = goal.Type;
    shown.Tier = (claimed ? *claimed : 0) + 1;
    shown.RequiredValue = i32(goal.Required * shown.Tier);
    shown.TierValue = std::min(i32(goal.Reached(player)), shown.RequiredValue);
    shown.IsRewardClaimable = shown.TierValue == shown.RequiredValue;
    shown.Order = i32(&goal - Quests);
    shown.ResourceRewards = {{u32(ItemTypeEnum::Rune), i32(5 * shown.Tier), 0}};
    return shown;
}

void RetrieveQuests(Call& call, QuestsRetrieveProtoResponse& response) {
    for (const Goal& goal : Quests) response.Quests.push_back(ShownQuest(goal, call.Player));
}

void ClaimQuest(Call& call, ClaimQuestRewardProtoResponse& response) {
    const auto goal = std::ranges::find(Quests, u32(call.From.Number("quest")), &Goal::Type);
    if (goal == std::end(Quests)) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const QuestItemProto quest = ShownQuest(*goal, call.Player);
    if (!quest.IsRewardClaimable) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    RewardsOf(call.Player, call.Now).ClaimedQuestTiers.Set(goal->Type, quest.Tier);
    Give(call.Player, ItemTypeEnum::Rune, quest.ResourceRewards[0].ResourceValue);
    response.UpdatedQuests = {ShownQuest(*goal, call.Player)};
}

// What the game promises for an opinion.
void GiveGift(Call& call, ApplyGiftProtoResponse&) {
    if (call.From.Number("gift") == int64_t(GiftTypeEnum::FeedbackReward))
        Give(call.Player, ItemTypeEnum::Rune, 30);
}

} // namespace

void CountObjectivePoints(SavedPlayer& player, DateTime now) {
    for (TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(ItemTypeEnum::ObjectivePoint)) {
            resource.ResourceValue = PointsOf(player, RewardsOf(player, now), now);
            resource.MaxCapacityValue = PointsRequired;
        }
}

std::vector<BannerItemProto> TakeBanners(SavedPlayer& player, DateTime now) {
    SavedRewards& rewards = RewardsOf(player, now);
    std::vector<BannerItemProto> banners;
    if (!AreActive(rewards, now)) return banners;
    for (const Goal& goal : ObjectivesOf(rewards)) {
        if (Shown(goal, player, rewards, now).TierValue < goal.Required ||
            std::ranges::count(rewards.AnnouncedObjectives, goal.Type))
            continue;
        rewards.AnnouncedObjectives.push_back(goal.Type);
        BannerItemProto& banner = banners.emplace_back();
        banner.BannerId = "objective-" + std::to_string(goal.Type);
        banner.BannerType = u32(BannerTypeEnum::AchievementUnlocked);
        banner.ShowBannerAt = now;
        banner.AchievementUnlocked.emplace();
        banner.AchievementUnlocked->AchievementType = goal.Type;
        banner.AchievementUnlocked->TierUnlocked = 3; // the only one has all stars
        banner.AchievementUnlocked->ObjectivePointsRewarded = PointsOfObjective;
        banner.AchievementUnlocked->ObjectiveValueRequired = i32(goal.Required);
    }
    return banners;
}

void WelcomeBack(SavedPlayer& player, DateTime now) {
    const DateTime before = std::exchange(player.SeenAt, now), due = before + TimeSpan::FromHours(20);
    constexpr u32 gift = u32(AlertTypeEnum::RecievedLoyaltyRewards);
    if (before != DateTime() && due < now && player.TutorialCheckpoint == LastCheckpoint &&
        !std::ranges::count(player.Badges, gift, &AlertIconProto::AlertType))
        AddBadge(player, AlertTypeEnum(gift), due);
}

void AddRewardRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/rewards", RetrieveRewards);
    routes.On("PUT", "api/player/rewards/{reward}", Collect);
    routes.On("PUT", "api/player/objectives/checked", CheckObjectives);
    routes.On("GET", "api/player/quests", RetrieveQuests);
    routes.On("PUT", "api/player/quests/{quest}", ClaimQuest);
    routes.On("PUT", "api/player/gifts/{gift}", GiveGift);
}

void ControlRewards(SavedPlayer& player, const Arguments& wishes, DateTime now) {
    const auto number = [&](const char* name) { return std::atoi(ValueOf(wishes, name).c_str()); };
    if (const auto type = Palvo::Parse<AchievementTypeEnum>(ValueOf(wishes, "grow")))
        RewardsOf(player, now)
            .Growths.push_back(
                {u32(*type), now + TimeSpan::FromSeconds(number("in")), u32(std::max(0, number("by")))});
    if (const auto type = Palvo::Parse<AchievementTypeEnum>(ValueOf(wishes, "goal")))
        RewardsOf(player, now).AddedObjectives.push_back(u32(*type));
}

} // namespace LocalServer

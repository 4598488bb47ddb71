#include "player/Rewards.h"
#include "army/Battles.h"
#include "player/Objectives.h"
#include "shop/Shop.h"
#include "social/Friends.h"
#include "world/Calendar.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Empire.h"

namespace LocalServer {
namespace {

// Each tier takes as much again, and pays as much more.
struct Goal {
    QuestTypeEnum Type;
    u32 Required;
} const Quests[] = {
    {QuestTypeEnum::AxemanArmy, 5}, {QuestTypeEnum::ArcherArmy, 5}, {QuestTypeEnum::TurretThrasaher, 10}};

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
    const SavedRewards& rewards = RewardsOf(call.Game, call.Player, call.Now);
    response.ObjectivesActiveAt = rewards.ObjectivesActiveAt;
    if (!rewards.Objectives.empty()) response.ObjectivesResetAt = rewards.ObjectivesResetAt;
    response.ObjectivesChecked = rewards.CheckedObjectives;
    response.ObjectivePointsRequired = ObjectivePointsRequired;
    response.TotalObjectivePoints = ObjectivePointsOf(rewards, call.Now);
    response.Rewards = ShownObjectives(rewards, call.Now);
    if (HasBuilderPass(call.Player, call.Now)) response.Rewards.push_back(DailyReward(rewards));
}

void CollectDailyReward(Call& call, SavedRewards& rewards, CollectRewardProtoRepsonse& response) {
    if (!HasBuilderPass(call.Player, call.Now) || rewards.DailyRewardAt > call.Now)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    rewards.DailyRewardAt = EndOfDay(call.Game, call.Now);
    Give(call.Player, ItemTypeEnum::Rune, 10);
    response.UpdatedDailyRewards = {DailyReward(rewards)};
}

// That of the builder pass, or the prize for the points of the day: the next objectives begin with the next
// day.
void Collect(Call& call, CollectRewardProtoRepsonse& response) {
    SavedRewards& rewards = RewardsOf(call.Game, call.Player, call.Now);
    if (call.From.Number("reward") == int64_t(RewardTypeEnum::BuilderPass))
        return CollectDailyReward(call, rewards, response);
    if (ObjectivePointsOf(rewards, call.Now) < ObjectivePointsRequired)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    rewards.ObjectivesActiveAt = rewards.ObjectivesResetAt;
    response.ObjectiveResourceRewards = {{u32(ItemTypeEnum::Rune), 25, 0}};
    Give(call.Player, ItemTypeEnum::Rune, 25);
    response.ObjectivesActiveAt = rewards.ObjectivesActiveAt;
    response.ObjectivesResetAt = rewards.ObjectivesResetAt;
    response.ObjectivePointsRequired = ObjectivePointsRequired;
}

void CheckObjectives(Call& call, UpdateObjectivesCheckedProtoResponse&) {
    std::vector<u32>& checked = RewardsOf(call.Game, call.Player, call.Now).CheckedObjectives;
    for (const u32 type : call.Body<UpdateObjectivesCheckedProtoRequest>().ObjectiveTypes)
        if (!std::ranges::count(checked, type)) checked.push_back(type);
}

QuestItemProto ShownQuest(const Goal& goal, SavedPlayer& player) {
    const u32* claimed = player.Rewards ? player.Rewards->ClaimedQuestTiers.Find(u32(goal.Type)) : nullptr;
    QuestItemProto shown;
    shown.QuestType = u32(goal.Type);
    shown.Tier = (claimed ? *claimed : 0) + 1;
    shown.RequiredValue = i32(goal.Required * shown.Tier);
    shown.TierValue = std::min(i32(FightsOf(player).Deeds[u32(goal.Type)]), shown.RequiredValue);
    shown.IsRewardClaimable = shown.TierValue == shown.RequiredValue;
    shown.Order = i32(&goal - Quests);
    shown.ResourceRewards = {{u32(ItemTypeEnum::Rune), i32(5 * shown.Tier), 0}};
    return shown;
}

void RetrieveQuests(Call& call, QuestsRetrieveProtoResponse& response) {
    response.Quests = QuestsOf(call.Player);
}

void ClaimQuest(Call& call, ClaimQuestRewardProtoResponse& response) {
    const auto goal = std::ranges::find(Quests, QuestTypeEnum(call.From.Number("quest")), &Goal::Type);
    if (goal == std::end(Quests)) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const QuestItemProto quest = ShownQuest(*goal, call.Player);
    if (!quest.IsRewardClaimable) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    RewardsOf(call.Game, call.Player, call.Now).ClaimedQuestTiers.Set(u32(goal->Type), quest.Tier);
    Give(call.Player, ItemTypeEnum::Rune, quest.ResourceRewards[0].ResourceValue);
    response.UpdatedQuests = {ShownQuest(*goal, call.Player)};
}

// What the game promises for an opinion.
void GiveGift(Call& call, ApplyGiftProtoResponse&) {
    if (call.From.Number("gift") == int64_t(GiftTypeEnum::FeedbackReward))
        Give(call.Player, ItemTypeEnum::Rune, 30);
}

} // namespace

std::vector<QuestItemProto> QuestsOf(SavedPlayer& player) {
    std::vector<QuestItemProto> quests;
    for (const Goal& goal : Quests) quests.push_back(ShownQuest(goal, player));
    return quests;
}

void SettleQuests(SavedPlayer& player, DateTime now) {
    if (player.TutorialCheckpoint != LastCheckpoint) return;
    const std::vector<QuestItemProto> quests = QuestsOf(player);
    if (std::ranges::none_of(quests, &QuestItemProto::IsRewardClaimable))
        return RemoveBadges(player, {AlertTypeEnum::QuestPrizeUnlocked});
    for (const QuestItemProto& quest : quests) {
        u32& told = FightsOf(player).ToldQuestTiers[quest.QuestType];
        if (quest.IsRewardClaimable && std::exchange(told, quest.Tier) != quest.Tier)
            AddBadge(player, AlertTypeEnum::QuestPrizeUnlocked, now);
    }
}

void WelcomeBack(const Call& call) {
    SavedPlayer& player = call.Player;
    const DateTime before = std::exchange(player.SeenAt, call.Now);
    constexpr u32 gift = u32(AlertTypeEnum::RecievedLoyaltyRewards);
    if (before != DateTime() && DayOf(call.Game, before) < DayOf(call.Game, call.Now) &&
        player.TutorialCheckpoint == LastCheckpoint &&
        !std::ranges::count(player.Badges, gift, &AlertIconProto::AlertType))
        // Due since then, so that a client whose clock is still slow shows it at once.
        AddBadge(player, AlertTypeEnum(gift), before);
}

void AddRewardRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/rewards", RetrieveRewards);
    routes.On("PUT", "api/player/rewards/{reward}", Collect);
    routes.On("PUT", "api/player/objectives/checked", CheckObjectives);
    routes.On("GET", "api/player/quests", RetrieveQuests);
    routes.On("PUT", "api/player/quests/{quest}", ClaimQuest);
    routes.On("PUT", "api/player/gifts/{gift}", GiveGift);
}

void ControlRewards(const World& world, SavedPlayer& player, const Arguments& wishes, DateTime now) {
    const auto number = [&](const char* name) { return std::atoi(ValueOf(wishes, name).c_str()); };
    if (const auto type = Palvo::Parse<AchievementTypeEnum>(ValueOf(wishes, "grow")))
        RewardsOf(world, player, now)
            .Growths.push_back(
                {u32(*type), now + TimeSpan::FromSeconds(number("in")), u32(std::max(0, number("by")))});
    if (const auto type = Palvo::Parse<AchievementTypeEnum>(ValueOf(wishes, "goal")))
        RewardsOf(world, player, now).Objectives.push_back({u32(*type), 1, 0});
}

} // namespace LocalServer

/*
 * Keeps the row of one objective in step with its achievement record. The constructor fills the
 * row, then listens for updates and takes those of its own type. A record goes through
 * SetAchievement, which picks the tier to show and derives goal, reward and description from it.
 * The name is looked up separately, and again only while it is missing. What the player does on
 * the card is passed on to the guides, the notices or the achievements.
 */
#include "screens/events/TaskListEntryViewModel.h"

#include "api/records/events/Achievements.h"
#include "core/Log.h"
#include "foundation/IntExtensions.h"
#include "foundation/contracts/ITextAssetBundleUpdateService.h"
#include "screens/events/IObjectiveGuideService.h"
#include "stores/events/IAchievementsProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

TaskListEntryViewModel::TaskListEntryViewModel(AchievementTypeEnum type, const Ref<Achievement>& achievement,
                                               const Needs& needs)
    : _type(type), _needs(needs) {
    // This comes first because LookUpName reads the stored record.
    SetAchievement(achievement);
    LookUpName();
    SetHasGuide(needs.Guides.ObjectiveGuideAvailable(type));
    needs.Achievements.OnAchievementUpdated.Subscribe(
        this, [this](AchievementTypeEnum updated, const Ref<Achievement>& newer) {
            if (updated != _type) return;
            SetAchievement(newer);
            if (_isNameMissing) LookUpName();
        });
}

uint32_t TaskListEntryViewModel::Priority() const { return _achievement->Priority; }

QString TaskListEntryViewModel::GetTaskProgressText() const {
    return QString("%1/%2").arg(GetTaskValue()).arg(GetTaskGoal());
}

bool TaskListEntryViewModel::GetTaskComplete() const { return GetTaskValue() >= GetTaskGoal(); }

void TaskListEntryViewModel::SetAchievement(const Ref<Achievement>& achievement) {
    _achievement = achievement;
    const uint32_t reached = achievement->CurrentTier;
    SetIsMaxed(achievement->IsMaxTier());
    SetCanCollect(achievement->CanCollect());
    SetStarsLit(int(reached));
    SetStars(int(achievement->TieredTasks.Count()));
    // A tier that waits to be collected, or the last one, stays on show; otherwise the row moves
    // on to the next. With goals 10, 50 and 100 and CurrentTier 1, the goal is 10 while it can be
    // collected and 50 afterwards.
    const uint32_t shownTier = GetIsMaxed() || GetCanCollect() ? reached : reached + 1;
    // Without an entry for that tier the former goal stays, which is 0 in a new row.
    if (const uint32_t* goal = achievement->TieredTasks.Find(shownTier)) SetTaskGoal(int(*goal));
    SetTaskValue(int(achievement->TierValue));
    // Both are computed from value and goal, so they are announced once the two are set.
    OnPropertyChanged("TaskProgressText");
    OnPropertyChanged("TaskComplete");
    const std::vector<Resource>* rewards = achievement->TieredRewards.Find(shownTier);
    if (rewards && !rewards->empty()) {
        SetRewardType(int(rewards->front().ResourceType));
        SetRewardAmount(rewards->front().ResourceValue);
    }
    LookUpDescription();
}

void TaskListEntryViewModel::LookUpName() {
    const uint32_t* goal = _achievement->TieredTasks.Find(_achievement->CurrentTier);
    // The name counts by CurrentTier, not by the tier on show. Tier 0 has no entry in the usual
    // numbering from 1, so it falls back to 1 and the singular key.
    const uint32_t count = goal ? *goal : 1;
    const bool isOrdinal = _achievement->ValueTextType == ValueTextTypeEnum::Ordinal;
    const TextWithArgs key("Achievement." + std::to_string(int32_t(_type)) + (count < 2 ? ".Singular" : ""),
                           {isOrdinal ? IntExtensions::ToOrdinal(count) : std::to_string(count)});
    // Cleared before the lookup starts, so an update that comes in meanwhile does not start a
    // second one.
    _isNameMissing = false;
    // A failed lookup asks for newer texts and tries once more. If that fails too, the type's own
    // name is split into words, as in "Humble Abode", and the flag lets the next update try again.
    _needs.Texts.GetText(key)
        .Catch(this,
               [this, key](const std::exception&) { // newer texts may have it
                   return _needs.TextUpdates.TryUpdate().Then(
                       this, [this, key] { return _needs.Texts.GetText(key); });
               })
        .Catch(this,
               [this](const std::exception&) {
                   _isNameMissing = true;
                   return ToWords(ToString(_type));
               })
        .Then(this, [this](const std::string& name) { SetTaskName(QString::fromStdString(name)); });
}

void TaskListEntryViewModel::LookUpDescription() {
    if (GetTaskGoal() == 0 || _type == AchievementTypeEnum{}) return;
    const TextWithArgs key("Achievement." + std::to_string(int32_t(_type)) +
                               (GetTaskGoal() < 2 ? ".Description.Singular" : ".Description"),
                           {std::to_string(GetTaskGoal())});
    GetTextOr(_needs.Texts, this, key, "").Then(this, [this](const std::string& text) {
        SetTaskDescription(QString::fromStdString(text));
    });
}

void TaskListEntryViewModel::OnObjectiveCardCompleted() {
    _needs.Achievements.CheckAchievements({_type}).Catch(this, [](const std::exception& error) {
        Log::Exception(error, "TaskListEntryViewModel.OnObjectiveCardCompleted");
    });
    // Raised without waiting for the check above, whose failure is only logged.
    OnSeenCompleted.Raise(*this);
}

void TaskListEntryViewModel::OnObjectiveCardTapped() {
    _needs.Notices.Show("ObjectiveGuide.Default", "Finish this objective to get one step closer the prize!");
}

void TaskListEntryViewModel::OnInfoButtonPressed() { _needs.Guides.CreateObjectiveGuide(_type); }

} // namespace Palvo

#include "moc_TaskListEntryViewModel.cpp"

#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class AchievementTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct Achievement;
}

namespace Palvo {

class ErrorNotices;
class IAchievementsProvider;
class IObjectiveGuideService;
class ITextAssetBundleUpdateService;
class ITextProvider;

// One of today's objectives: what it asks for, how far the player is, and what it pays.
class TaskListEntryViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, IsMaxed, false)
    PROPERTY(bool, CanCollect, false)
    QUIET_PROPERTY(QString, TaskName)
    PROPERTY(QString, TaskDescription)
    QUIET_PROPERTY(int, TaskValue, 0)
    QUIET_PROPERTY(int, TaskGoal, 0)
    COMPUTED(QString, TaskProgressText)
    COMPUTED(bool, TaskComplete)
    QUIET_PROPERTY(int, StarsLit, 0) // a star a tier
    QUIET_PROPERTY(int, Stars, 1)
    QUIET_PROPERTY(int, RewardType, 0) // ItemTypeEnum
    QUIET_PROPERTY(int, RewardAmount, 0)
    QUIET_PROPERTY(bool, HasGuide, false)
public:
    struct Needs {
        IAchievementsProvider& Achievements;
        ITextProvider& Texts;
        ITextAssetBundleUpdateService& TextUpdates;
        ErrorNotices& Notices;
        IObjectiveGuideService& Guides;
    };
    TaskListEntryViewModel(AchievementTypeEnum type, const Ref<Achievement>& achievement, const Needs& needs);

    Event<TaskListEntryViewModel&> OnSeenCompleted; // it can go
    uint32_t Priority() const;

    Q_INVOKABLE void OnObjectiveCardCompleted(); // the view has celebrated it
    Q_INVOKABLE void OnObjectiveCardTapped();
    Q_INVOKABLE void OnInfoButtonPressed(); // leads to where it is done

private:
    void SetAchievement(const Ref<Achievement>& achievement);
    void LookUpName();
    void LookUpDescription();

    const AchievementTypeEnum _type;
    const Needs _needs;
    Ref<Achievement> _achievement;
    bool _isNameMissing = false;
};

} // namespace Palvo

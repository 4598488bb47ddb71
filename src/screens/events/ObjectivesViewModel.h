#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "screens/events/TaskListEntryViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class ErrorNotices;
class IAlertIconService;
class ILootCrateItemProvider;
class IPlayerInventory;
class Navigator;
class ObjectiveButtonViewModel;

// Today's objectives, and the chest that their points open.
class ObjectivesViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, CurrentObjectivePoints, 0)
    OWN_PROPERTY(int, RequiredObjectivePoints, 0)
    COMPUTED(double, PercentageComplete) // from 0 to 1
    COMPUTED(QString, ObjectivesText)
    COMPUTED(bool, CanCollectReward)
    QUIET_PROPERTY(Palvo::DateTime, AchievementsActiveAt) // in the future while the next ones are awaited
    COMPUTED(double, SecondsUntilActive)
    QUIET_PROPERTY(Palvo::DateTime, AchievementsResetAt) // never set: they stay
    COMPUTED(double, SecondsLeft)                        // until the next ones; 0 if none are due
    OWNED_ROWS(TaskListEntryViewModel, TaskList)
    LOADED_BY(_loading)
public:
    struct Needs {
        IAchievementsProvider& Achievements;
        IPlayerInventory& Inventory;
        ILootCrateItemProvider& Crates;
        ErrorNotices& Notices;
        IAlertIconService& Alerts;
        ObjectiveButtonViewModel& Button;
        Palvo::Navigator& Navigator;
        TaskListEntryViewModel::Needs& Rows;
    };
    explicit ObjectivesViewModel(const Needs& needs);

    void OnOpened();
    void Setup();
    Q_INVOKABLE void OnObjectiveAwardPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    using Achievements = OrderedMap<AchievementTypeEnum, Ref<Achievement>>;
    void ShowPeriod();
    Promise<> ListAchievements(const Achievements& all);
    void Add(AchievementTypeEnum type, const Ref<Achievement>& achievement);
    void Remove(TaskListEntryViewModel& entry);
    void SetPoints(const Resource& points);
    Promise<> FetchAgainIfMissing();

    const Needs _needs;
    Scope _listing; // a newer list takes the place of one that is still asked for
};

} // namespace Palvo

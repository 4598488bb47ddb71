#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class IPlayerInventory;
class ITextProvider;
class Navigator;

// Opens today's objectives, and fills as they are reached.
class ObjectiveButtonViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::AlertIconViewModel* ObjectiveButtonAlertIcon READ GetObjectiveButtonAlertIcon CONSTANT)
    OWN_PROPERTY(int, TotalObjectives, 0) // points that the prize takes
    OWN_PROPERTY(int, ObjectivesCompleted, 0)
    COMPUTED(bool, Completed)
    COMPUTED(double, PercentageComplete) // from 0 to 1
    COMPUTED(QString, ObjectivesText)
public:
    ObjectiveButtonViewModel(IPlayerInventory& inventory, ITextProvider& texts, Navigator& navigator,
                             const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

    AlertIconViewModel* GetObjectiveButtonAlertIcon() const { return _alertIcon.get(); }
    void Setup(const Resource& objectivePoints);
    Q_INVOKABLE void OnClicked();

private:
    Navigator& _navigator;
    const Owned<AlertIconViewModel> _alertIcon;
    QString _claimText = "CLAIM";
};

} // namespace Palvo

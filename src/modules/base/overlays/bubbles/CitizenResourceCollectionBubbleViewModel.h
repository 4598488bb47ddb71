#pragma once

#include "core/DateTime.h"
#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"

#include <optional>

namespace Palvo {

class CitizenCollectionViewModel;
class IGreatHallProvider;
class ITutorialService;
struct OnLocalResourcesCollectedSignal;

// Floats over the houses while a citizen waits to move in.
class CitizenResourceCollectionBubbleViewModel final : public BuildingBubbleViewModel {
    Q_OBJECT
public:
    struct Needs {
        Basics Bubble;
        IGreatHallProvider& GreatHall;
        CitizenCollectionViewModel& Collection;
        ITutorialService& Tutorial;
        OnLocalResourcesCollectedSignal& LocallyCollected;
    };
    explicit CitizenResourceCollectionBubbleViewModel(const Needs& needs);

    Q_INVOKABLE void OnCollectButtonPressed();

protected:
    bool IsDue() const override;

private:
    void OnAvailable(DateTime at);

    const Needs _needs;
    std::optional<DateTime> _nextCitizenAvailableAt;
};

} // namespace Palvo

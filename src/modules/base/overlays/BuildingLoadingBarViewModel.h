#pragma once

#include "ui/overlays/WorldOverlays.h"

#include "core/DateTime.h" // not first: moc trips over <compare>

namespace Palvo {

class IBaseProvider;
class ITime;

// Tells over a building how far its construction is. It goes by itself when that is over.
class BuildingLoadingBarViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    PROPERTY(bool, IsShowing, true)
    QUIET_PROPERTY(bool, WaitingForTime, true)
    OWN_PROPERTY(QString, TimeLeftText) // a text in place of the countdown stays
    COMPUTED(float, PercentageComplete)
public:
    BuildingLoadingBarViewModel(DateTime startTime, DateTime finishTime, WorldOverlays& overlays,
                                IBaseProvider& baseProvider, ITime& time);

    void SetStartTime(DateTime startTime) { _startTime = startTime; }
    void SetFinishTime(DateTime finishTime) { _finishTime = finishTime; }

protected:
    void Update() override;

private:
    void RefreshTimeLeft();

    IBaseProvider& _baseProvider;
    ITime& _time;
    DateTime _startTime;
    DateTime _finishTime;
    float _checkTime = 1;
    mutable float _lastPercentageComplete = 0;
    bool _hasOwnText = false;
};

} // namespace Palvo

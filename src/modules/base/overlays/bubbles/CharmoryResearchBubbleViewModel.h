#pragma once

#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
struct BattleEnterSignal;

// Floats over the charmory when a charm can be learned, or has been.
class CharmoryResearchBubbleViewModel final : public BuildingBubbleViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsCompletedResearch, false)
public:
    struct Needs {
        Basics Bubble;
        BaseViewStateSignal& StateSignal;
        IAlertIconService& AlertIcons;
    };
    explicit CharmoryResearchBubbleViewModel(const Needs& needs);

    Q_INVOKABLE void OnBubbleButtonPressed();

protected:
    bool IsDue() const override { return HasAlerts(); }
    void OnAlertsChanged() override;

private:
    BaseViewStateSignal& _stateSignal;
    IAlertIconService& _alertIcons;
};

// Tells over a building of a foreign base how many charms its owner has learned for it.
class CharmRankViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, CharmRank, 0)
    QUIET_PROPERTY(bool, IsFadedOut, false) // in a battle
public:
    CharmRankViewModel(WorldOverlays& overlays, BattleEnterSignal& battleEnter);
};

} // namespace Palvo

#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ResearchStat;
}

namespace Palvo {

class BaseViewStateSignal;
class IBaseProvider;
class ILabResearchService;
struct CharmEntrySelectedSignal;

// One charm of the tree.
class CharmEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ResearchType, 0)
    QUIET_PROPERTY(QString, TierNumeral)
    QUIET_PROPERTY(int, Cost, 0) // in training scrolls
    QUIET_PROPERTY(bool, PlayCompletedEffect, false)
    QUIET_PROPERTY(bool, FinishedResearching, false)
    QUIET_PROPERTY(bool, IsResearching, false)
    QUIET_PROPERTY(bool, IsLockedByLabLevel, false)
    QUIET_PROPERTY(bool, IsPrevResearchComplete, false)
    COMPUTED(bool, IsAvailable)
    COMPUTED(bool, IsGrayedOut)
    COMPUTED(bool, ShouldShowPrice)
    COMPUTED(float, FillPercentage) // what is left of a research that runs
    COMPUTED(double, SecondsLeft)
public:
    struct Needs {
        BaseViewStateSignal& StateSignal;
        IBaseProvider& BaseProvider;
        CharmEntrySelectedSignal& Selected;
        ILabResearchService& Researches;
    };
    CharmEntryViewModel(const Ref<ResearchStat>& research, bool isNewlyCompleted, const Needs& needs);

    Q_INVOKABLE void OnButtonPressed();
    Q_INVOKABLE void OnCompletionAnimationFinish() { SetPlayCompletedEffect(false); }

private:
    const Needs _needs;
    const Ref<ResearchStat> _research;
};

// The charms of one tier, and how the lines lead to them.
class CharmTierEntryViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(CharmEntryViewModel, Charms)
    PROPERTY(int, CharmsAbove, 0)
    PROPERTY(bool, HasChild, false) // the tree goes on below
};

} // namespace Palvo

#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class ITextProvider;
enum class StatTypeEnum : int32_t;

// A figure of a building: what it is now, what the upgrade adds, and how near both are to the highest level.
class UpgradeStatsViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(int, StatType)
    COMPUTED(QString, StatString)
    COMPUTED(float, CurrentStatPercentFull)
    COMPUTED(float, NextStatPercentFull)
public:
    struct Figures {
        float Current = 0;
        float Next = 0; // 0 if there is no upgrade to show
        float Max = 0;
    };
    UpgradeStatsViewModel(ITextProvider& textProvider, StatTypeEnum statType, Figures figures);

    const Figures& Stats() const { return _figures; }
    void SetBoostedRate(double rate); // shown in place of the present figure

private:
    const StatTypeEnum _statType;
    const Figures _figures;
    double _boostedRate = 0;
    QString _label;
};

} // namespace Palvo

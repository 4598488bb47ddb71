/*
 * Formats one figure of a building as a line of text and as two shares for its bars. The figures
 * are fixed at construction, while the label and a boosted rate may come later; each of these
 * announces StatString so that the view reads the line again.
 */
#include "modules/base/screens/upgrade/UpgradeStatsViewModel.h"

#include "api/EnumExtensions.h"
#include "foundation/DecimalExtensions.h"
#include "foundation/contracts/ITextProvider.h"
#include "ui/Texts.h"

#include <QLocale>

#include <cmath>

namespace Palvo {
namespace {

// By their numbers.
constexpr const char* FallbackLabels[] = {"Hit Points",    "Range",         "Damage",        "Attack Speed",
                                          "Splash Radius", "Gold Capacity", "Wood Capacity", "Stone Capacity",
                                          "Not needed",    "Citizens",      "Army Capacity", "Max Unit Level",
                                          "Rate (hr)",     "Rate (hr)",     "Rate (hr)",     "Reload Charge"};

// Rounds to a whole number and groups the digits the American way whatever the system locale is:
// 1234.6 gives "1,235".
QString Whole(float value) {
    return QLocale(QLocale::English, QLocale::UnitedStates).toString(qlonglong(std::nearbyint(value)));
}

// A maximum of 0 gives a full bar and avoids a division by zero. Values above the maximum are held
// at 1; 1200 of 4800 gives 0.25.
float ShareOf(float value, float max) { return max == 0 || value >= max ? 1 : value / max; }

} // namespace

UpgradeStatsViewModel::UpgradeStatsViewModel(ITextProvider& textProvider, StatTypeEnum statType,
                                             Figures figures)
    : _statType(statType), _figures(figures) {
    // The fallback is looked up even if a text exists, so each type passed in needs an entry at
    // its number in the table.
    GetTextOr(textProvider, this, ToString(statType), std::string(FallbackLabels[size_t(statType)]))
        .Then(this, [this](const std::string& label) {
            _label = QString::fromStdString(label);
            OnPropertyChanged("StatString");
        });
}

int UpgradeStatsViewModel::GetStatType() const { return int(_statType); }

void UpgradeStatsViewModel::SetBoostedRate(double rate) {
    _boostedRate = rate;
    OnPropertyChanged("StatString");
}

QString UpgradeStatsViewModel::GetStatString() const {
    // A gain from the upgrade goes before the boost. With 1200 now and 1500 next the line ends in
    // "1,200+300".
    if (_figures.Next > _figures.Current || _boostedRate == 0) {
        const QString current = _figures.Current > 10000
                                    ? QString::fromStdString(FloatExtensions::ToScalar(_figures.Current))
                                    : Whole(_figures.Current);
        const float more = _figures.Next - _figures.Current;
        return _label + ": " + current + (more > 0 ? '+' + Whole(more) : QString());
    }
    return QString("%1: <color=yellow>%2</color>").arg(_label).arg(_boostedRate);
}

float UpgradeStatsViewModel::GetCurrentStatPercentFull() const {
    return ShareOf(_figures.Current, _figures.Max);
}
float UpgradeStatsViewModel::GetNextStatPercentFull() const {
    // Next is 0 without an upgrade, so the greater of the two is taken and this bar never falls
    // behind the current one.
    return ShareOf(std::max(_figures.Current, _figures.Next), _figures.Max);
}

} // namespace Palvo

#include "moc_UpgradeStatsViewModel.cpp"

#pragma once

#include "engine/views/GuardedObject.h"

#include <QString>
#include <QVariant>

namespace Palvo {

// How views write numbers and times, always as in US English. Views call them on `Adapters`:
//
//     GameText { text: Adapters.IntToMoneyString(vm.Price) }
//
// Times are in seconds.
class ValueAdapters : public GuardedObject {
    Q_OBJECT
public:
    // Shortened to four digits: 12.34k
    Q_INVOKABLE QString IntToScalarString(int value, const QString& prefix = {}) const;
    Q_INVOKABLE QString LongToScalarString(qint64 value) const;
    Q_INVOKABLE QString UIntToScalarString(uint value) const;
    Q_INVOKABLE QString ULongToScalarString(quint64 value) const;
    Q_INVOKABLE QString FloatToScalarString(float value) const;
    Q_INVOKABLE QString DoubleToScalarString(double value) const;

    Q_INVOKABLE QString IntToCondensedNumberString(int value) const;           // 9,999, 12.3k, 1.3M
    Q_INVOKABLE QString IntToNumberString(int value) const;                    // 1,234,567
    Q_INVOKABLE QString IntToOrdinalString(int value) const;                   // 22nd
    Q_INVOKABLE QString IntToMoneyString(int money) const;                     // $1,234, or Free
    Q_INVOKABLE QString FloatToMoneyString(float money) const;                 // $12.50, or Free
    Q_INVOKABLE QString FloatToPercentageRoundedDownString(float share) const; // 45%
    Q_INVOKABLE QString FloatToExactPercentageString(float share) const;       // 45.6%
    Q_INVOKABLE QString IntToMultipliedString(int value) const;                // x2

    Q_INVOKABLE QString FloatToTimeSpanString(float seconds,
                                              const QString& format = {}) const; // 4:05, 1:04:05
    Q_INVOKABLE QString IntToTimerString(int seconds) const;                     // 62m 5s
    Q_INVOKABLE QString TimeSpanToFriendlyString(double seconds) const;          // 1d 2h
    Q_INVOKABLE QString TimeSpanToFullString(double seconds) const;              // 1 Day 5 Minutes
    Q_INVOKABLE QString TimeSpanToLooseString(double seconds) const;             // 1 Day

    Q_INVOKABLE QString UpgradeResourceToDescriptionString(int upgradeResource) const;
    Q_INVOKABLE bool NewFeatureTypeEnumToShouldShowEndBool(int newFeatureType) const;

    // What an adapter of an AdapterSet answers at once; empty if it must wait or fails.
    Q_INVOKABLE QVariant now(const QString& adapter, const QVariant& value) const;
};

} // namespace Palvo

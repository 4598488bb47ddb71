#include "ui/adapters/ValueAdapters.h"

#include "foundation/DecimalExtensions.h"
#include "foundation/IntExtensions.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ICultureProvider.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/adapters/ViewServices.h"

#include <QTime>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

QString ToText(const std::string& text) { return QString::fromStdString(text); }

// Such as "1 Day", "5 Minutes": the units that are not 0.
QStringList PartsOf(double seconds) {
    const TimeSpan span = TimeSpan::FromSeconds(seconds);
    QStringList parts;
    const auto add = [&parts](int count, const char* unit) {
        if (count > 0) parts << QString("%1 %2%3").arg(count).arg(unit, count == 1 ? "" : "s");
    };
    add(span.Days(), "Day");
    add(span.Hours(), "Hour");
    add(span.Minutes(), "Minute");
    add(span.Seconds(), "Second");
    return parts;
}

QString Divided(int value, int divisor, const char* unit) {
    return ToText((Decimal(value) / Decimal(divisor)).RoundAwayFromZero(1).ToString()) + unit;
}

} // namespace

QString ValueAdapters::IntToScalarString(int value, const QString& prefix) const {
    return prefix + ToText(IntExtensions::ToScalar(value));
}
QString ValueAdapters::LongToScalarString(qint64 value) const {
    return ToText(LongExtensions::ToScalar(value));
}
QString ValueAdapters::UIntToScalarString(uint value) const {
    return ToText(UIntExtensions::ToScalar(value));
}
QString ValueAdapters::ULongToScalarString(quint64 value) const {
    return ToText(ULongExtensions::ToScalar(value));
}
QString ValueAdapters::FloatToScalarString(float value) const {
    return ToText(FloatExtensions::ToScalar(value));
}
QString ValueAdapters::DoubleToScalarString(double value) const {
    return ToText(DoubleExtensions::ToScalar(value));
}

QString ValueAdapters::IntToCondensedNumberString(int value) const {
    if (value < 10'000) return IntToNumberString(value);
    return value < 1'000'000 ? Divided(value, 1'000, "k") : Divided(value, 1'000'000, "M");
}
QString ValueAdapters::IntToNumberString(int value) const {
    Culture culture;
    culture.CurrencySymbol.clear();
    return ToText(culture.ToCurrency(value, 0));
}
QString ValueAdapters::IntToOrdinalString(int value) const { return ToText(IntExtensions::ToOrdinal(value)); }
QString ValueAdapters::IntToMoneyString(int money) const {
    return money < 1 ? "Free" : ToText(Culture().ToCurrency(money, 0));
}
QString ValueAdapters::FloatToMoneyString(float money) const {
    return money <= 0 ? "Free" : ToText(Culture().ToCurrency(Decimal(money), 2));
}
QString ValueAdapters::FloatToPercentageRoundedDownString(float share) const {
    return QString::number(std::floor(share * 100), 'f', 0) + '%';
}
// What is not whole does not look so.
QString ValueAdapters::FloatToExactPercentageString(float share) const {
    const double percent = share < 1 ? std::min(double(share) * 100, 99.9) : double(share) * 100;
    return QString::number(percent, 'f', 1) + '%';
}
QString ValueAdapters::IntToMultipliedString(int value) const { return QString("x%1").arg(value); }

QString ValueAdapters::FloatToTimeSpanString(float seconds, const QString& format) const {
    const QTime time = QTime(0, 0).addMSecs(int(std::lround(seconds * 1000)));
    return time.toString(!format.isEmpty() ? format : time.hour() > 0 ? "h:mm:ss" : "m:ss");
}
QString ValueAdapters::IntToTimerString(int seconds) const {
    return seconds < 60 ? QString("%1s").arg(seconds)
                        : QString("%1m %2s").arg(seconds / 60).arg(seconds % 60);
}
QString ValueAdapters::TimeSpanToFriendlyString(double seconds) const {
    const double shown = seconds > 0 ? std::max(seconds, 1.0) : 0; // the last second would have no text
    return ToText(TimeSpanExtensions::ToFriendlyString(TimeSpan::FromSeconds(shown)));
}
QString ValueAdapters::TimeSpanToFullString(double seconds) const {
    const QStringList parts = PartsOf(seconds);
    return parts.isEmpty() ? "0 Seconds" : parts.join(' ') + ' ';
}
QString ValueAdapters::TimeSpanToLooseString(double seconds) const {
    return PartsOf(seconds).value(0, "0 Seconds");
}

QString ValueAdapters::UpgradeResourceToDescriptionString(int upgradeResource) const {
    switch (upgradeResource) {
    case 0:
        return "Hit Points";
    case 1:
        return "Gold";
    case 2:
        return "Wood";
    case 3:
        return "Stone";
    case 5:
        return "Scholar Space";
    case 6:
        return "Citizen Space";
    case 10:
        return "Army Space";
    default:
        return {};
    }
}
bool ValueAdapters::NewFeatureTypeEnumToShouldShowEndBool(int newFeatureType) const {
    return newFeatureType >= int(NewFeatureTypeEnum::IAPBundleOne) &&
           newFeatureType <= int(NewFeatureTypeEnum::IAPBundleSix);
}

QVariant ValueAdapters::now(const QString& adapter, const QVariant& value) const {
    if (const ViewServices* services = ViewServices::Current()) {
        const Promise<QVariant> result =
            services->Convert(adapter, value).Catch(nullptr, [](const std::exception&) {
                return QVariant("");
            });
        if (result.IsResolved()) return result.Value();
    }
    return QString();
}

} // namespace Palvo

#include "moc_ValueAdapters.cpp"

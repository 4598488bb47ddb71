#include "core/DeviceCulture.h"
#include "core/tests/FakeTime.h"
#include "foundation/DecimalExtensions.h"
#include "foundation/IntExtensions.h"
#include "foundation/MathRoundUtil.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ICultureProvider.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <stdexcept>
#include <utility>

namespace Palvo {
namespace {

template <class Value> using Texts = std::initializer_list<std::pair<Value, const char*>>;

TEST(Formatting, ShortensWholeNumbersAndNeverRoundsUp) {
    for (const auto& [value, text] : Texts<int32_t>{{999, "999"},
                                                    {1'000, "1k"},
                                                    {1'001, "1.001k"},
                                                    {1'234, "1.234k"},
                                                    {12'345, "12.34k"},
                                                    {999'999, "999.9k"},
                                                    {1'000'000, "1m"},
                                                    {1'500'000'000, "1.5b"},
                                                    {INT32_MAX, "2.147b"},
                                                    {-5'000, "-5000"}})
        EXPECT_EQ(IntExtensions::ToScalar(value), text);
    for (const auto& [value, text] : Texts<uint32_t>{{9'999, "9999"},
                                                     {10'000, "10k"},
                                                     {12'375, "12.37k"},
                                                     {999'999'999, "1000m"},
                                                     {UINT32_MAX, "4.294b"}})
        EXPECT_EQ(UIntExtensions::ToScalar(value), text);
    for (const auto& [value, text] : Texts<int64_t>{{9'999, "9999"},
                                                    {10'000, "10k"},
                                                    {999'999'999'998, "999.9b"},
                                                    {999'999'999'999, "0.999t"},
                                                    {1'000'000'000'000, "1t"},
                                                    {999'999'999'999'999, "0.999q"},
                                                    {INT64_MIN, "-9223372036854775808"}})
        EXPECT_EQ(LongExtensions::ToScalar(value), text);
    EXPECT_EQ(ULongExtensions::ToScalar(UINT64_MAX), "18.44qu");
}

TEST(Formatting, ShortensFractionsAndRounds) {
    for (const auto& [value, text] : Texts<double>{{0.5, "0.5"},
                                                   {-20'000.25, "-20000.25"},
                                                   {10'000, "10000"},
                                                   {10'001, "10.01k"},
                                                   {12'345, "12.35k"},
                                                   {12'375, "12.38k"},
                                                   {999'999, "1000k"},
                                                   {1'000'001, "1.001m"},
                                                   {999'999'999'999, "1t"},
                                                   {2.5e18, "2.5qu"}}) {
        EXPECT_EQ(DoubleExtensions::ToScalar(value), text);
        EXPECT_EQ(DecimalExtensions::ToScalar(Decimal(value)), text);
    }
    EXPECT_EQ(FloatExtensions::ToScalar(0.1f), "0.1");
    EXPECT_EQ(FloatExtensions::ToScalar(1e30f), "1000000015047qu");
    EXPECT_EQ(FloatExtensions::ToScalar(-1e30f), "-1.00000001504747e+30");

    DeviceCulture::Current().DecimalSeparator = ",";
    EXPECT_EQ(DoubleExtensions::ToScalar(12'375), "12,38k");
    EXPECT_EQ(IntExtensions::ToScalar(12'375), "12.37k");
    DeviceCulture::Current().DecimalSeparator = ".";
}

TEST(Formatting, CutsNumbersOff) {
    EXPECT_EQ(MathRoundUtil::RoundToZero(2.789, 2), 2.78);
    EXPECT_EQ(MathRoundUtil::RoundToZero(-2.789, 2), -2.78);
    EXPECT_EQ(MathRoundUtil::RoundToZero(Decimal(12.5), 0), Decimal(12));
    EXPECT_EQ(MathRoundUtil::RoundToZero(2e16, 3), 2e16);
    for (const int digits : {-1, 16})
        EXPECT_THROW(MathRoundUtil::RoundToZero(1.0, digits), std::out_of_range);
}

TEST(Formatting, WritesOrdinals) {
    for (const auto& [value, text] : Texts<int64_t>{{0, "0th"},
                                                    {1, "1st"},
                                                    {2, "2nd"},
                                                    {3, "3rd"},
                                                    {11, "11th"},
                                                    {112, "112th"},
                                                    {121, "121st"},
                                                    {-1, "-1th"}})
        EXPECT_EQ(IntExtensions::ToOrdinal(value), text);
    EXPECT_EQ(ULongExtensions::ToOrdinal(UINT64_MAX), "18446744073709551615th");
}

TEST(Formatting, WritesPrices) {
    const Culture english;
    EXPECT_EQ(english.ToCurrency(1234, 0), "$1,234");
    EXPECT_EQ(english.ToCurrency(Decimal(1234567.5), 2), "$1,234,567.50");
    EXPECT_EQ(english.ToCurrency(Decimal(12.5f), 2), "$12.50");
    EXPECT_EQ(english.ToCurrency(Decimal(0.001), 2), "$0.00");
    EXPECT_EQ(english.ToCurrency(Decimal(-999.995), 2), "-$1,000.00");
}

TEST(Formatting, WritesDurations) {
    for (const auto& [seconds, text] : Texts<double>{{0, "0s"},
                                                     {-5, "0s"},
                                                     {0.5, ""},
                                                     {90, "1m 30s"},
                                                     {3'600, "1h"},
                                                     {3'605, "1h  5s"},
                                                     {93'784, "1d 2h 3m"},
                                                     {86'700, "1d  5m"},
                                                     {86'430, "1d"}})
        EXPECT_EQ(TimeSpanExtensions::ToFriendlyString(TimeSpan::FromSeconds(seconds)), text) << seconds;
}

TEST(Formatting, CountsDown) {
    FakeTime time;
    const PalvoTime clock(time);
    for (const auto& [seconds, text] : Texts<double>{{9.3, "10s"}, {0, "1s"}, {-0.5, ""}, {-1, "0s"}})
        EXPECT_EQ(DateTimeExtensions::ToCountdownText(time.Utc + TimeSpan::FromSeconds(seconds)), text);
    time.Utc = DateTime::MaxValue() - TimeSpan::FromSeconds(5);
    EXPECT_EQ(DateTimeExtensions::ToCountdownText(DateTime::MaxValue()), "5s");
}

TEST(Formatting, KnowsTheTimeOfDay) {
    const auto isBetween = [](DateTime date, int start, int end) {
        return DateTimeExtensions::IsBetween(date, TimeSpan::FromHours(start), TimeSpan::FromHours(end));
    };
    EXPECT_TRUE(isBetween(DateTime(2026, 5, 1, 7), 7, 19));
    EXPECT_TRUE(isBetween(DateTime(2026, 5, 1, 19), 7, 19));
    EXPECT_FALSE(isBetween(DateTime(2026, 5, 1, 19, 0, 1), 7, 19));
    EXPECT_TRUE(isBetween(DateTime(2026, 5, 1, 23), 22, 2));
    EXPECT_TRUE(isBetween(DateTime(2026, 5, 1, 1), 22, 2));
    EXPECT_FALSE(isBetween(DateTime(2026, 5, 1, 12), 22, 2));
    EXPECT_TRUE(isBetween(DateTime(2026, 5, 1, 12), 8, 8));
}

} // namespace
} // namespace Palvo

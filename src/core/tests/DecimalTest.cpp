#include "core/Decimal.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Palvo {
namespace {

constexpr int64_t half = int64_t(1) << 48;
const Decimal largest = Decimal(half) * (half - 1) + (half - 1); // 2^96 - 1

TEST(Decimal, CalculatesExactly) {
    EXPECT_EQ((Decimal(0.1) + Decimal(0.2)).ToString(), "0.3");
    EXPECT_EQ((Decimal(10) * Decimal(0.1f)), Decimal(1));
    EXPECT_EQ((Decimal(1) - Decimal(2.5)).ToString(), "-1.5");
    EXPECT_EQ((Decimal(-7) / 8).ToString(), "-0.875");
    EXPECT_EQ((Decimal(2) / 3).ToString(), "0.6666666666666666666666666667");
    EXPECT_EQ(largest.ToString(), "79228162514264337593543950335");
    EXPECT_EQ((largest / 10).ToString(), "7922816251426433759354395033.5");
    EXPECT_EQ((largest + Decimal(0.4)), largest);
    EXPECT_THROW(largest + 1, std::overflow_error);
    EXPECT_THROW(largest * largest, std::overflow_error);
    EXPECT_THROW(Decimal(1) / 0, std::domain_error);
}

TEST(Decimal, ReadsBinaryNumbersAsTheyAreMeant) {
    EXPECT_EQ(Decimal(0.1f).ToString(), "0.1");
    EXPECT_EQ(Decimal(123456789.0f).ToString(), "123456800");
    EXPECT_EQ(Decimal(1.0 / 3).ToString(), "0.333333333333333");
    EXPECT_EQ(Decimal(-2e-30).ToString(), "0");
    EXPECT_EQ(Decimal(5e27).ToString(), "5000000000000000000000000000");
    EXPECT_THROW(Decimal(1e30), std::overflow_error);
    EXPECT_DOUBLE_EQ(Decimal(-12.5).ToDouble(), -12.5);
}

TEST(Decimal, RoundsAndCompares) {
    const Decimal value(-2.45);
    EXPECT_EQ(value.Floor(), Decimal(-3));
    EXPECT_EQ(value.Ceiling(), Decimal(-2));
    EXPECT_EQ(value.Truncate(1).ToString(), "-2.4");
    EXPECT_EQ(value.RoundAwayFromZero(1).ToString(), "-2.5");
    EXPECT_EQ(Decimal(4.2).Ceiling().ToInt64(), 5);
    EXPECT_EQ(Decimal(5).Ceiling().ToInt64(), 5);
    EXPECT_LT(value, Decimal(-2.4));
    EXPECT_EQ(Decimal(1.50), Decimal(3) / 2);
    EXPECT_GT(Decimal(0), value);
}

} // namespace
} // namespace Palvo

/*
 * Checks rune prices for waiting times and for missing resources against fixed numbers. A wait
 * given as seconds must cost the same as one given as two dates.
 */
#include "stores/inventory/RuneConversion.h"

#include "api/records/inventory/Resource.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(RuneConversion, PricesWaits) {
    const std::pair<int32_t, int32_t> prices[] = {
        {-5, 0}, {0, 0}, {1, 1}, {60, 1}, {600, 7}, {3600, 25}, {7200, 42}, {86'400, 274}, {604'800, 1183}};
    for (const auto& [seconds, runes] : prices) {
        EXPECT_EQ(RuneConversion::ConvertToRunes(seconds), runes) << seconds;
        EXPECT_EQ(RuneConversion::ConvertToRunes(DateTime(2026, 1, 1),
                                                 DateTime(2026, 1, 1) + TimeSpan::FromSeconds(seconds)),
                  runes);
    }
    // Waits beyond the int32_t range cost as much as its upper end.
    EXPECT_EQ(RuneConversion::ConvertToRunes(UINT32_MAX), RuneConversion::ConvertToRunes(INT32_MAX));
    EXPECT_EQ(RuneConversion::Standardize(2.5), 3);
    EXPECT_EQ(RuneConversion::Standardize(1e12), INT32_MAX);
}

TEST(RuneConversion, PricesMissingResources) {
    using enum ResourceItemTypeEnum;
    const auto price = [](std::vector<Resource> cost, std::vector<Resource> owned, double hours,
                          int32_t constant) {
        return RuneConversion::MissingResourcesToRunes(cost, TimeSpan::FromHours(hours), constant, owned);
    };
    // What the player owns is deducted first: 1000 less 400 leaves 600 Gold to price, while the
    // 500 Wood is covered.
    EXPECT_EQ(price({{Gold, 1000}, {Wood, 500}}, {{Gold, 400}, {Wood, 500}}, 1, 100), 22);
    EXPECT_EQ(price({{Gold, 1000}, {Wood, 500}, {Stone, 250}}, {{Wood, 100}, {Stone, 250}}, 2, 200), 95);
    EXPECT_EQ(price({{Rune, 10}}, {}, 1, 100), 0);
    EXPECT_EQ(price({{Gold, 10}}, {{Gold, 10}}, 1, 100), 1);
    // With zero hours only the constant of 100 is left, even if INT32_MAX of the resource is
    // missing.
    EXPECT_EQ(price({{Stone, INT32_MAX}}, {}, 0, 100), 100);
}

} // namespace
} // namespace Palvo

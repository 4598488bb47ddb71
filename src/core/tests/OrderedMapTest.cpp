#include "core/OrderedMap.h"

#include <gtest/gtest.h>
#include <string>

namespace Palvo {
namespace {

TEST(OrderedMap, KeepsTheOrderOfKeysAndFindsThemAtEverySize) {
    OrderedMap<std::string, int> map;
    for (int count = 0; count < 300; ++count) {
        const std::string key = std::to_string(count * 7919 % 300);
        EXPECT_FALSE(map.Contains(key));
        map.Add(key, -1);
        map.Set(key, count);
        EXPECT_THROW(map.Add(key, 0), DuplicateKeyError);
        EXPECT_EQ(map.At("0"), 0);
    }
    for (int removed = 0; removed < 299; ++removed) {
        EXPECT_EQ(map.begin()->second, removed);
        EXPECT_EQ(map.At(std::to_string(299 * 7919 % 300)), 299);
        EXPECT_TRUE(map.Remove(std::to_string(removed * 7919 % 300)));
        EXPECT_EQ(map.Count(), size_t(299 - removed));
    }
}

} // namespace
} // namespace Palvo

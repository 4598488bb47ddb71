#include "core/OrderedMap.h"

#include <algorithm>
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

TEST(OrderedMap, TakesUpManyEntriesAtOnce) {
    OrderedMap<int, int> map;
    for (int turn = 0; turn < 5; ++turn) {
        // The last five keys of each turn come again in the next one.
        auto* entries = map.Extend(20);
        for (int i = 0; i < 20; ++i) entries[i] = {15 * turn + i, turn};
        EXPECT_EQ(map.Settle(20), turn == 0);
    }
    ASSERT_EQ(map.Count(), 80u);
    for (int key = 0; key < 80; ++key) {
        EXPECT_EQ(map.begin()[key].first, key);
        EXPECT_EQ(map.At(key), std::min(key / 15, 4));
    }
}

} // namespace
} // namespace Palvo

#include "core/Numbers.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(NumbersTest, ReadsWholeTextsOnly) {
    double value = 7;
    for (const char* text : {"", "x", "1.5x", "1,5", "++1", "+-1", "+ 1", "1 2", "0x10"}) {
        EXPECT_FALSE(TryParseNumber(text, value)) << text;
        EXPECT_EQ(value, 7) << text;
    }
    for (const auto& [text, number] :
         {std::pair("1.5", 1.5), {" -0.25\n", -0.25}, {"+3", 3.}, {"2e3", 2000.}, {".5", 0.5}}) {
        EXPECT_TRUE(TryParseNumber(text, value)) << text;
        EXPECT_EQ(value, number);
    }
}

} // namespace Palvo

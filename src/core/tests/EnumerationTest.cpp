#include "core/Enumeration.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

ENUMERATION(Flavour, None, Sweet = 5, Sour, Old_Deprecated = -1)

TEST(Enumeration, KnowsItsMembersAtRunTime) {
    EXPECT_EQ(TableOf<Flavour>().TypeName(), "Flavour");
    EXPECT_EQ(ToString(Flavour::Sour), "Sour");
    EXPECT_EQ(ToString(Flavour::Old_Deprecated), "Old_Deprecated");
    EXPECT_EQ(ToString(Flavour(7)), "7");
    EXPECT_FALSE(IsDefined(Flavour(1)));
    EXPECT_EQ(Parse<Flavour>("Sweet"), Flavour::Sweet);
    EXPECT_EQ(Parse<Flavour>("sweet"), std::nullopt);
}

} // namespace
} // namespace Palvo

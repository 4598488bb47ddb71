#include "core/Version.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(Version, IsReadFromTwoToFourNumbers) {
    const auto parse = [](const char* text) {
        Version version{9, 9, 9, 9};
        Version::TryParse(text, version);
        return version;
    };
    EXPECT_EQ(parse("2.3"), (Version{2, 3, -1, -1}));
    EXPECT_EQ(parse("2.3.4.5"), (Version{2, 3, 4, 5}));
    for (const char* text : {"", "2", "2.x", "-1.0", "1.", "1..2", "1.2.3.4.5", "1.2 ", "1.99999999999"})
        EXPECT_EQ(parse(text), (Version{9, 9, 9, 9})) << text;
    EXPECT_EQ(parse("15.0.5.0").ToString(), "15.0.5.0");
    EXPECT_LT(parse("1.2"), parse("1.2.0"));
}

} // namespace Palvo

#include "foundation/StringExtensions.h"

#include <gtest/gtest.h>

namespace Palvo::StringExtensions {

TEST(StringExtensions, ReadsPlaces) {
    EXPECT_EQ(LocationToVector2("12,-7"), (Vector2{12, -7}));
    EXPECT_EQ(LocationToVector2(" 12 , 7 ,x"), (Vector2{12, 7}));
    for (const char* text : {"", "12", "12.5,7", "a,7", ","})
        EXPECT_EQ(LocationToVector2(text), Vector2()) << text;

    EXPECT_EQ(LatLongToVector2("(52.52, 13.40)"), (Vector2{52.52f, 13.4f}));
    for (const char* text : {"", " ", "()", "52.52", "52.52,x"})
        EXPECT_EQ(LatLongToVector2(text), Vector2()) << text;
}

TEST(StringExtensions, CapitalisesTheFirstLetter) {
    EXPECT_EQ(FirstLetterToUpper("castle"), "Castle");
    EXPECT_EQ(FirstLetterToUpper("3rd"), "3rd");
    EXPECT_EQ(FirstLetterToUpper(""), "");
}

} // namespace Palvo::StringExtensions

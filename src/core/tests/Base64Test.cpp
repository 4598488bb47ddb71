/*
 * Checks Base64 in both directions, with each length of padding and with bytes beyond ASCII.
 */
#include "core/Base64.h"
#include "core/Errors.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(Base64, GoesThereAndBack) {
    for (const auto& [bytes, text] : {std::pair{"", ""},
                                      {"f", "Zg=="},
                                      {"fo", "Zm8="},
                                      {"foo", "Zm9v"},
                                      {"foobar", "Zm9vYmFy"},
                                      {"\xff\xfe\xfd\xfc", "//79/A=="}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // Refused are missing or short padding, a line break, padding alone, and the "-" of the URL
    // alphabet.
    for (const char* text : {"Zg", "Zg=", "Zm9v\n", "====", "Zm-v"})
        EXPECT_THROW(FromBase64(text), Error) << text;
}

} // namespace Palvo

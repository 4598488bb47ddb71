#include "core/Guid.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(Guid, ReadsTheUsualForms) {
    const std::string guid = NewGuid();
    std::string bare = guid;
    std::erase(bare, '-');
    for (const std::string& text : {guid, bare, "{" + guid + "}", "(" + guid + ")"}) {
        std::string read;
        EXPECT_TRUE(TryParseGuid(text, read)) << text;
        EXPECT_EQ(read, guid);
    }
    std::string kept = "kept";
    for (const std::string& text : {std::string("Unassigned"), std::string(), bare + "0", guid + "}",
                                    guid.substr(0, 35) + "g", "-" + guid.substr(1)})
        EXPECT_FALSE(TryParseGuid(text, kept)) << text;
    EXPECT_EQ(kept, "kept");
}

} // namespace
} // namespace Palvo

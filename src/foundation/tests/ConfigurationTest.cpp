#include "foundation/Configuration.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(Configuration, TakesKnownMembersByTheirExactNames) {
    const Configuration config = Configuration::Parse(
        R"({"BaseAssetUrl": "http://a/", "proxy": "x", "LocalLogsEnabled": true, "FakeJwt": 5,
                    "AttributionTokens": {"SignInShown": "ab12cd"}})");
    EXPECT_EQ(config.BaseAssetUrl, "http://a/");
    EXPECT_EQ(config.Proxy, std::nullopt);
    EXPECT_EQ(config.ApiManifestUrl, std::nullopt);
    EXPECT_TRUE(config.LocalLogsEnabled);
    EXPECT_EQ(config.AttributionTokens.at("SignInShown"), "ab12cd");
}

TEST(Configuration, IsEmptyWithoutReadableText) {
    for (const char* text : {"", "{", "[1]", R"({"Proxy": 5})"}) {
        const Configuration config = Configuration::Parse(text);
        EXPECT_EQ(config.ApiManifestUrl, "") << text;
        EXPECT_EQ(config.BaseAuthAPIUrl, std::nullopt) << text;
    }
}

} // namespace
} // namespace Palvo

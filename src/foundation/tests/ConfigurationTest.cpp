#include "core/tests/OwnFolder.h"
#include "foundation/Configuration.h"

#include <gtest/gtest.h>

#include <fstream>

namespace Palvo {
namespace {

Configuration LoadText(const std::string& text) {
    const OwnFolder folder;
    std::ofstream(folder / "config.json") << text;
    return Configuration::Load(folder / "config.json");
}

TEST(Configuration, TakesKnownMembersByTheirExactNames) {
    const Configuration config =
        LoadText(R"({"BaseAssetUrl": "http://a/", "proxy": "x", "LocalLogsEnabled": true, "FakeJwt": 5,
                    "AttributionTokens": {"SignInShown": "ab12cd"}})");
    EXPECT_EQ(config.BaseAssetUrl, "http://a/");
    EXPECT_EQ(config.Proxy, std::nullopt);
    EXPECT_EQ(config.ApiManifestUrl, std::nullopt);
    EXPECT_TRUE(config.LocalLogsEnabled);
    EXPECT_EQ(config.AttributionTokens.at("SignInShown"), "ab12cd");
}

TEST(Configuration, IsEmptyWithoutAReadableFile) {
    for (const char* text : {"", "{", "[1]", R"({"Proxy": 5})"}) {
        const Configuration config = LoadText(text);
        EXPECT_EQ(config.ApiManifestUrl, "") << text;
        EXPECT_EQ(config.BaseAuthAPIUrl, std::nullopt) << text;
    }
    EXPECT_EQ(Configuration::Load("/nowhere/config.json").BaseAssetUrl, "");
}

} // namespace
} // namespace Palvo

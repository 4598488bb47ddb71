/*
 * Checks bundles from three sides: what is packed comes back equal, damage is noticed, and
 * forbidden content is refused. The first two tests pack the shared sample with PackBundle. The
 * last builds most of its archives with Zip, because PackBundle itself would refuse such paths.
 */
#include "bundles/Bundle.h"

#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>

namespace Palvo {
namespace {

// An archive as a stranger could make it.
std::string Zip(const std::vector<std::pair<std::string, std::string>>& files, unsigned fileType = AE_IFREG) {
    // The buffer is fixed at 1,048,576 bytes, enough for the two files of 500,000 bytes below even
    // without compression. Larger test data needs more room here.
    std::string data(1 << 20, '\0');
    size_t used = 0;
    archive* zip = archive_write_new();
    archive_write_set_format_zip(zip);
    archive_write_open_memory(zip, data.data(), data.size(), &used);
    for (const auto& [path, content] : files) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, path.c_str());
        archive_entry_set_filetype(entry, fileType);
        // For a link, content is the target and not data, so the entry's size is 0.
        if (fileType == AE_IFLNK) archive_entry_set_symlink(entry, content.c_str());
        archive_entry_set_size(entry, fileType == AE_IFREG ? la_int64_t(content.size()) : 0);
        archive_write_header(zip, entry);
        if (fileType == AE_IFREG) archive_write_data(zip, content.data(), content.size());
        archive_entry_free(entry);
    }
    // Freeing also closes the archive and writes its end, so used may be read only afterwards.
    archive_write_free(zip);
    data.resize(used);
    return data;
}

// Each asset brings its own difficulty: a dot within the name, a zero byte within the data, no
// data at all, and data that compresses well. Another test reaches for sample[3], so keep the long
// text at that place.
const std::vector<Asset> sample = {
    {AssetType::Text, "AssetBundleVersion", "json", R"({"AssetBundleVersion":"1.4.0"})"},
    {AssetType::Sprite, "Icons.001", "png", std::string("\x89PNG\0\r\n", 7)},
    {AssetType::Sound, "Empty", "ogg", ""},
    {AssetType::Text, "Long", "txt", std::string(100'000, 'a')},
};

TEST(Bundle, GivesBackWhatWasPacked) {
    const std::string packed = PackBundle(sample);
    // The long text alone has 100,000 bytes, so this fails if Text is no longer compressed.
    EXPECT_LT(packed.size(), 5'000u);
    EXPECT_EQ(packed, PackBundle({sample.rbegin(), sample.rend()}));

    const Bundle bundle = ReadBundle("models", packed);
    ASSERT_EQ(bundle.Assets.size(), sample.size());
    for (const Asset& asset : sample) {
        const Asset* found = bundle.Find(asset.Type, asset.Name);
        ASSERT_TRUE(found) << asset.Name;
        EXPECT_EQ(found->Data, asset.Data);
        EXPECT_EQ(found->Format, asset.Format);
    }
    // Text comes first in AssetType, yet Sound leads here: the order follows the paths.
    EXPECT_EQ(PathOf(bundle.Assets.front()), "Sound/Empty.ogg");
    EXPECT_FALSE(bundle.Find(AssetType::Sprite, "AssetBundleVersion"));
    EXPECT_FALSE(bundle.Find(AssetType::Text, "assetbundleversion"));
}

TEST(Bundle, NoticesEveryCutAndChange) {
    const std::string packed = PackBundle(sample);
    for (size_t size = 0; size < packed.size(); ++size)
        EXPECT_THROW(ReadBundle("cut", packed.substr(0, size)), DamagedBundleError) << size;

    // Long.txt has the last path and so is packed last. From its name to the first "PK\1\2", where
    // the list of files begins, the bytes belong to it alone.
    for (size_t at = packed.find("Long.txt") + 8; at < packed.find("PK\1\2"); at += 7) {
        std::string changed = packed;
        changed[at] ^= 0x10;
        try {
            // Some bytes carry no meaning; then nothing may differ.
            EXPECT_EQ(ReadBundle("changed", changed).Find(AssetType::Text, "Long")->Data, sample[3].Data)
                << at;
        } catch (const BundleError&) {
        }
    }
    EXPECT_THROW(ReadBundle("web page", "<html>Log in to the hotel</html>"), DamagedBundleError);
    EXPECT_THROW(OpenBundle("missing", "/no/such/file"), BundleError);
}

TEST(Bundle, RefusesWhatNoBundleMayHold) {
    // Each path breaks a rule of AssetAt. "Text/.txt", for example, has its dot right after the
    // slash, which leaves an empty name.
    for (const char* path : {"../Text/a.txt", "Text/../../a.txt", "Text/a/b.txt", "/Text/a.txt", "a.txt",
                             "Text/a", "Text/.txt", "Text/.hidden.txt", "Text/a\\b.txt", "Text/C:a.txt",
                             "Text/a\n.txt", "Script/a.txt", "Text/a.exe", "Sprite/a.txt", "text/a.txt"})
        EXPECT_THROW(ReadBundle("hostile", Zip({{path, "x"}})), RefusedBundleError) << path;

    EXPECT_THROW(PackBundle({{AssetType::Text, "../a", "txt", "x"}}), RefusedBundleError);
    EXPECT_THROW(ReadBundle("link", Zip({{"Text/a.txt", "/etc/passwd"}}, AE_IFLNK)), RefusedBundleError);
    EXPECT_THROW(ReadBundle("twice", Zip({{"Text/a.txt", "x"}, {"Text/a.xml", "y"}})), RefusedBundleError);

    const std::string large =
        Zip({{"Text/a.txt", std::string(500'000, 'a')}, {"Text/b.txt", std::string(500'000, 'b')}});
    // Both texts together make exactly 1,000,000 bytes: the limit itself is allowed, one byte less
    // is not.
    EXPECT_NO_THROW(ReadBundle("large", large, {.Bytes = 1'000'000}));
    EXPECT_THROW(ReadBundle("large", large, {.Bytes = 999'999}), RefusedBundleError);
    EXPECT_THROW(ReadBundle("many", large, {.Assets = 1}), RefusedBundleError);
}

} // namespace
} // namespace Palvo

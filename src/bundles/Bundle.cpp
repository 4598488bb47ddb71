/*
 * Turns a list of assets into a zip archive in memory and back, using libarchive. OpenBundle
 * checks a file's size and loads it for ReadBundle, which unpacks entry by entry and gives up at
 * the first thing that is damaged or not allowed. AssetAt holds the rules for paths, and both
 * directions go through it, so PackBundle writes no path that ReadBundle would refuse. Failures
 * leave as exceptions, and a Bundle is returned only after its last entry was read.
 */
#include "bundles/Bundle.h"

#include <archive.h>
#include <archive_entry.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <memory>
#include <set>

namespace Palvo {
namespace {

struct Kind {
    AssetType Type;
    std::string_view Formats; // each between blanks
    bool Compress = true;
};
// The rows must stand in the order of AssetType, because KindOf uses the type's number as the
// index. A new type needs its row at the same place. Ogg is already compressed, so Sound is stored
// as it is.
constexpr Kind kinds[] = {
    {AssetType::Text, " txt xml json "}, {AssetType::Sprite, " png jpg svg "},
    {AssetType::Sound, " ogg ", false},  {AssetType::SoundTable, " json "},
    {AssetType::Template, " json "},     {AssetType::Document, " json "},
};
const Kind& KindOf(AssetType type) { return kinds[size_t(type)]; }

// Such a name is a file's name on every system, and leads to no other folder.
bool IsSafeName(std::string_view name) {
    constexpr std::string_view forbidden = "\\/:*?\"<>|";
    // The test for an empty name must come first, since front() and back() may not be called on an
    // empty view. Refusing a leading dot rules out ".." as well as hidden files; dots further on
    // are fine, as in "Icons.001".
    return !name.empty() && name.size() <= 200 && name.front() != '.' && name.back() != ' ' &&
           name.find_first_of(forbidden) == name.npos &&
           std::all_of(name.begin(), name.end(), [](char c) { return c >= ' ' && c <= '~'; });
}

// archive_free takes readers and writers alike, so one pointer type serves ReadBundle and
// PackBundle.
struct FreeArchive {
    void operator()(archive* archive) const { archive_free(archive); }
};
using Archive = std::unique_ptr<archive, FreeArchive>;

// The text belongs to the archive, so it is copied into the exception before unwinding frees the
// archive. It may be null, which a string cannot be joined with.
[[noreturn]] void ThrowDamaged(const std::string& bundle, archive* archive) {
    const char* reason = archive_error_string(archive);
    throw DamagedBundleError("Bundle " + bundle + " is damaged: " + (reason ? reason : "unknown error"));
}

// Reads to the end, where the archive compares the check sum.
std::string ReadData(const std::string& bundle, archive* archive, size_t limit) {
    std::string data;
    char part[1 << 16];
    while (true) {
        const la_ssize_t size = archive_read_data(archive, part, sizeof part);
        if (size == 0) return data;
        if (size < 0) ThrowDamaged(bundle, archive);
        // Checked before appending, so data never outgrows the limit, whatever size the entry's
        // header claims. Reaching the limit exactly is allowed.
        if (data.size() + size_t(size) > limit)
            throw RefusedBundleError("Bundle " + bundle + " holds too much data");
        data.append(part, size_t(size));
    }
}

// Strict on purpose of the comparison: a mere warning from libarchive also ends the packing.
void Check(archive* archive, int result) {
    if (result != ARCHIVE_OK) throw BundleError(archive_error_string(archive));
}

} // namespace

// The pointer leads into Assets and is void once that vector is changed or destroyed.
const Asset* Bundle::Find(AssetType type, std::string_view name) const {
    const auto found = std::find_if(Assets.begin(), Assets.end(), [&](const Asset& asset) {
        return asset.Type == type && asset.Name == name;
    });
    return found == Assets.end() ? nullptr : &*found;
}

std::string PathOf(const Asset& asset) {
    return ToString(asset.Type) + "/" + asset.Name + "." + asset.Format;
}

Asset AssetAt(std::string_view path) {
    const size_t slash = path.find('/');
    const size_t dot = path.rfind('.');
    // The first slash ends the type and the last dot starts the format: "Sprite/Icons.001.png"
    // gives Sprite, "Icons.001" and "png". In "../Text/a.txt" the type would be "..", which the
    // next step refuses.
    if (slash == path.npos || dot == path.npos || dot < slash)
        throw RefusedBundleError("\"" + std::string(path) + "\" has no form like Text/Name.txt");

    const auto type = Parse<AssetType>(path.substr(0, slash));
    if (!type) throw RefusedBundleError("\"" + std::string(path) + "\" has an unknown asset type");
    Asset asset{
        *type, std::string(path.substr(slash + 1, dot - slash - 1)), std::string(path.substr(dot + 1)), {}};
    if (!IsSafeName(asset.Name))
        throw RefusedBundleError("\"" + std::string(path) + "\" has a name that no asset may have");
    // The added blanks make the whole ending count: "jso" is not found in " json ". An empty
    // ending looks for two blanks in a row and finds none.
    if (KindOf(*type).Formats.find(" " + asset.Format + " ") == std::string_view::npos)
        throw RefusedBundleError("\"" + std::string(path) + "\" is no file for an asset of this type");
    return asset;
}

Bundle OpenBundle(std::string name, const std::filesystem::path& path, const BundleLimits& limits) {
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(path, error);
    std::ifstream file(path, std::ios::binary);
    // The error must be looked at before the size, which means nothing if file_size failed.
    if (error || !file) throw BundleError("Bundle " + name + " cannot be read from " + path.string());
    if (size > limits.Bytes) throw RefusedBundleError("Bundle " + name + " is too large");
    return ReadBundle(std::move(name), std::string(std::istreambuf_iterator<char>(file), {}), limits);
}

Bundle ReadBundle(std::string name, std::string_view data, const BundleLimits& limits) {
    Bundle bundle{std::move(name), {}};
    // This reader starts from the list of files at the archive's end: without its end, a file is no bundle.
    const Archive archive(archive_read_new());
    archive_read_support_format_zip_seekable(archive.get());
    if (archive_read_open_memory(archive.get(), data.data(), data.size()) != ARCHIVE_OK)
        ThrowDamaged(bundle.Name, archive.get());

    // What all assets together may still unpack to. With a limit of 999,999, a first asset of
    // 500,000 bytes leaves 499,999, and a second of 500,000 is refused.
    size_t left = limits.Bytes;
    std::set<std::pair<AssetType, std::string>> known;
    archive_entry* entry;
    while (true) {
        const int result = archive_read_next_header(archive.get(), &entry);
        if (result == ARCHIVE_EOF) break;
        if (result != ARCHIVE_OK) ThrowDamaged(bundle.Name, archive.get());
        if (archive_entry_filetype(entry) == AE_IFDIR) continue;

        const char* path = archive_entry_pathname(entry);
        if (!path || archive_entry_filetype(entry) != AE_IFREG)
            throw RefusedBundleError("Bundle " + bundle.Name + " holds something else than files");
        Asset asset = AssetAt(path);
        // The format is left out of the key because Find does not ask for it: "Text/a.txt" and
        // "Text/a.xml" would answer to the same name.
        if (!known.emplace(asset.Type, asset.Name).second)
            throw RefusedBundleError("Bundle " + bundle.Name + " holds " + path + " twice");
        // Counted before the data is read, so the asset that is one too many is never unpacked.
        if (known.size() > limits.Assets)
            throw RefusedBundleError("Bundle " + bundle.Name + " holds too many assets");
        asset.Data = ReadData(bundle.Name, archive.get(), left);
        left -= asset.Data.size();
        bundle.Assets.push_back(std::move(asset));
    }
    std::sort(bundle.Assets.begin(), bundle.Assets.end(),
              [](const Asset& a, const Asset& b) { return PathOf(a) < PathOf(b); });
    return bundle;
}

std::string PackBundle(std::vector<Asset> assets) {
    std::sort(assets.begin(), assets.end(),
              [](const Asset& a, const Asset& b) { return PathOf(a) < PathOf(b); });
    size_t room = 1 << 16;
    for (const Asset& asset : assets) {
        // Called only for its exceptions; the result is dropped. It runs before the first byte is
        // packed.
        AssetAt(PathOf(asset)); // no reader would take another one
        // The buffer cannot grow while libarchive writes, so this must be an upper estimate: the
        // data, one percent for data that does not shrink, and 1024 bytes for the entry's headers.
        // An asset of 100,000 bytes reserves 102,024.
        room += asset.Data.size() + asset.Data.size() / 100 + 1024;
    }

    std::string packed(room, '\0');
    size_t used = 0;
    // Declared after packed and used, so it is freed before them: if something throws, the writer
    // never outlives its buffer.
    const Archive archive(archive_write_new());
    Check(archive.get(), archive_write_set_format_zip(archive.get()));
    Check(archive.get(), archive_write_open_memory(archive.get(), packed.data(), packed.size(), &used));
    for (const Asset& asset : assets) {
        const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                                  &archive_entry_free);
        archive_entry_set_pathname(entry.get(), PathOf(asset).c_str());
        archive_entry_set_filetype(entry.get(), AE_IFREG);
        archive_entry_set_perm(entry.get(), 0644);
        archive_entry_set_size(entry.get(), la_int64_t(asset.Data.size()));
        // The writer keeps this setting for later entries, so it is chosen anew each time;
        // otherwise a Text after a Sound would be stored uncompressed.
        if (KindOf(asset.Type).Compress)
            archive_write_zip_set_compression_deflate(archive.get());
        else
            archive_write_zip_set_compression_store(archive.get());
        Check(archive.get(), archive_write_header(archive.get(), entry.get()));
        if (archive_write_data(archive.get(), asset.Data.data(), asset.Data.size()) !=
            la_ssize_t(asset.Data.size()))
            throw BundleError(archive_error_string(archive.get()));
    }
    // Closing writes the list of files at the end, so used is final only now and the cut must come
    // after it.
    Check(archive.get(), archive_write_close(archive.get()));
    packed.resize(used);
    return packed;
}

} // namespace Palvo

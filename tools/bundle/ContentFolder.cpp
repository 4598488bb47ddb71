/*
 * Reads a folder of game assets into memory and checks that they can be used, collecting every
 * fault it meets as a line of text instead of stopping at the first. ReadContent lists the files,
 * and ReadAsset loads each one and checks it by its format. Files directly in the strings folder
 * take another way and are joined into one XML text. The checks report by throwing, and the guard
 * in ReadContent turns that into a fault with the file's path. Checks that look up other assets
 * come last, when the bundle is complete.
 */
#include "ContentFolder.h"

#include "Strings.h"
#include "core/Version.h"

#include <nlohmann/json.hpp>
#include <png.h>
#include <pugixml.hpp>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <fstream>
#include <iterator>

namespace Palvo {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::json;

void CheckPng(const std::string& data) {
    png_image picture{};
    picture.version = PNG_IMAGE_VERSION;
    std::vector<png_byte> pixels;
    bool whole = png_image_begin_read_from_memory(&picture, data.data(), data.size());
    if (whole) {
        // Must be set before the size is asked for, as that depends on it: RGBA takes 4 bytes a
        // pixel, so 100 by 50 needs 20000.
        picture.format = PNG_FORMAT_RGBA;
        pixels.resize(PNG_IMAGE_SIZE(picture));
        // Decodes all the pixels, which finds files that are cut short behind a sound header.
        whole = png_image_finish_read(&picture, nullptr, pixels.data(), 0, nullptr);
    }
    const std::string message = picture.message;
    png_image_free(&picture);
    if (!whole) throw Error("is a broken picture: " + message);
}

void CheckJpg(const std::string& data) {
    // Looks only for the JPEG markers at both ends and decodes nothing; a file that was cut short
    // lacks the second.
    if (!data.starts_with("\xff\xd8") || !data.ends_with("\xff\xd9")) throw Error("is a broken picture");
}

pugi::xml_document ParseXml(const std::string& data) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(data.data(), data.size());
    if (!result) throw Error(std::string("is no XML: ") + result.description());
    return document;
}

void CheckSvg(const std::string& data) {
    const pugi::xml_document document = ParseXml(data);
    // pugixml gives an empty handle for a missing child, so this also catches a document without
    // an svg root.
    if (!document.child("svg").attribute("viewBox"))
        throw Error("is a broken picture: no svg with a viewBox");
}

void CheckOgg(const fs::path& path) {
    OggVorbis_File sound;
    if (ov_fopen(path.c_str(), &sound) != 0) throw Error("is no Ogg Vorbis sound");
    const bool empty = ov_pcm_total(&sound, -1) <= 0;
    // Closes the file before the throw, so it is released in either case.
    ov_clear(&sound);
    if (empty) throw Error("is a sound without length");
}

void Check(const Asset& asset, const fs::path& path) {
    if (asset.Format == "png") CheckPng(asset.Data);
    if (asset.Format == "jpg") CheckJpg(asset.Data);
    if (asset.Format == "svg") CheckSvg(asset.Data);
    if (asset.Format == "xml") ParseXml(asset.Data);
    if (asset.Format == "ogg") CheckOgg(path);
    if (asset.Format == "json") [[maybe_unused]]
        const Json document = Json::parse(asset.Data);
}

Asset ReadAsset(const fs::path& path, const fs::path& folder) {
    Asset asset = AssetAt(path.lexically_relative(folder).generic_string());
    std::ifstream file(path, std::ios::binary);
    asset.Data.assign(std::istreambuf_iterator<char>(file), {});
    // Stream buffer iterators leave the stream's state alone, so this tells of a file that did not
    // open.
    if (!file) throw Error("cannot be read");
    Check(asset, path);
    return asset;
}

// Every sound that a table names must be there, else it would be silent in the game.
void CheckSoundTable(const Asset& table, const Bundle& bundle) {
    const Json members = Json::parse(table.Data);
    for (const auto& [member, value] : members.items()) {
        if (member == "Type") continue;
        // A single name is wrapped into an array, so "a" and ["a", "b"] go through the same loop.
        for (const Json& sound : value.is_array() ? value : Json::array({value}))
            if (!bundle.Find(AssetType::Sound, sound.get<std::string>()))
                throw Error("names a sound that is missing: " + sound.get<std::string>());
    }
}

void CheckVersion(const Bundle& bundle) {
    const Asset* asset = bundle.Find(AssetType::Text, "AssetBundleVersion");
    if (!asset) throw Error("is missing");
    Version version;
    if (!Version::TryParse(Json::parse(asset->Data).value("AssetBundleVersion", ""), version) ||
        version.Build < 0)
        throw Error("has no AssetBundleVersion like 1.4.0");
}

} // namespace

Content ReadContent(const fs::path& folder) {
    Content content;
    const auto guard = [&content](const fs::path& file, const auto& work) {
        try {
            work();
        } catch (const std::exception& error) {
            content.Faults.push_back(file.string() + ": " + error.what());
        }
    };

    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().filename() != "README.md") files.push_back(entry.path());
    // Makes the order of assets and faults repeatable. Of two assets with one name, the later path
    // gets the fault.
    std::sort(files.begin(), files.end());
    // Stable, so both parts stay sorted. Only files directly in strings are split off, not those
    // in folders below it.
    const auto strings = std::stable_partition(files.begin(), files.end(), [&folder](const fs::path& file) {
        return file.parent_path() != folder / "strings";
    });

    Bundle bundle;
    for (auto file = files.begin(); file != strings; ++file)
        guard(*file, [&] {
            Asset asset = ReadAsset(*file, folder);
            if (bundle.Find(asset.Type, asset.Name)) throw Error("has the name of another asset");
            bundle.Assets.push_back(std::move(asset));
        });
    if (strings != files.end())
        bundle.Assets.push_back(
            {AssetType::Text, "Strings", "xml", JoinStrings({strings, files.end()}, content.Faults)});

    // Waits until all files are read, since a table may name a sound that sorts after it.
    for (const Asset& asset : bundle.Assets)
        if (asset.Type == AssetType::SoundTable)
            guard(folder / PathOf(asset), [&] { CheckSoundTable(asset, bundle); });
    guard(folder / "Text/AssetBundleVersion.json", [&] { CheckVersion(bundle); });
    content.Assets = std::move(bundle.Assets);
    return content;
}

} // namespace Palvo

#pragma once

#include "core/Enumeration.h"
#include "core/Errors.h"

#include <cstddef>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Palvo {

ENUMERATION(AssetType,
            Text,       // plain text, XML or JSON, read as it stands
            Sprite,     // a picture, PNG or SVG
            Sound,      // Ogg Vorbis
            SoundTable, // JSON: which sounds stand for what
            Template,   // JSON: an object of a scene
            Document)   // JSON: other data of the game

struct Asset {
    AssetType Type;
    std::string Name;
    std::string Format; // the ending of its file: "png"
    std::string Data;
};

// A piece of the game's content. All of it is in memory and was found to be whole: nothing can fail later.
// docs/bundles.md describes the files.
struct Bundle {
    std::string Name;
    std::vector<Asset> Assets; // in the order of their paths, so sprites stand by name

    // Names are exact. Returns none if the bundle lacks it.
    const Asset* Find(AssetType type, std::string_view name) const;
};

// A bundle's file cannot be read or written.
struct BundleError : Error {
    using Error::Error;
};
// It was cut off or changed, or never was a bundle.
struct DamagedBundleError : BundleError {
    using BundleError::BundleError;
};
// It holds what no bundle may hold: a path that leads elsewhere, an unknown type, too much data.
struct RefusedBundleError : BundleError {
    using BundleError::BundleError;
};

// More than this is refused before it is unpacked.
struct BundleLimits {
    size_t Assets = 10'000;
    size_t Bytes = 256 << 20; // of the file, and of everything in it together
};

Bundle OpenBundle(std::string name, const std::filesystem::path& file, const BundleLimits& limits = {});
Bundle ReadBundle(std::string name, std::string_view archive, const BundleLimits& limits = {});

// The same assets always give the same bytes. Throws a RefusedBundleError for what no bundle may hold.
std::string PackBundle(std::vector<Asset> assets);

// Where an asset stands in a bundle: "Sprite/Castle.png".
std::string PathOf(const Asset& asset);
// The asset that belongs at a path, still without data. Throws a RefusedBundleError if none does.
Asset AssetAt(std::string_view path);

} // namespace Palvo

/*
 * Looks assets up in a loaded bundle by type and name, and reads the bundle's version from a JSON
 * text inside it. The lookups that return lists go through Select and differ only in which names
 * they accept. Results carry the bundle's Ref along with the asset, as the asset lives in the
 * bundle's own list. The last function does a similar search by name over sprite sheets that a
 * provider delivers later.
 */
#include "foundation/content/AssetBundleExtensions.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/SpriteProviders.h"

namespace Palvo::AssetBundleExtensions {
namespace {

constexpr const char* VersionAsset = "AssetBundleVersion";

// ReadJson matches JSON members to the names of fields, so renaming this field would change what
// is read.
struct AssetBundleVersioner {
    std::string AssetBundleVersion;
};

Error MissingAsset(const Bundle& assetBundle, const std::string& assetName) {
    return Error("Cannot find asset: " + assetName + " in AssetBundle(" + assetBundle.Name + ")");
}

// Keeps the order of the bundle's list; no match gives an empty result, and whether that is an
// error is left to the caller.
template <class Predicate>
Assets Select(const Ref<const Bundle>& assetBundle, AssetType type, Predicate isWanted) {
    Assets selected;
    for (const Asset& asset : assetBundle->Assets)
        if (asset.Type == type && isWanted(asset.Name)) selected.emplace_back(assetBundle, &asset);
    return selected;
}

} // namespace

Ref<const Asset> FetchAsset(const Ref<const Bundle>& assetBundle, AssetType type,
                            const std::string& assetName) {
    if (const Asset* asset = assetBundle->Find(type, assetName)) return {assetBundle, asset};
    // Reached only on failure: a second search by name alone tells a wrong type from a missing
    // asset in the message.
    for (const Asset& other : assetBundle->Assets)
        if (other.Name == assetName)
            throw Error("Cannot cast AssetBundle(" + assetBundle->Name + ") asset: " + assetName +
                        " to type " + ToString(type));
    throw MissingAsset(*assetBundle, assetName);
}

Assets FetchAllAssets(const Ref<const Bundle>& assetBundle, AssetType type) {
    return Select(assetBundle, type, [](const std::string&) { return true; });
}

Assets FetchAssetWithSubAssets(const Ref<const Bundle>& assetBundle, AssetType type,
                               const std::string& assetName) {
    const Assets assets = Select(assetBundle, type, [&](const std::string& name) {
        // The underscore keeps out longer names: "Icon" takes "Icon" and "Icon_0" but not "Icons".
        return name == assetName || name.starts_with(assetName + "_");
    });
    if (assets.empty())
        throw Error("Cannot find subassets in asset: " + assetName + " in AssetBundle(" + assetBundle->Name +
                    ")");
    return assets;
}

// No match gives an empty list here, not an Error as in FetchAssetWithSubAssets.
Assets FetchSpritesWithSpriteSheetName(const Ref<const Bundle>& assetBundle,
                                       const std::string& spriteSheetName) {
    return Select(assetBundle, AssetType::Sprite,
                  [&](const std::string& name) { return name.starts_with(spriteSheetName + "."); });
}

Version GetVersion(const Bundle& assetBundle) {
    Version version{0, 1, 0};
    const Asset* asset = assetBundle.Find(AssetType::Text, VersionAsset);
    if (!asset) {
        // Logged, not thrown: a bundle without a version stays usable and counts as 0.1.0.
        Log::Exception(MissingAsset(assetBundle, VersionAsset),
                       "Assetbundle: " + assetBundle.Name + " does not contain a TextAsset called \"" +
                           VersionAsset + "\"!");
        return version;
    }
    AssetBundleVersioner document;
    // Text that is not valid JSON, or of the wrong shape, is passed over; other exceptions still
    // reach the caller.
    try {
        ReadJson(asset->Data, document);
    } catch (const nlohmann::json::exception&) {
    }
    // The result is not checked, so 0.1.0 as the answer for unreadable text rests on TryParse
    // leaving version alone when it fails.
    Version::TryParse(document.AssetBundleVersion, version);
    return version;
}

} // namespace Palvo::AssetBundleExtensions

namespace Palvo {

// The name is copied into the handler, which may run after the caller's string is gone. It is a
// bare prefix, without a separator, so "Icon" also takes the sheet "Icons".
Promise<std::vector<Sprite>> UserInterfaceSpriteSheetProviderExtensions::FetchSpritesWithSpriteSheetName(
    IUserInterfaceSpriteSheetProvider& provider, const std::string& spriteSheetName) {
    return provider.GetAllSpriteSheets().Then(
        nullptr, [spriteSheetName](const std::vector<SpriteSheet>& sheets) {
            std::vector<Sprite> sprites;
            for (const SpriteSheet& sheet : sheets)
                if (sheet.WholeSpriteSheet.Name.starts_with(spriteSheetName))
                    sprites.insert(sprites.end(), sheet.SpriteSheetMembers.begin(),
                                   sheet.SpriteSheetMembers.end());
            return sprites;
        });
}

} // namespace Palvo

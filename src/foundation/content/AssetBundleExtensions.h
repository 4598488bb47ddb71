#pragma once

#include "bundles/Bundle.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Version.h"

#include <string>
#include <vector>

// Takes assets out of bundles. An asset keeps its bundle in memory.
namespace Palvo::AssetBundleExtensions {

using Assets = std::vector<Ref<const Asset>>;

// Throws an Error that names the asset and the bundle if there is none of this name and type.
Ref<const Asset> FetchAsset(const Ref<const Bundle>& assetBundle, AssetType type,
                            const std::string& assetName);
Assets FetchAllAssets(const Ref<const Bundle>& assetBundle, AssetType type);
// The asset and its parts, whose names go on with an underscore. Throws an Error if there is neither.
Assets FetchAssetWithSubAssets(const Ref<const Bundle>& assetBundle, AssetType type,
                               const std::string& assetName);
// The pictures of all parts of a sheet: Icons.001 and so on.
Assets FetchSpritesWithSpriteSheetName(const Ref<const Bundle>& assetBundle,
                                       const std::string& spriteSheetName);

// What the bundle says of its own version; 0.1.0 if it says nothing that can be read.
Version GetVersion(const Bundle& assetBundle);

} // namespace Palvo::AssetBundleExtensions

namespace Palvo {

class IUserInterfaceSpriteSheetProvider;
struct Sprite;

namespace UserInterfaceSpriteSheetProviderExtensions {
// The pictures of every sheet whose name begins so.
Promise<std::vector<Sprite>> FetchSpritesWithSpriteSheetName(IUserInterfaceSpriteSheetProvider& provider,
                                                             const std::string& spriteSheetName);
} // namespace UserInterfaceSpriteSheetProviderExtensions

} // namespace Palvo

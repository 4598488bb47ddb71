#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Version.h"

#include <string>
#include <vector>

namespace Palvo {

// Which version of a bundle a range of client versions uses, both ends included.
struct AssetBundleVersionMap {
    std::string MaxClientVersion;
    std::string MinClientVersion;
    std::string AssetBundleVersion;
};

struct AssetBundleManifestEntry {
    std::string Name;
    std::string LatestAssetBundleVersion;
    std::vector<AssetBundleVersionMap> VersionMaps; // the earlier ones are preferred

    AssetBundleVersionMap GetVersionMapForGameVersion(const Version& gameVersion) const;
};

// The document beside the bundles on the server.
struct AssetBundleManifest {
    std::vector<AssetBundleManifestEntry> AssetBundleManifests;

    // None if the server has no such bundle.
    const AssetBundleManifestEntry* GetManifestEntryForAssetBundle(const std::string& assetBundleName) const;
};

class IAssetBundleManifestProvider {
public:
    virtual ~IAssetBundleManifestProvider() = default;
    virtual Promise<> Setup() = 0; // fetches it anew
    virtual Promise<Ref<const AssetBundleManifest>> Retreive() = 0;
};

} // namespace Palvo

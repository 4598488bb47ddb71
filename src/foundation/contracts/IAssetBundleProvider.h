#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo {

struct Bundle;

// The bundles whose loaded copy is older than the version that this client needs.
class IAssetBundleUpdateInfo {
public:
    virtual ~IAssetBundleUpdateInfo() = default;
    virtual bool RequiresUpdates() const = 0;
    virtual std::vector<std::string> NeededAssetBundleNames() const = 0;
    virtual Promise<int64_t> GetTotalUpdateSize() = 0; // in bytes
};

// The game's content, in six bundles. A bundle is fetched when it is first asked for, and from the device's
// cache after that. The promises report the progress.
class IAssetBundleProvider {
public:
    using BundlePromise = Promise<Ref<const Bundle>>;

    virtual ~IAssetBundleProvider() = default;
    virtual BundlePromise Mapping() = 0;
    virtual BundlePromise Models() = 0;
    virtual BundlePromise Sounds() = 0;
    virtual BundlePromise Text() = 0; // of the current culture
    virtual BundlePromise Tutorial() = 0;
    virtual BundlePromise Interstitials() = 0;
    virtual Promise<std::string> GetTextAssetBundleName() = 0;
    virtual Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() = 0;
};

// Which copy of a bundle the device keeps. A higher number fetches the bundle anew.
class IAssetBundleCache {
public:
    virtual ~IAssetBundleCache() = default;
    virtual uint32_t GetAssetBundleCacheVersion(const std::string& assetBundleName) = 0;
    virtual void SetAssetBundleCacheVersion(const std::string& assetBundleName, uint32_t newCacheVersion) = 0;
};

} // namespace Palvo

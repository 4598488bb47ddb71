#pragma once

#include "engine/contracts/IPreferences.h"
#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {

// Keeps the versions of the device's copies in the preferences.
class PlayerPrefAssetBundleCache final : public IAssetBundleCache {
public:
    explicit PlayerPrefAssetBundleCache(IPreferences& preferences) : _preferences(preferences) {}

    uint32_t GetAssetBundleCacheVersion(const std::string& assetBundleName) override {
        return uint32_t(_preferences.GetInt(assetBundleName + "-version", 1));
    }
    void SetAssetBundleCacheVersion(const std::string& assetBundleName, uint32_t newCacheVersion) override {
        _preferences.SetInt(assetBundleName + "-version", int32_t(newCacheVersion));
    }

private:
    IPreferences& _preferences;
};

} // namespace Palvo

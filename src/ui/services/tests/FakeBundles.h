/*
 * Stands in for the asset bundle provider: an operation returns whatever promise the test has put
 * under its name, and Loaded makes one that is already resolved.
 */
#pragma once

#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <map>
#include <utility>

namespace Palvo {

// Hands out the bundles that a test gives it, by the names of the operations.
struct FakeBundles : IAssetBundleProvider {
    // Looked up at the time of the call, so a test can swap an entry between two loads. A name
    // without an entry gets a default promise, which is added to the map.
    std::map<std::string, BundlePromise> Bundles;

    static BundlePromise Loaded(std::string name, std::vector<Asset> assets) {
        return BundlePromise::Resolved(std::make_shared<Bundle>(Bundle{std::move(name), std::move(assets)}));
    }
    BundlePromise Mapping() override { return Bundles["Mapping"]; }
    BundlePromise Models() override { return Bundles["Models"]; }
    BundlePromise Sounds() override { return Bundles["Sounds"]; }
    BundlePromise Text() override { return Bundles["Text"]; }
    BundlePromise Tutorial() override { return Bundles["Tutorial"]; }
    BundlePromise Interstitials() override { return Bundles["Interstitials"]; }
    Promise<std::string> GetTextAssetBundleName() override { return {}; }
    Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() override { return {}; }
};

} // namespace Palvo

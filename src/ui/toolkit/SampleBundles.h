#pragma once

#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {

// Serves the catalogue of texts that is built into the client, and nothing else. For tools that run without a
// server:
//
//     SampleBundles bundles;
//     AssetBundleTextProvider texts(bundles, resetTextAssetBundleSignal, timers);
class SampleBundles final : public IAssetBundleProvider {
public:
    BundlePromise Mapping() override { return None(); }
    BundlePromise Models() override { return None(); }
    BundlePromise Sounds() override { return None(); }
    BundlePromise Text() override;
    BundlePromise Tutorial() override { return None(); }
    BundlePromise Interstitials() override { return None(); }
    Promise<std::string> GetTextAssetBundleName() override;
    Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() override;

private:
    static BundlePromise None();
};

} // namespace Palvo

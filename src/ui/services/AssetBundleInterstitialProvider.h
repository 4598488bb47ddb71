#pragma once

#include "core/Owner.h"
#include "ui/contracts/IInterstitialService.h"

namespace Palvo {

class IAssetBundleProvider;

// The pictures of the interstitials bundle. Their names tell what they are for: Castle_1_PreviewSkin_7 has
// the priority 1 and shows the skin 7. Pictures with other names are none.
class AssetBundleInterstitialProvider final : public IInterstitialProvider, private Owner {
public:
    explicit AssetBundleInterstitialProvider(IAssetBundleProvider& assetBundleProvider)
        : _assetBundleProvider(assetBundleProvider) {}

    Promise<std::vector<Ref<InterstitialInfo>>> GetAllInterstitialInfo() override;

private:
    IAssetBundleProvider& _assetBundleProvider;
};

} // namespace Palvo

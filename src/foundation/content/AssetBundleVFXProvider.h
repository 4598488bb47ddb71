#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IVfxProvider.h"

namespace Palvo {

class IAssetBundleProvider;

// Takes the effects from the models.
class AssetBundleVFXProvider final : public IVfxProvider, private Owner {
public:
    explicit AssetBundleVFXProvider(IAssetBundleProvider& assetBundleProvider)
        : _assetBundleProvider(assetBundleProvider) {}

private:
    Vfx ModelFetch(const std::string& name) override;

    IAssetBundleProvider& _assetBundleProvider;
};

} // namespace Palvo

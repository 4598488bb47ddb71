#include "foundation/content/AssetBundleVFXProvider.h"

#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {

IVfxProvider::Vfx AssetBundleVFXProvider::ModelFetch(const std::string& name) {
    const IAssetBundleProvider::BundlePromise models = _assetBundleProvider.Models();
    const Vfx effect = models.Then(this, [name](const Ref<const Bundle>& bundle) {
        return AssetBundleExtensions::FetchAsset(bundle, AssetType::Template, name);
    });
    models.Progress(this, [effect](float progress) { effect.ReportProgress(progress * 0.8f); });
    return effect;
}

} // namespace Palvo

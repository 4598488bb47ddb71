#pragma once

#include "core/DateTime.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "foundation/contracts/ITextAssetBundleUpdateService.h"

namespace Palvo {

class IApplication;
class IAssetBundleCache;
class IAssetBundleManifestProvider;
class IAssetBundleProvider;
struct AssetBundleManifest;
struct Bundle;
struct ResetTextAssetBundleSignal;

// Compares the texts with a new manifest, and has them loaded again if they are too old.
class TextAssetBundleUpdateService final : public ITextAssetBundleUpdateService, private Owner {
public:
    TextAssetBundleUpdateService(IAssetBundleProvider& assetBundleProvider,
                                 IAssetBundleManifestProvider& assetBundleManifestProvider,
                                 IApplication& application, IAssetBundleCache& assetBundleCache,
                                 ResetTextAssetBundleSignal& resetTextAssetBundleSignal);

    Promise<> TryUpdate() override;

private:
    void Compare(const AssetBundleManifest& manifest, const Bundle* text);

    IAssetBundleProvider& _assetBundleProvider;
    IAssetBundleManifestProvider& _assetBundleManifestProvider;
    IApplication& _application;
    IAssetBundleCache& _assetBundleCache;
    ResetTextAssetBundleSignal& _resetTextAssetBundleSignal;
    DateTime _lastChecked; // or made
    Promise<> _check = Promise<>::Resolved();
};

} // namespace Palvo

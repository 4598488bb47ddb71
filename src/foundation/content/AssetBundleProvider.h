#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "core/Version.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <map>
#include <memory>
#include <string>

namespace Palvo {

class AssetBundleUpdateInfo;
class BundleStore;
class IApplication;
class IAssetBundleManifestProvider;
class ICultureProvider;
class IHttpTransport;
class PromiseTimerRunner;
struct AssetBundleManifest;
struct ResetTextAssetBundleSignal;

// Gets each bundle once, and notes which of them are older than the manifest demands:
// those stay in use until the client starts again.
class AssetBundleProvider final : public IAssetBundleProvider, public IInitializable, private Owner {
public:
    AssetBundleProvider(ICultureProvider& cultureProvider,
                        IAssetBundleManifestProvider& assetBundleManifestProvider,
                        IAssetBundleCache& assetBundleCache, BundleStore& store, IApplication& application,
                        IHttpTransport& transport, ResetTextAssetBundleSignal& resetTextAssetBundleSignal,
                        PromiseTimerRunner& timers);
    ~AssetBundleProvider() override;

    void Initialize() override; // begins to load all bundles but the interstitials

    BundlePromise Mapping() override { return GetAssetBundle("mapping"); }
    BundlePromise Models() override { return GetAssetBundle("models"); }
    BundlePromise Sounds() override { return GetAssetBundle("sounds"); }
    BundlePromise Text() override;
    BundlePromise Tutorial() override { return GetAssetBundle("tutorial"); }
    BundlePromise Interstitials() override { return GetAssetBundle("interstitials"); }
    Promise<std::string> GetTextAssetBundleName() override;
    Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() override;

private:
    BundlePromise GetAssetBundle(const std::string& bundleName);
    BundlePromise DownloadAndCache(const std::string& bundleName);
    Promise<Ref<const AssetBundleManifest>> ManifestFor(const std::string& bundleName);
    BundlePromise Download(const std::string& bundleName, const Version& neededAssetBundleVersion);
    Version GetNeededVersion(const AssetBundleManifest* manifest, const std::string& bundleName);
    void CheckBundleVersion(const Bundle& assetBundle, const Version& neededAssetBundleVersion,
                            const std::string& address);
    std::string GetAssetBundleFullURL(const std::string& assetBundleName, const Version& assetBundleVersion);

    ICultureProvider& _cultureProvider;
    IAssetBundleManifestProvider& _assetBundleManifestProvider;
    IAssetBundleCache& _assetBundleCache;
    BundleStore& _store;
    IApplication& _application;
    PromiseTimerRunner& _timers;
    std::shared_ptr<AssetBundleUpdateInfo> _assetBundleUpdateInfo;

    std::map<std::string, BundlePromise> _assetBundles; // loaded or under way
};

} // namespace Palvo

#include "foundation/content/AssetBundleProvider.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/content/AssetBundleUpdateInfo.h"
#include "foundation/content/BundleStore.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/contracts/IAssetBundleManifestProvider.h"
#include "foundation/contracts/ICultureProvider.h"

#include <algorithm>
#include <cctype>

namespace Palvo {
namespace {

// The share of a transfer in the progress of a bundle; the rest is for looking into it.
constexpr float TransferShare = 0.95f;
constexpr float PatientSeconds = 10;

const char* PlatformWord(ApplicationPlatform platform) {
    return platform == ApplicationPlatform::Android        ? "android"
           : platform == ApplicationPlatform::IPhonePlayer ? "ios"
                                                           : "windows"; // all desktops
}

} // namespace

AssetBundleProvider::AssetBundleProvider(ICultureProvider& cultureProvider,
                                         IAssetBundleManifestProvider& assetBundleManifestProvider,
                                         IAssetBundleCache& assetBundleCache, BundleStore& store,
                                         IApplication& application, IHttpTransport& transport,
                                         ResetTextAssetBundleSignal& resetTextAssetBundleSignal,
                                         PromiseTimerRunner& timers)
    : _cultureProvider(cultureProvider), _assetBundleManifestProvider(assetBundleManifestProvider),
      _assetBundleCache(assetBundleCache), _store(store), _application(application), _timers(timers),
      _assetBundleUpdateInfo(std::make_shared<AssetBundleUpdateInfo>(transport, application)) {
    resetTextAssetBundleSignal.Subscribe(this, [this] {
        GetTextAssetBundleName().Then(this, [this](const std::string& name) { _assetBundles.erase(name); });
    });
}

AssetBundleProvider::~AssetBundleProvider() = default;

void AssetBundleProvider::Initialize() {
    // A failure is logged, and whoever asks next tries again.
    for (const BundlePromise& bundle : {Mapping(), Models(), Sounds(), Text(), Tutorial()})
        bundle.Catch(this, [](const std::exception&) {});
}

Promise<std::string> AssetBundleProvider::GetTextAssetBundleName() {
    return _cultureProvider.GetCulture().Then(this, [](const Culture& culture) {
        std::string name = "text." + culture.Name;
        std::transform(name.begin(), name.end(), name.begin(),
                       [](char c) { return char(std::tolower(uint8_t(c))); });
        return name;
    });
}

AssetBundleProvider::BundlePromise AssetBundleProvider::Text() {
    return GetTextAssetBundleName().Then(this,
                                         [this](const std::string& name) { return GetAssetBundle(name); });
}

Promise<Ref<IAssetBundleUpdateInfo>> AssetBundleProvider::GetAssetBundleUpdateInfo() {
    return Promise<Ref<IAssetBundleUpdateInfo>>::Resolved(_assetBundleUpdateInfo);
}

AssetBundleProvider::BundlePromise AssetBundleProvider::GetAssetBundle(const std::string& bundleName) {
    const auto present = _assetBundles.find(bundleName);
    if (present == _assetBundles.end()) return DownloadAndCache(bundleName);
    const BundlePromise bundle = present->second;
    if (bundle.IsResolved()) return bundle;
    // Whoever waits for the download of somebody else begins his own when that fails.
    const BundlePromise joined =
        bundle.Catch(this, [this, bundleName](const std::exception&) { return GetAssetBundle(bundleName); });
    bundle.Progress(this, [joined](float progress) { joined.ReportProgress(progress); });
    return joined;
}

AssetBundleProvider::BundlePromise AssetBundleProvider::DownloadAndCache(const std::string& bundleName) {
    const BundlePromise bundle;
    _assetBundles[bundleName] = bundle;
    ManifestFor(bundleName)
        .Catch(this,
               [bundleName](const std::exception& error) -> Ref<const AssetBundleManifest> {
                   Log::Exception(error, "AssetBundleProvider.DownloadAndCache Failed for " + bundleName);
                   return nullptr;
               })
        .Then(this,
              [this, bundleName, bundle](const Ref<const AssetBundleManifest>& manifest) {
                  const BundlePromise download =
                      Download(bundleName, GetNeededVersion(manifest.get(), bundleName));
                  download.Progress(this, [bundle](float progress) { bundle.ReportProgress(progress); });
                  return download;
              })
        .Then(this,
              [bundleName, bundle](const Ref<const Bundle>& loaded) {
                  Log::Trace("Successfully downloaded and version checked " + bundleName,
                             "AssetBundleProvider.DownloadAndCache");
                  bundle.ReportProgress(1);
                  bundle.Resolve(loaded);
              })
        .Catch(this, [this, bundleName, bundle](const std::exception_ptr& error) {
            Log::Exception(error, "AssetBundleProvider.DownloadAndCache");
            const auto present = _assetBundles.find(bundleName);
            if (present != _assetBundles.end() && present->second == bundle) _assetBundles.erase(present);
            bundle.ReportProgress(1);
            bundle.Reject(error);
        });
    return bundle;
}

// Whoever has the bundle need not wait for a host that is silent.
Promise<Ref<const AssetBundleManifest>> AssetBundleProvider::ManifestFor(const std::string& bundleName) {
    const Promise<Ref<const AssetBundleManifest>> manifest;
    manifest.Follow(_assetBundleManifestProvider.Retreive());
    if (manifest.IsPending() &&
        _store.Has(bundleName, _assetBundleCache.GetAssetBundleCacheVersion(bundleName)))
        _timers.Wait(this, PatientSeconds).Then(this, [manifest] {
            manifest.Reject(Error("The manifest does not come"));
        });
    return manifest;
}

// Without a manifest any version is good enough.
Version AssetBundleProvider::GetNeededVersion(const AssetBundleManifest* manifest,
                                              const std::string& bundleName) {
    Version client;
    if (!Version::TryParse(_application.Version(), client))
        throw Error("Cannot Parse Client Version: " + _application.Version());
    Version needed{0, 1, 0};
    if (!manifest) return needed;
    const AssetBundleManifestEntry* entry = manifest->GetManifestEntryForAssetBundle(bundleName);
    if (!entry) throw Error("Cannot retreive asset bundle manifest entry for assetBundle " + bundleName);
    const std::string version = entry->GetVersionMapForGameVersion(client).AssetBundleVersion;
    if (!Version::TryParse(version, needed))
        throw Error("Cannot Parse needed asset bundle version: " + version);
    return needed;
}

AssetBundleProvider::BundlePromise AssetBundleProvider::Download(const std::string& bundleName,
                                                                 const Version& neededAssetBundleVersion) {
    const std::string address = GetAssetBundleFullURL(bundleName, neededAssetBundleVersion);
    Log::Trace("Download " + bundleName + " AssetBundle starting", "AssetBundleProvider.Download()");
    const uint32_t cacheVersion = _assetBundleCache.GetAssetBundleCacheVersion(bundleName);
    const bool isKept = _store.Has(bundleName, cacheVersion);
    const BundlePromise transfer = _store.Load(bundleName, cacheVersion, address);
    const BundlePromise download =
        transfer.Then(this, [=, this](const Ref<const Bundle>& bundle) {
            Log::Trace("Downloaded and extracted assetbundle " + bundle->Name,
                       "AssetBundleProvider.Download()");
            // What has just come from the server would be the same again: nobody could begin to play.
            if (isKept) CheckBundleVersion(*bundle, neededAssetBundleVersion, address);
            Log::Trace("Successfully got AssetBundle " + bundle->Name + " from " + address,
                       "Asset Bundle Provider");
            return bundle;
        });
    transfer.Progress(this,
                      [download](float progress) { download.ReportProgress(progress * TransferShare); });
    return download;
}

void AssetBundleProvider::CheckBundleVersion(const Bundle& assetBundle,
                                             const Version& neededAssetBundleVersion,
                                             const std::string& address) {
    if (AssetBundleExtensions::GetVersion(assetBundle) >= neededAssetBundleVersion) return;
    Log::Trace("Needs to update " + assetBundle.Name, "AssetBundleProvider.CheckBundleVersion()");
    _assetBundleUpdateInfo->AddNeededAssetBundleUpdate(assetBundle.Name, address);
}

std::string AssetBundleProvider::GetAssetBundleFullURL(const std::string& assetBundleName,
                                                       const Version& assetBundleVersion) {
    if (assetBundleVersion.Build < 0)
        throw Error("Bundle version " + assetBundleVersion.ToString() + " has no third number");
    const Version folder{assetBundleVersion.Major, assetBundleVersion.Minor, assetBundleVersion.Build};
    return Configuration::CurBaseAssetUrl() + folder.ToString() + "/" +
           PlatformWord(_application.Platform()) + "-" + assetBundleName + ".bundle";
}

} // namespace Palvo

#include "foundation/content/TextAssetBundleUpdateService.h"

#include "core/Errors.h"
#include "engine/contracts/IApplication.h"
#include "foundation/PalvoTime.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/contracts/IAssetBundleManifestProvider.h"
#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {

TextAssetBundleUpdateService::TextAssetBundleUpdateService(
    IAssetBundleProvider& assetBundleProvider, IAssetBundleManifestProvider& assetBundleManifestProvider,
    IApplication& application, IAssetBundleCache& assetBundleCache,
    ResetTextAssetBundleSignal& resetTextAssetBundleSignal)
    : _assetBundleProvider(assetBundleProvider), _assetBundleManifestProvider(assetBundleManifestProvider),
      _application(application), _assetBundleCache(assetBundleCache),
      _resetTextAssetBundleSignal(resetTextAssetBundleSignal), _lastChecked(PalvoTime::UtcNow()) {}

Promise<> TextAssetBundleUpdateService::TryUpdate() {
    if (PalvoTime::UtcNow() - _lastChecked < TimeSpan::FromMinutes(5)) return Promise<>::Resolved();
    if (_check.IsPending())
        return _check.Catch(this, [](const std::exception&) {}).Then(this, [this] { return TryUpdate(); });

    const Promise<> check;
    _check = check;
    const Promise<Ref<const Bundle>> text =
        _assetBundleProvider.Text().Catch(this, [](const std::exception&) { return Ref<const Bundle>(); });
    check.Follow(_assetBundleManifestProvider.Setup()
                     .Then(this, [this] { return _assetBundleManifestProvider.Retreive(); })
                     .Then(this, [this, text](const Ref<const AssetBundleManifest>& manifest) {
                         return text.Then(this, [this, manifest](const Ref<const Bundle>& bundle) {
                             Compare(*manifest, bundle.get());
                             _lastChecked = PalvoTime::UtcNow();
                         });
                     }));
    return check;
}

void TextAssetBundleUpdateService::Compare(const AssetBundleManifest& manifest, const Bundle* text) {
    Version client;
    if (text && Version::TryParse(_application.Version(), client)) {
        const AssetBundleManifestEntry* entry = manifest.GetManifestEntryForAssetBundle(text->Name);
        if (!entry) throw Error("The manifest does not name the texts " + text->Name);
        Version needed;
        const bool isKnown =
            Version::TryParse(entry->GetVersionMapForGameVersion(client).AssetBundleVersion, needed);
        if (isKnown && AssetBundleExtensions::GetVersion(*text) >= needed) return;
        _assetBundleCache.SetAssetBundleCacheVersion(
            text->Name, _assetBundleCache.GetAssetBundleCacheVersion(text->Name) + 1);
    }
    _resetTextAssetBundleSignal.Fire();
}

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IAssetBundleManifestProvider.h"

namespace Palvo {

class IHttpTransport;
struct HttpRequest;
struct HttpResponse;

// Fetches the manifest beside the bundles, and keeps it.
class AssetBundleManifestProviderBridge final : public IAssetBundleManifestProvider, private Owner {
public:
    explicit AssetBundleManifestProviderBridge(IHttpTransport& transport) : _transport(transport) {}

    Promise<> Setup() override; // joins a fetch that is under way
    Promise<Ref<const AssetBundleManifest>> Retreive() override;

private:
    Promise<HttpResponse> Request(const HttpRequest& request, int retriesLeft);

    IHttpTransport& _transport;
    Ref<const AssetBundleManifest> _manifest;
    Promise<> _fetch = Promise<>::Resolved();
};

} // namespace Palvo

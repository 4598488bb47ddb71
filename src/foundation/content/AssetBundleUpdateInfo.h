#pragma once

#include "core/OrderedMap.h"
#include "core/Owner.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <string>

namespace Palvo {

class IApplication;
class IHttpTransport;

// Collects the outdated bundles with the addresses of their successors.
class AssetBundleUpdateInfo final : public IAssetBundleUpdateInfo, private Owner {
public:
    AssetBundleUpdateInfo(IHttpTransport& transport, IApplication& application)
        : _transport(transport), _application(application) {}

    bool RequiresUpdates() const override { return !_neededUpdates.IsEmpty(); }
    std::vector<std::string> NeededAssetBundleNames() const override;
    Promise<int64_t> GetTotalUpdateSize() override;

    // The first address of a bundle stays.
    void AddNeededAssetBundleUpdate(const std::string& assetBundleName, const std::string& address);
    Promise<int64_t> GetContentLength(const std::string& address);

private:
    IHttpTransport& _transport;
    IApplication& _application;
    OrderedMap<std::string, std::string> _neededUpdates;
};

} // namespace Palvo

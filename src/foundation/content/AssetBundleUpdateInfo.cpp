#include "foundation/content/AssetBundleUpdateInfo.h"

#include "core/Numbers.h"
#include "engine/contracts/IApplication.h"
#include "foundation/contracts/ApiExceptions.h"

#include <numeric>

namespace Palvo {
namespace {

int64_t ReadContentLength(const HttpResponse& response) {
    if (!response.IsSuccess())
        throw HTTPErrorException(response.Status,
                                 HTTPRequestErrorHandler(response.End, response.Status).Message);
    const std::string& header = response.Header("content-length");
    if (header.empty()) throw HTTPErrorException(response.Status, "Cannot find 'Content-Length' Header");
    int64_t length = 0;
    if (!TryParseNumber(header, length))
        throw HTTPErrorException(response.Status,
                                 "Unable to parse value from 'Content-Length' Header. It has a value of " +
                                     header);
    return length;
}

} // namespace

std::vector<std::string> AssetBundleUpdateInfo::NeededAssetBundleNames() const {
    std::vector<std::string> names;
    for (const auto& [name, address] : _neededUpdates) names.push_back(name);
    return names;
}

void AssetBundleUpdateInfo::AddNeededAssetBundleUpdate(const std::string& assetBundleName,
                                                       const std::string& address) {
    if (!_neededUpdates.Contains(assetBundleName)) _neededUpdates.Add(assetBundleName, address);
}

Promise<int64_t> AssetBundleUpdateInfo::GetTotalUpdateSize() {
    std::vector<Promise<int64_t>> lengths;
    for (const auto& [name, address] : _neededUpdates) lengths.push_back(GetContentLength(address));
    return All(lengths).Then(this, [](const std::vector<int64_t>& sizes) {
        return std::accumulate(sizes.begin(), sizes.end(), int64_t(0));
    });
}

Promise<int64_t> AssetBundleUpdateInfo::GetContentLength(const std::string& address) {
    const std::string userAgent =
        "VeyraRealms-" + ToString(_application.Platform()) + "/" + _application.Version();
    return _transport
        .Send({.Method = HttpMethod::Head,
               .Url = address,
               .Headers = {{"User-Agent", userAgent}},
               .TimeoutSeconds = 5})
        .Then(this, ReadContentLength);
}

} // namespace Palvo

#pragma once

#include "core/Errors.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/WorkerPool.h"

#include <cstdint>
#include <filesystem>
#include <string>

namespace Palvo {

class BundleTrial;
class IHttpTransport;
class PromiseTimerRunner;
struct Bundle;
struct FileLocations;

// Brings bundles from the device's disk, and those that are missing there from the server. It keeps one copy
// of each, under the version that it was asked for; a damaged one is fetched again.
class BundleStore final : private Owner {
public:
    using BundlePromise = Promise<Ref<const Bundle>>;

    BundleStore(IHttpTransport& transport, PromiseTimerRunner& timers, const FileLocations& locations,
                BundleTrial& trial);

    bool Has(const std::string& name, uint32_t cacheVersion) const; // on the device's disk
    // The promise reports the progress of the transfer, if there is one.
    BundlePromise Load(const std::string& name, uint32_t cacheVersion, const std::string& address);

private:
    std::filesystem::path FileOf(const std::string& name, uint32_t cacheVersion) const;
    BundlePromise Download(const std::string& name, const std::filesystem::path& file,
                           const std::string& address);
    BundlePromise Transfer(const std::string& name, const std::filesystem::path& file,
                           const std::string& address);

    IHttpTransport& _transport;
    PromiseTimerRunner& _timers;
    const std::filesystem::path _folder;
    BundleTrial& _trial;
    bool _isOnTrial = false;
    Promise<> _lastTransferEnded = Promise<>::Resolved(); // whatever its outcome
    WorkerPool _worker{1};                                // unpacking would hold up frames
};

} // namespace Palvo

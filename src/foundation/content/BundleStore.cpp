#include "foundation/content/BundleStore.h"

#include "bundles/Bundle.h"
#include "core/Background.h"
#include "core/Log.h"
#include "core/WholeFile.h"
#include "engine/contracts/FileLocations.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/content/BundleTrial.h"

namespace Palvo {
namespace {

namespace fs = std::filesystem;

// A slow network may take its time: whoever waits gives up when nothing moves any more.
constexpr float SecondsOfTransfer = 24 * 60 * 60;
constexpr float SecondsOfSilence = 30;

constexpr const char* BundleFileEnding = ".bundle";

// What a worker found. Only the main thread logs.
struct Found {
    Ref<const Bundle> Content;
    std::string Problem;
};

Ref<const Bundle> Reported(const Found& found) {
    if (!found.Problem.empty()) Log::Exception(found.Problem, "BundleStore");
    return found.Content;
}

// The kept copy, if there is one. What cannot be read is removed.
Found OpenKept(const std::string& name, const fs::path& file) {
    std::error_code ignored;
    if (!fs::exists(file, ignored)) return {};
    try {
        return {std::make_shared<Bundle>(OpenBundle(name, file)), ""};
    } catch (const BundleError& error) {
        fs::remove(file, ignored);
        return {nullptr, error.what()};
    }
}

// Other versions of the bundle, and what was left half written.
void RemoveOthers(const std::string& name, const fs::path& file) {
    std::error_code ignored;
    for (const fs::directory_entry& other : fs::directory_iterator(file.parent_path(), ignored)) {
        const bool isOfName = other.path().filename().string().starts_with(name + "-");
        if (isOfName && other.path() != file) fs::remove(other.path(), ignored);
    }
}

// A copy that cannot be kept is good for this run.
Found Unpack(const std::string& name, const fs::path& file, const std::string& data) {
    const auto bundle = std::make_shared<Bundle>(ReadBundle(name, data));
    try {
        WriteWholeFile(file, data);
        RemoveOthers(name, file);
    } catch (const std::exception& error) {
        return {bundle, "Bundle " + name + " cannot be kept: " + error.what()};
    }
    return {bundle, ""};
}

} // namespace

BundleStore::BundleStore(IHttpTransport& transport, PromiseTimerRunner& timers,
                         const FileLocations& locations, BundleTrial& trial)
    : _transport(transport), _timers(timers), _folder(locations.Cache / "bundles"), _trial(trial) {}

fs::path BundleStore::FileOf(const std::string& name, uint32_t cacheVersion) const {
    return _folder / (name + "-" + std::to_string(cacheVersion) + BundleFileEnding);
}

bool BundleStore::Has(const std::string& name, uint32_t cacheVersion) const {
    std::error_code ignored;
    return fs::exists(FileOf(name, cacheVersion), ignored);
}

BundleStore::BundlePromise BundleStore::Load(const std::string& name, uint32_t cacheVersion,
                                             const std::string& address) {
    const fs::path file = FileOf(name, cacheVersion);
    if (!std::exchange(_isOnTrial, true)) _worker.Run([&trial = _trial] { trial.Begin(); });
    return InBackground(_worker, _timers, this, [name, file] { return OpenKept(name, file); })
        .Then(this, [this, name, file, address](const Found& found) {
            const Ref<const Bundle> kept = Reported(found);
            return kept ? BundlePromise::Resolved(kept) : Download(name, file, address);
        });
}

BundleStore::BundlePromise BundleStore::Download(const std::string& name, const fs::path& file,
                                                 const std::string& address) {
    const BundlePromise download;
    const Promise<> ended;
    const Promise<> previousEnded = std::exchange(_lastTransferEnded, ended);
    download.Follow(
        previousEnded.Then(this, [this, name, file, address] { return Transfer(name, file, address); }));
    download.Finally(this, [ended] { ended.Resolve(); }).Catch(this, [](const std::exception&) {});
    return download;
}

BundleStore::BundlePromise BundleStore::Transfer(const std::string& name, const fs::path& file,
                                                 const std::string& address) {
    const Promise<HttpResponse> transfer = _transport.Send({.Url = address,
                                                            .TimeoutSeconds = SecondsOfTransfer,
                                                            .LongestBody = BundleLimits().Bytes,
                                                            .LongestSilence = SecondsOfSilence});
    const BundlePromise bundle =
        transfer.Then(this, [this, name, file, address](const HttpResponse& response) {
            if (response.End != HttpEnd::Finished || response.Status != 200)
                throw Error(
                    "HTTP error on " + address + " \n " +
                    (response.End == HttpEnd::Finished ? response.StatusMessage : ToString(response.End)) +
                    " " + std::to_string(response.Status));
            return InBackground(_worker, _timers, this,
                                [name, file, data = response.Body] { return Unpack(name, file, data); })
                .Then(this, Reported);
        });
    transfer.Progress(this, [bundle](float progress) { bundle.ReportProgress(progress); });
    return bundle;
}

} // namespace Palvo

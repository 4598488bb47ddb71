#pragma once

#include "modules/outside/reports/IReportingKit.h"

#include <cstddef>
#include <filesystem>
#include <mutex>

namespace Palvo {

struct FileLocations;

// Reports that never leave the device: lines of JSON beside the preferences, those of the last runs. What
// proves who somebody is, or is worth money, is not written.
class ReportFile final : public IReportingKit {
public:
    static constexpr size_t LargestFile = 1 << 20; // bytes, and as much again of what was before

    explicit ReportFile(const FileLocations& locations);
    void Report(ReportKind kind, const Fields& fields) override;

    static std::string WithoutSecrets(const std::string& text);

private:
    std::mutex _mutex;
    const std::filesystem::path _path;
};

} // namespace Palvo

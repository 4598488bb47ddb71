#include "modules/outside/reports/ReportFile.h"

#include "core/DateTime.h"
#include "engine/contracts/FileLocations.h"

#include <nlohmann/json.hpp>

#include <fstream>
#include <regex>

namespace Palvo {

ReportFile::ReportFile(const FileLocations& locations) : _path(locations.Data / "reports.jsonl") {
    std::error_code ignored;
    std::filesystem::create_directories(locations.Data, ignored);
}

std::string ReportFile::WithoutSecrets(const std::string& text) {
    // Signed tokens, and the values of arguments that are secret.
    static const std::regex token(R"(eyJ[\w-]+\.[\w-]+\.[\w-]*)");
    static const std::regex argument(
        R"re(((?:payload|token|secret|rewardcode|prizecode)"?\s*[=:]\s*"?)[^\s&",}]+)re", std::regex::icase);
    constexpr size_t longest = 8192; // such expressions are slow
    const std::string first = text.substr(0, longest);
    return std::regex_replace(std::regex_replace(first, token, "***"), argument, "$1***");
}

void ReportFile::Report(ReportKind kind, const Fields& fields) {
    nlohmann::ordered_json line = {{"At", DateTime::SystemUtcNow().ToIsoString()}, {"Kind", ToString(kind)}};
    for (const auto& [name, value] : fields) line[name] = WithoutSecrets(value);
    const std::string text = line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace) + "\n";

    const std::scoped_lock lock(_mutex);
    std::error_code error;
    const auto size = std::filesystem::file_size(_path, error);
    if (!error && size + text.size() > LargestFile)
        std::filesystem::rename(_path, _path.string() + ".old", error);
    std::ofstream(_path, std::ios::app) << text;
    std::filesystem::permissions(
        _path, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write, error);
}

} // namespace Palvo

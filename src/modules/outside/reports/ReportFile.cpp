#include "modules/outside/reports/ReportFile.h"

#include "core/DateTime.h"
#include "engine/contracts/FileLocations.h"

#include <QRegularExpression>
#include <QString>
#include <nlohmann/json.hpp>

#include <fstream>

namespace Palvo {

ReportFile::ReportFile(const FileLocations& locations) : _path(locations.Data / "reports.jsonl") {
    std::error_code ignored;
    std::filesystem::create_directories(locations.Data, ignored);
}

std::string ReportFile::WithoutSecrets(const std::string& text) {
    // Signed tokens, and the values of arguments that are secret.
    static const QRegularExpression token(R"(eyJ[\w-]+\.[\w-]+\.[\w-]*)");
    static const QRegularExpression argument(
        R"re(((?:payload|token|secret|rewardcode|prizecode)"?\s*[=:]\s*"?)[^\s&",}]+)re",
        QRegularExpression::CaseInsensitiveOption);
    return QString::fromStdString(text).replace(token, "***").replace(argument, "\\1***").toStdString();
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

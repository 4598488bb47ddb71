#include "engine/contracts/FileLocations.h"
#include "modules/outside/reports/CrashReportLogHandler.h"
#include "modules/outside/reports/ReportFile.h"

#include <QTemporaryDir>

#include <fstream>

namespace Palvo {
namespace {

TEST(Reports, HoldNoSecrets) {
    const std::pair<const char*, const char*> texts[] = {
        {"Bearer eyJhbGciOi.eyJzdWIi.c2ln is old", "Bearer *** is old"},
        {"https://a.test/x?payload=CgJtZQ%3D%3D&b=1", "https://a.test/x?payload=***&b=1"},
        {R"({"RewardCode": "GOLD-77", "Placed": 3})", R"({"RewardCode": "***", "Placed": 3})"},
        {"Nothing to hide", "Nothing to hide"},
    };
    for (const auto& [text, written] : texts) EXPECT_EQ(ReportFile::WithoutSecrets(text), written);
}

TEST(Reports, StayBelowTheirSize) {
    const QTemporaryDir folder;
    const std::filesystem::path data = folder.path().toStdString();
    ReportFile file({data, data});
    CrashReportLogHandler log(file);
    std::string heard;
    log.OnEventLogged.Subscribe(nullptr, [&](const std::string& name, const std::string&) {
        heard += name;
        throw std::runtime_error("a faulty listener");
    });
    log.Log(LogTypeEnum::Event, "Session Info", "Session \"Initialized\"");
    EXPECT_EQ(heard, "Session Info");
    std::string line;
    std::getline(std::ifstream(data / "reports.jsonl"), line);
    EXPECT_EQ(line.substr(line.find("\"Kind\"")),
              R"("Kind":"Message","Name":"Session Info","Message":"Session \"Initialized\""})");
    for (int i = 0; i < 400; ++i) file.Report(ReportKind::Breadcrumb, {{"Message", std::string(8000, 'x')}});
    EXPECT_LE(std::filesystem::file_size(data / "reports.jsonl"), ReportFile::LargestFile);
    EXPECT_LE(std::filesystem::file_size(data / "reports.jsonl.old"), ReportFile::LargestFile);
}

} // namespace
} // namespace Palvo

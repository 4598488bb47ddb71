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
    EXPECT_EQ(
        line.substr(line.find("\"Kind\"")),
        R"("Kind":"Message","Name":"Session Info","Message":"Session \"Initialized\"","0":"Session \"Initialized\""})");
    for (int i = 0; i < 400; ++i) file.Report(ReportKind::Breadcrumb, {{"Message", std::string(8000, 'x')}});
    EXPECT_LE(std::filesystem::file_size(data / "reports.jsonl"), ReportFile::LargestFile);
    EXPECT_LE(std::filesystem::file_size(data / "reports.jsonl.old"), ReportFile::LargestFile);
}

TEST(Reports, HoldLongMessagesInPieces) {
    struct : IReportingKit {
        Fields Last;
        void Report(ReportKind, const Fields& fields) override { Last = fields; }
    } kit;
    CrashReportLogHandler log(kit);
    const auto pieces = [&](const std::string& message) {
        log.Log(LogTypeEnum::Event, "Long", message);
        std::string lengths;
        for (size_t i = 2; i < kit.Last.size(); ++i)
            lengths += kit.Last[i].first + ":" + std::to_string(kit.Last[i].second.size()) + " ";
        return lengths;
    };
    EXPECT_EQ(pieces(std::string(600, 'x')), "0:255 1:255 2:90 ");
    EXPECT_EQ(pieces(std::string(255, 'x')), "0:255 ");
    EXPECT_EQ(pieces(""), "");
    std::string text(250, 'x');
    pieces(text.append(" eyJhbGciOi.eyJzdWIi.c2ln")); // a token across the cut
    EXPECT_EQ(kit.Last[2].second, text.substr(0, 251) + "***");
}

} // namespace
} // namespace Palvo

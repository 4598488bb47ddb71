#include "core/DateTime.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(DateTime, ReadsAndWritesIsoDates) {
    const struct {
        const char* text;
        const char* written;
    } cases[] = {
        {"2020-02-29T12:34:56Z", "2020-02-29T12:34:56Z"},
        {"2020-02-29", "2020-02-29T00:00:00Z"},
        {"2020-02-29 12:34:56.5", "2020-02-29T12:34:56.5Z"},
        {"2020-03-01T01:00:00+02:00", "2020-02-29T23:00:00Z"},
        {"0001-01-01T00:00:00", "0001-01-01T00:00:00Z"},
        {"9999-12-31T23:59:59.9999999Z", "9999-12-31T23:59:59.9999999Z"},
    };
    for (const auto& c : cases) {
        DateTime date;
        ASSERT_TRUE(DateTime::TryParse(c.text, date)) << c.text;
        EXPECT_EQ(date.ToIsoString(), c.written);
    }
    DateTime date = DateTime::UnixEpoch();
    for (const char* text :
         {"", "2019-02-29", "2020-13-01", "2020-01-01T25:00:00", "2020-01-01x", "-200-01-01"})
        EXPECT_FALSE(DateTime::TryParse(text, date)) << text;
    EXPECT_EQ(date, DateTime::UnixEpoch());
}

TEST(DateTime, SumsStopAtTheMarks) {
    EXPECT_EQ(DateTime::MaxValue() + TimeSpan::FromDays(1), DateTime::MaxValue());
    EXPECT_EQ(DateTime::MinValue() - TimeSpan::FromDays(1), DateTime::MinValue());
    EXPECT_EQ(DateTime::MinValue() - TimeSpan::MinValue(), DateTime::MaxValue());
    EXPECT_EQ(TimeSpan::MaxValue() + TimeSpan(1), TimeSpan::MaxValue());
    EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::MaxValue());
}

} // namespace
} // namespace Palvo

#include "ui/ErrorNotices.h"

#include "foundation/tests/FakeTextProvider.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(ErrorNotices, SpeakOfAFailureOnlyWhereItIsSure) {
    FakeTextProvider texts;
    FakeDialogService dialogs;
    ErrorNotices notices(texts, dialogs);
    const char* const doubt = "There was no answer. You will hear if this went through.";
    const struct {
        std::exception_ptr Error;
        std::string Told, ToldByPage;
    } cases[] = {{std::make_exception_ptr(StillUnderWayException())},
                 {std::make_exception_ptr(InDoubtException("No answer")), doubt, doubt},
                 {std::make_exception_ptr(HTTPErrorException(0, "No answer")),
                  "This could not be saved. Please try again.", "No card today"}};
    for (const auto& [error, told, toldByPage] : cases) {
        notices.ShowReason(error);
        EXPECT_EQ(std::exchange(dialogs.LastMessage, ""), told);
        notices.ShowFailure(error, "NoCard", "No card today");
        EXPECT_EQ(std::exchange(dialogs.LastMessage, ""), toldByPage);
    }
}

} // namespace
} // namespace Palvo

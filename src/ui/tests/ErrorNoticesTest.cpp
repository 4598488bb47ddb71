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
    const std::pair<std::exception_ptr, const char*> cases[] = {
        {std::make_exception_ptr(StillUnderWayException()), ""},
        {std::make_exception_ptr(InDoubtException("No answer")),
         "There was no answer. You will hear if this went through."},
        {std::make_exception_ptr(HTTPErrorException(0, "No answer")),
         "This could not be saved. Please try again."}};
    for (const auto& [error, told] : cases) {
        notices.ShowReason(error);
        EXPECT_EQ(dialogs.LastMessage, told);
    }
}

} // namespace
} // namespace Palvo

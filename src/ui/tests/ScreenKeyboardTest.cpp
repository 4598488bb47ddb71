#include "engine/device/QtScreenKeyboard.h"

#include "core/Owned.h"
#include "engine/tools/ViewCheck.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(ScreenKeyboard, ReturnsWhatThePlayerWrote) {
    const Owned<ScreenKeyboardViewModel> line = MakeOwned<ScreenKeyboardViewModel>();
    const auto edit = line->Begin({.Text = "Hello", .CharacterLimit = 300});
    EXPECT_EQ(ViewFaults(*line), "");
    line->SetText("Hello you");
    line->OnDone();
    EXPECT_EQ(edit.Value().Text, "Hello you");
    EXPECT_EQ(edit.Value().Result, KeyboardResultType::Done);
}

} // namespace
} // namespace Palvo

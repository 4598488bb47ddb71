/*
 * Tests the input state, the focus handlers and the touch keyboard without a device. The input
 * tests raise raw events, advance the frames by hand and compare the touches of each frame as
 * text. The keyboard tests settle the promises of fakes themselves, so that they decide when an
 * edit or a dialog ends.
 */
#include "api/tests/ApiFakes.h"
#include "core/Frames.h"
#include "core/Owned.h"
#include "engine/contracts/ILocation.h"
#include "engine/contracts/IScreenKeyboard.h"
#include "foundation/ApplicationFocusHandlerManager.h"
#include "foundation/device/EngineInput.h"
#include "foundation/device/EngineTouchScreenKeyboard.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

// EngineInput needs a location to hand out; these tests never ask it for anything.
struct FakeLocation : ILocation {
    LocationStatus Status() override { return LocationStatus::Stopped; }
    void Start(float, float) override {}
    void Stop() override {}
    LocationFix LastFix() override { return {}; }
};

// The members are built in this order, and input comes last because it subscribes to the events
// and frames above it.
struct EngineInputTest : testing::Test {
    Frames frames;
    InputEvents events;
    FakeLocation location;
    EngineInput input{frames, events, location};

    void Send(int id, float x, TouchPhase phase) { events.Touched.Raise({id, {x, 0}, phase}); }
    // The fingers as "id phase change".
    std::string NextFrame() {
        // A tenth of a second makes an axis move by 0.3 a frame, which the axis test counts on.
        frames.Advance(0.1f);
        std::string text;
        for (const FrameTouch& touch : input.Touches())
            text += std::to_string(touch.Id) + " " + ToString(touch.Phase) + " " +
                    std::to_string(int(touch.DeltaPosition.X)) + "; ";
        return text;
    }
};

TEST_F(EngineInputTest, ShowsEveryPhaseOfAFinger) {
    Send(1, 10, TouchPhase::Began);
    // Events wait in the queue, so nothing shows before the tick.
    EXPECT_EQ(input.TouchCount(), 0) << "the frame has not begun";
    EXPECT_EQ(NextFrame(), "1 Began 0; ");
    Send(1, 12, TouchPhase::Moved);
    // Both moves fall into one frame and add up: 2 and 3 make 5.
    Send(1, 15, TouchPhase::Moved);
    Send(2, 0, TouchPhase::Began);
    EXPECT_EQ(NextFrame(), "1 Moved 5; 2 Began 0; ");
    EXPECT_EQ(input.GetTouch(0).Position.X, 15);
    EXPECT_EQ(NextFrame(), "1 Stationary 0; 2 Stationary 0; ");
    Send(1, 15, TouchPhase::Ended);
    EXPECT_EQ(NextFrame(), "1 Ended 0; 2 Stationary 0; ");
    Send(2, 0, TouchPhase::Canceled);
    // Finger 1 was shown as ended in the frame before and is gone now.
    EXPECT_EQ(NextFrame(), "2 Canceled 0; ");
    EXPECT_EQ(NextFrame(), "");
}

// Four events of one finger arrive before a single tick. Each phase has to be shown for a frame of
// its own, so they take four frames, and the fifth is empty.
TEST_F(EngineInputTest, ShowsTapsThatFallBetweenTwoFrames) {
    for (int i = 0; i < 2; ++i) {
        Send(1, 0, TouchPhase::Began);
        Send(1, 0, TouchPhase::Ended);
    }
    for (const char* touches : {"1 Began 0; ", "1 Ended 0; ", "1 Began 0; ", "1 Ended 0; ", ""})
        EXPECT_EQ(NextFrame(), touches);
}

// The first frame takes only the Began, at 10. The second applies the Moved and the Ended
// together: 80 and 30 make 110.
TEST_F(EngineInputTest, ShowsWhereAFingerCameDownHoweverLateTheFrame) {
    Send(1, 10, TouchPhase::Began);
    Send(1, 90, TouchPhase::Moved);
    Send(1, 120, TouchPhase::Ended);
    EXPECT_EQ(NextFrame(), "1 Began 0; ");
    EXPECT_EQ(input.GetTouch(0).Position.X, 10);
    EXPECT_EQ(NextFrame(), "1 Ended 110; ");
}

TEST_F(EngineInputTest, LeavesTheFingersOnViewsToThem) {
    // The fourth value puts the finger on a view, which keeps it out of Touches.
    events.Touched.Raise({1, {}, TouchPhase::Began, true});
    Send(2, 0, TouchPhase::Began);
    EXPECT_EQ(NextFrame(), "2 Began 0; ");
    EXPECT_TRUE(input.AnyKeyDown());
    // One that leaves its view for the world drags it by the whole way.
    events.Touched.Raise({1, {30, 0}, TouchPhase::Moved, false, false});
    // The world takes the finger over where it came down, at 0, so it does not move yet. The
    // queued move to 30 follows a frame later.
    EXPECT_EQ(NextFrame(), "1 Stationary 0; 2 Stationary 0; ");
    EXPECT_EQ(NextFrame(), "1 Moved 30; 2 Stationary 0; ");
}

// Two steps of scrolling at 0.1 each give 0.2. The smoothed axis is at 0.3 after one frame while
// the raw one is at 1 at once.
TEST_F(EngineInputTest, KnowsKeysAndAxes) {
    events.KeyChanged.Raise(Key::Escape, true);
    events.KeyChanged.Raise(Key::Right, true);
    events.Scrolled.Raise(2);
    NextFrame();
    EXPECT_TRUE(input.GetKeyDown(Key::Escape) && input.GetKey(Key::Escape) && input.AnyKeyDown());
    EXPECT_FLOAT_EQ(input.GetAxis("Mouse ScrollWheel"), 0.2f);
    EXPECT_FLOAT_EQ(input.GetAxis("Horizontal"), 0.3f);
    EXPECT_EQ(input.GetAxisRaw("Horizontal"), 1);
    events.KeyChanged.Raise(Key::Escape, false);
    // Three more frames bring the axis through 0.6 and 0.9 to 1, where it is clamped. They also
    // clear the presses and the scroll, which count for one frame.
    for (int i = 0; i < 3; ++i) NextFrame();
    EXPECT_FALSE(input.GetKey(Key::Escape) || input.AnyKeyDown());
    EXPECT_EQ(input.GetAxis("Horizontal"), 1);
    EXPECT_EQ(input.GetAxis("Mouse ScrollWheel") + input.GetAxis("Vertical") + input.GetAxis("None"), 0);
}

// Gaining focus reaches all three handlers, "abc". On the loss the first one removes the second
// while the round is still going, so "B" is missing, yet the third is still told: "AC".
TEST(ApplicationFocusHandlerManager, TellsThoseWhoAreThere) {
    struct Handler : IApplicationFocusHandler {
        Handler(std::string& heard, char name) : Heard(heard), Name(name) {}
        void OnGainedFocus() override { Heard += Name; }
        void OnLostFocus() override {
            Heard += char(Name - 'a' + 'A');
            if (Leaving) Manager->Remove(*Leaving);
        }
        std::string& Heard;
        char Name;
        ApplicationFocusHandlerManager* Manager = nullptr;
        IApplicationFocusHandler* Leaving = nullptr;
    };
    std::string heard;
    Handler first(heard, 'a'), second(heard, 'b'), third(heard, 'c');
    InputEvents events;
    ApplicationFocusHandlerManager manager(Every<IApplicationFocusHandler>{&first, &second}, events);
    manager.Add(third);
    first.Manager = &manager;
    first.Leaving = &second;
    events.FocusChanged.Raise(true);
    events.FocusChanged.Raise(false);
    EXPECT_EQ(heard, "abcAC");
}

// Edit leaves a new pending promise in Latest, and Hide settles it as a keyboard does that closes
// with half a word typed.
struct FakeKeyboard : IScreenKeyboard {
    Promise<KeyboardResult> Latest;
    Promise<KeyboardResult> Edit(const KeyboardOptions&) override { return Latest = {}; }
    void Hide() override { Latest.Resolve(KeyboardResult{KeyboardResultType::LostFocus, "typ"}); }
};

TEST(EngineTouchScreenKeyboard, RunsOneEditAtATime) {
    FakeApplication application;
    FakeDialogService dialogs;
    FakeKeyboard screen;
    const auto keyboard = MakeOwned<EngineTouchScreenKeyboard>(application, dialogs, screen);
    keyboard->CloseOpenKeyboard();
    const auto first = keyboard->Open({});
    const auto second = keyboard->Open({});
    second.Catch(nullptr, [](const std::exception&) {});
    EXPECT_EQ(MessageOf(second.Failure()), "Keyboard is already active");
    keyboard->CloseOpenKeyboard();
    // Hide has settled the first edit with what was typed so far, which frees the keyboard for the
    // next one.
    EXPECT_EQ(first.Value().Text, "typ");
    EXPECT_TRUE(keyboard->Open({}).IsPending());
}

// The platform alone decides: the answer comes from the dialog, and the fake screen is not used. A
// text gives Done, a rejection gives Canceled.
TEST(EngineTouchScreenKeyboard, IsADialogWhereTheGameIsDeveloped) {
    struct : FakeApplication {
        ApplicationPlatform Platform() override { return ApplicationPlatform::WindowsEditor; }
    } application;
    FakeDialogService dialogs;
    FakeKeyboard screen;
    const auto keyboard = MakeOwned<EngineTouchScreenKeyboard>(application, dialogs, screen);
    const auto entered = keyboard->Open({});
    dialogs.Entered.Resolve("hello");
    EXPECT_EQ(entered.Value().Result, KeyboardResultType::Done);
    EXPECT_EQ(entered.Value().Text, "hello");
    dialogs.Entered = Promise<std::string>::Rejected(Error("canceled"));
    EXPECT_EQ(keyboard->Open({}).Value().Result, KeyboardResultType::Canceled);
}

} // namespace
} // namespace Palvo

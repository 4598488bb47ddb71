#include "stores/Deadline.h"

#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

// A war of the server's, whose clock may be behind.
struct DeadlineTest : StoreFixture {
    Deadline Change{Timers};
    DateTime End = In(60);
    int Questions = 0;

    void Show() {
        Change.AskAt(End, [this] {
            ++Questions;
            Show(); // the answer is there
        });
    }
};

TEST_F(DeadlineTest, AsksOnceMoreWhetherTheServerHasChanged) {
    Show();
    Pass(59);
    EXPECT_EQ(Questions, 0);
    Pass(2);
    EXPECT_EQ(Questions, 1);
    Pass(3);
    EXPECT_EQ(Questions, 1);
    Pass(3);
    EXPECT_EQ(Questions, 2);
    Pass(600);
    Show();
    Pass(600);
    EXPECT_EQ(Questions, 2);

    End = In(60);
    Show();
    Time.Utc += TimeSpan::FromHours(1); // the phone was locked
    Pass(0.1f);
    Pass(60);
    EXPECT_EQ(Questions, 3);
}

TEST_F(DeadlineTest, AsksAfterEachPauseForADateThatDoesNotCome) {
    std::function<void()> show = [&] { // the answer names the old date, as the device is minutes ahead
        Change.AskForNext(End, [&] {
            ++Questions;
            show();
        });
    };
    show();
    for (int second = 0; second < 190; ++second) Pass(1);
    EXPECT_EQ(Questions, 4);
}

} // namespace
} // namespace Palvo

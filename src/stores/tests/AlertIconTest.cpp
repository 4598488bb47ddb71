#include "stores/inbox/AlertIconService.h"

#include "api/records/inbox/Alerts.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

using Type = AlertTypeEnum;

struct AlertIconTest : StoreFixture {
    AlertIconService Icons{Api, Timers, Logout};
    std::string Heard; // + for a badge more, - for one less
    std::vector<Type> Dismissed;

    AlertIconTest() {
        Icons.OnAlertIconActivated.Subscribe(nullptr,
                                             [this](Type type) { Heard += "+" + ToString(type) + " "; });
        Icons.OnAlertIconDeactivated.Subscribe(nullptr,
                                               [this](Type type) { Heard += "-" + ToString(type) + " "; });
        Api.Alerts.Deactivate.Put = [this](const std::vector<Type>& types) {
            Dismissed = types;
            return Promise<>::Resolved();
        };
    }
    static Ref<AlertIcon> Counted(Type type, uint32_t count) {
        return std::make_shared<AlertIcon>(type, count);
    }
    static Ref<AlertIcon> Timed(Type type, std::vector<DateTime> times) {
        const auto icon = std::make_shared<AlertIcon>(type, 0);
        icon->SetActiveAt(std::move(times));
        return icon;
    }
    int32_t Count(std::vector<Type> types) { return Icons.CheckActiveAlertIcons(types).Value(); }
    void Pass(float seconds) {
        StoreFixture::Pass(seconds);
        Icons.Tick();
    }
    std::string TakeHeard() { return std::exchange(Heard, ""); }
};

TEST_F(AlertIconTest, LightsBadgesWhenTheirTimeComes) {
    const auto waiting = Icons.CheckActiveAlertIcons({Type::CitizenAvailable});
    EXPECT_TRUE(waiting.IsPending());
    Icons.Setup(
        {Timed(Type::CitizenAvailable, {DateTime(), In(0), In(10), In(10)}), Counted(Type::NewFriends, 3)});
    EXPECT_EQ(waiting.Value(), 2);
    EXPECT_EQ(Count({Type::CitizenAvailable, Type::NewFriends}), 5);
    EXPECT_EQ(TakeHeard(), "+CitizenAvailable +NewFriends ");
    Pass(9);
    EXPECT_EQ(TakeHeard(), "");
    Pass(1);
    EXPECT_EQ(TakeHeard(), "+CitizenAvailable ");
    EXPECT_EQ(Count({Type::CitizenAvailable}), 4);

    Icons.Setup({});
    EXPECT_EQ(TakeHeard(), "-CitizenAvailable -NewFriends ");
}

TEST_F(AlertIconTest, TellsOfChangesOnly) {
    Icons.Setup({Counted(Type::NewFriends, 3)});
    TakeHeard();
    Icons.UpdateAlertIcons({Counted(Type::NewFriends, 3)});
    EXPECT_EQ(TakeHeard(), "");
    Icons.UpdateAlertIcons({Counted(Type::NewFriends, 0), Counted(AlertTypeEnum(9999), 1)});
    EXPECT_EQ(TakeHeard(), "-NewFriends +9999 ");
    Icons.UpdateAlertIcons({Timed(Type::NewFriends, {In(5)})});
    EXPECT_EQ(TakeHeard(), "");
    Icons.UpdateAlertIcons({Counted(Type::NewFriends, 0)});
    Pass(6);
    EXPECT_EQ(TakeHeard(), "");
}

TEST_F(AlertIconTest, DismissesWhatIsDue) {
    EXPECT_EQ(Complaint(Icons.DismissAlertIcons({})), "Given AlertTypeEnum list is null or empty!");
    Icons.Setup({Timed(Type::CitizenAvailable, {In(0), In(5)}), Timed(Type::NewFriends, {In(5)})});
    EXPECT_TRUE(Icons.DismissAlertIcons({Type::NewFriends}).IsResolved());
    EXPECT_TRUE(Dismissed.empty());
    Icons.DismissAlertIcons({Type::NewFriends, Type::CitizenAvailable});
    EXPECT_EQ(Dismissed, (std::vector{Type::CitizenAvailable}));

    TakeHeard();
    Icons.AddToDismissOnActivation({Type::NewFriends});
    Pass(5);
    EXPECT_EQ(TakeHeard(), "+CitizenAvailable -NewFriends ");
    EXPECT_EQ(Dismissed, (std::vector{Type::NewFriends}));
}

TEST_F(AlertIconTest, StaysDismissedWhenAnAnswerThatWasWrittenBeforeComesLate) {
    Icons.Setup({Counted(Type::NewFriends, 1), Counted(Type::CitizenAvailable, 1)});
    const Promise<> answer;
    Api.Alerts.Deactivate.Put = [answer](const std::vector<Type>&) { return answer; };
    Icons.DismissAlertIcons({Type::NewFriends});
    Icons.DismissAlertIcons({Type::CitizenAvailable});
    TakeHeard();
    Icons.UpdateAlertIcons({Counted(Type::CitizenAvailable, 1)});
    EXPECT_EQ(TakeHeard(), "");
    answer.Resolve();
    Icons.UpdateAlertIcons({Counted(Type::CitizenAvailable, 1)});
    EXPECT_EQ(TakeHeard(), "+CitizenAvailable ");
    // A badge with a time tells by it whether it is a new one.
    Icons.UpdateAlertIcons({Timed(Type::NewFriends, {In(0), In(5)})});
    EXPECT_EQ(TakeHeard(), "");
    Pass(5);
    EXPECT_EQ(TakeHeard(), "+NewFriends ");
}

} // namespace
} // namespace Palvo

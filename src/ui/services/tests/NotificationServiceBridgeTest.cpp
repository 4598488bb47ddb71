#include "ui/services/NotificationServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Notifications.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "ui/services/tests/ServiceTest.h"

namespace Palvo {
namespace {

struct FakeJwt : IJwtProvider {
    bool IsSignedIn = true;
    bool HasJwt() override { return IsSignedIn; }
    std::string PlayerJwt() override { return ""; }
    std::optional<std::string> PlayerId() override { return "me"; }
    UserLoggingLevel LoggingLevel() override { return UserLoggingLevel::None; }
    DateTime Expiration() override { return {}; }
    std::string RefreshToken() override { return ""; }
    bool HasRouteOverride(BaseUrl, std::string&) override { return false; }
    void SetJwt(const std::string&, const std::string&) override {}
};

template <class T> Ref<T> Make(const std::string& id, const std::string& player = "me") {
    auto notification = std::make_shared<T>();
    notification->Identifier = id;
    notification->PlayerId = player;
    return notification;
}

struct NotificationTest : ServiceTest,
                          INotificationHandler<VillageLostNotification>,
                          INotificationHandler<WelcomeBackNotification> {
    struct Broken : INotificationHandler<VillageLostNotification> {
        void Handle(const Ref<VillageLostNotification>&) override { throw std::runtime_error("broken"); }
    };

    IApiClientPlayer Api;
    FakeJwt Jwt;
    LoginSignal Login;
    LogoutSignal Logout;
    Promise<Ref<RetreiveNotifications>> Answer;
    NotificationServiceBridge Service{Api, Jwt, Login, Logout};
    Broken First;
    std::vector<std::string> Handled; // with a mark at those from before

    NotificationTest() {
        Api.Notifications.Get = [this] { return Answer; };
        Service.RegisterNotificationHandler(First);
        Service.RegisterNotificationHandler<VillageLostNotification>(*this);
        Service.RegisterNotificationHandler<WelcomeBackNotification>(*this);
    }
    void Handle(const Ref<VillageLostNotification>& notification) override {
        Handled.push_back(notification->Identifier + (notification->IsOfflineNotification ? "*" : ""));
    }
    void Handle(const Ref<WelcomeBackNotification>&) override { Handled.push_back("welcome"); }

    Ref<RetreiveNotifications> Pending(std::vector<Ref<VillageLostNotification>> lost) {
        auto all = std::make_shared<RetreiveNotifications>();
        all->VillageLostNotifications = std::move(lost);
        all->WelcomeBackNotifications = {Make<WelcomeBackNotification>("w")};
        return all;
    }
};

TEST_F(NotificationTest, HandsEachNotificationOnOnce) {
    Service.HandleNotifications(
        Pending({Make<VillageLostNotification>("a"), Make<VillageLostNotification>("b", "somebody else"),
                 Make<VillageLostNotification>("a")}));
    EXPECT_EQ(Handled, std::vector<std::string>{"a"});
    EXPECT_EQ(Logged.Exceptions.size(), 1u);
    EXPECT_TRUE(Logged.Exceptions[0].starts_with("Failed to handle VillageLostNotifications on "));
    EXPECT_TRUE(Logged.Exceptions[0].ends_with("Broken"));
}

TEST_F(NotificationTest, MarksWhatCameWhileThePlayerWasAway) {
    Service.Initialize();
    const auto early = Service.UpdateNotifcations();
    EXPECT_TRUE(early.IsRejected());
    early.Catch(nullptr, [](const std::exception&) {});
    Answer.Resolve(Pending({Make<VillageLostNotification>("old")}));
    Answer = Promise<Ref<RetreiveNotifications>>::Resolved(Pending({Make<VillageLostNotification>("new")}));
    EXPECT_TRUE(Service.UpdateNotifcations().IsResolved());
    EXPECT_EQ(Handled, (std::vector<std::string>{"old*", "new"}));
}

TEST_F(NotificationTest, StartsAnewWithEachSignIn) {
    const auto late = Answer;
    Service.Initialize();
    Logout.Fire();
    Answer = {};
    late.Resolve(Pending({Make<VillageLostNotification>("of the last player")}));
    Login.Fire();
    Answer.Reject(std::runtime_error("offline"));
    EXPECT_EQ(Logged.Exceptions, std::vector<std::string>{"NotificationServiceBridge.Initialize() Failed!"});
    Answer = Promise<Ref<RetreiveNotifications>>::Resolved(Ref<RetreiveNotifications>());
    EXPECT_TRUE(Service.UpdateNotifcations().IsResolved());
    EXPECT_TRUE(Handled.empty());
}

} // namespace
} // namespace Palvo

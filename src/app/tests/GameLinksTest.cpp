#include "app/GameLinks.h"

#include <QCoreApplication>

#include <gtest/gtest.h>

#include <thread>

namespace Palvo {

// A phone hands over a link on its own thread, also before anything of the game is there.
TEST(GameLinksTest, ReachTheGameThatIsThereOrJustBeginning) {
    struct Service final : IDeepLinkService {
        std::string Received;
        std::thread::id Thread;
        bool HasWaitingActivation() override { return false; }
        void RunWaitingActivation() override {}
        void ReceiveDeepLink(const std::string& link) override {
            Received += link + ' ';
            Thread = std::this_thread::get_id();
        }
    } first, second;
    const auto open = [](const char* link) {
        std::thread([link] { EXPECT_TRUE(QDesktopServices::openUrl(QUrl(link))); }).join();
        QCoreApplication::processEvents();
    };
    GameLinks links("");
    open("veyra://map/inbox");
    links.LeadTo(first);
    EXPECT_EQ(first.Received, "veyra://map/inbox ");
    open("veyra://map/webview?url=https%3A%2F%2Fa.test%2F%3Fb%26c");
    EXPECT_EQ(first.Received, "veyra://map/inbox veyra://map/webview?url=https%3A%2F%2Fa.test%2F%3Fb%26c ");
    EXPECT_EQ(first.Thread, std::this_thread::get_id());
    links.LeadTo(second); // the game begins anew, as after hours away
    EXPECT_EQ(second.Received, "veyra://map/webview?url=https%3A%2F%2Fa.test%2F%3Fb%26c ");
}

} // namespace Palvo

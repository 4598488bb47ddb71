#include "app/GameLinks.h"

#include <gtest/gtest.h>

namespace Palvo {

// A phone hands over the link that has started the game before anything of it is there.
TEST(GameLinksTest, ReachTheGameOnceItIsThere) {
    struct Service final : IDeepLinkService {
        std::string Received;
        bool HasWaitingActivation() override { return false; }
        void RunWaitingActivation() override {}
        void ReceiveDeepLink(const std::string& link) override { Received += link + ' '; }
    } first, second;
    const auto open = [](const char* link) { EXPECT_TRUE(QDesktopServices::openUrl(QUrl(link))) << link; };
    GameLinks links("");
    open("veyra://map/inbox");
    links.LeadTo(first);
    open("veyra://map/webview?url=https%3A%2F%2Fa.test%2F%3Fb%26c");
    links.LeadTo(second); // the game has begun anew
    open("veyra://map/events");
    EXPECT_EQ(first.Received, "veyra://map/inbox veyra://map/webview?url=https%3A%2F%2Fa.test%2F%3Fb%26c ");
    EXPECT_EQ(second.Received, "veyra://map/events ");
}

} // namespace Palvo

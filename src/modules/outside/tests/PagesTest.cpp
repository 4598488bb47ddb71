#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/GameState.h"
#include "modules/outside/pages/WebViewModel.h"
#include "modules/outside/pages/WebViewService.h"
#include "screens/Navigator.h"

namespace Palvo {
namespace {

struct PagesTest : testing::Test {
    struct : FakeApplication {
        std::string Opened;
        void OpenURL(const std::string& url) override { Opened += url + " "; }
    } Browser;
    FakeHttpTransport Transport;
    WebViewService Pages{Transport, Browser};
    std::string Asked, Messages;

    PagesTest() {
        Configuration::CurConfig().WebViewHosts = {"ours.test"};
        Transport.Respond = [this](const HttpRequest& request) {
            Asked += request.Url + " ";
            if (request.Url.ends_with("/moved"))
                return HttpResponse{.Status = 302, .Headers = {{"location", "/new"}}};
            if (request.Url.ends_with("/clear"))
                return HttpResponse{.Status = 302, .Headers = {{"location", "http://ours.test/"}}};
            if (request.Url.ends_with("/loop"))
                return HttpResponse{.Status = 302, .Headers = {{"location", "/loop"}}};
            if (request.Url.ends_with("/done"))
                return HttpResponse{.Status = 302, .Headers = {{"location", "lumora://success"}}};
            if (!request.Url.ends_with("/new")) return HttpResponse{.Status = 200, .Body = "<p>Hi</p>"};
            return HttpResponse{.Status = 200,
                                .Body = "<p>Hello</p><SCRIPT>steal()</script ><img alt=x src='/a.png'>"
                                        "<img src=http://spy.test/b.png>"};
        };
        Pages.OnMessageReceived.Subscribe(nullptr, [this](const WebMessage& message) {
            Messages += message.Path + "(";
            for (const auto& [name, value] : message.Args) Messages += name + "=" + value;
            Messages += ")";
        });
    }
    ~PagesTest() override { Configuration::CurConfig().WebViewHosts.clear(); }
};

TEST_F(PagesTest, ShowTextAndPicturesAndRunNothing) {
    Pages.Load("https://ours.test/news/moved");
    EXPECT_EQ(Pages.Page().Address, "https://ours.test/new");
    EXPECT_EQ(Pages.Page().Html, R"(<p>Hello</p><img alt=x src="https://ours.test/a.png">)");
    Pages.Follow("lumora://failure?reason=No%20such%20card");
    Pages.Load("https://ours.test/done");
    EXPECT_EQ(Messages, "failure(reason=No such card)success()");
}

TEST_F(PagesTest, StayWithSafeAddresses) {
    for (const char* page : {"https://ours.test/clear", "https://ours.test/loop", "http://ours.test/"}) {
        int errors = 0;
        Pages.OnPageError.Subscribe(nullptr, [&] { ++errors; });
        Pages.Load(page);
        EXPECT_EQ(errors, 1) << page;
        EXPECT_EQ(Pages.Page().Html, "");
        Pages.OnPageError.UnsubscribeAll();
    }
    Asked.clear();
    for (const char* link : {"http://ours.test/", "file:///etc/passwd", "javascript:alert(1)", "", "https:"})
        EXPECT_FALSE(Pages.OpenForeign(link)) << link;
    EXPECT_EQ(Asked + Browser.Opened, "");
    EXPECT_FALSE(Pages.OpenForeign("https://others.test/"));
    EXPECT_EQ(Browser.Opened, "https://others.test/ ");
    EXPECT_TRUE(Pages.OpenForeign("https://ours.test/"));
}

TEST_F(PagesTest, RememberTheWay) {
    GameStateSignal gameState;
    Navigator navigator(gameState);
    WebViewModel frame(Pages, Browser, navigator);
    Pages.Load("https://ours.test/1");
    Pages.Follow("/2");
    Pages.Follow("https://others.test/");
    EXPECT_TRUE(frame.GetCanGoBack());
    EXPECT_EQ(frame.GetHost(), "ours.test");
    EXPECT_EQ(ViewFaults(frame), "");
    frame.OnBackButtonPressed();
    EXPECT_EQ(Pages.Page().Address, "https://ours.test/1");
    EXPECT_FALSE(frame.GetCanGoBack());
    frame.OnClosed();
    EXPECT_EQ(frame.GetHtml(), "");
    EXPECT_EQ(Browser.Opened, "https://others.test/ ");
}

} // namespace
} // namespace Palvo

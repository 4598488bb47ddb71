#include "api/tests/ApiFakes.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/GameState.h"
#include "modules/outside/pages/ReadablePage.h"
#include "modules/outside/pages/WebViewModel.h"
#include "modules/outside/pages/WebViewService.h"
#include "screens/Navigator.h"

#include <QTextDocument>
#include <QUrl>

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
            if (request.Url.ends_with("/away"))
                return HttpResponse{.Status = 302, .Headers = {{"location", "https://others.test/"}}};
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
    EXPECT_EQ(Pages.Page().Html, R"(<p>Hello</p><img src="https://ours.test/a.png">)");
    Pages.Follow("lumora://failure?reason=No%20such%20card");
    Pages.Load("https://ours.test/done");
    EXPECT_EQ(Messages, "failure(reason=No such card)success()");
}

TEST(ReadablePage, KeepsTextLinksAndPicturesAlone) {
    const std::pair<const char*, const char*> pages[] = {
        {"a < b<br/>c<", "a &lt; b<br>c&lt;"},
        {"<a class=x HREF='/x?a&amp;b\"'><b>go</a></b>", "<a href=\"/x?a&amp;b&quot;\"><b>go</b></a>"},
        {"<img alt=\">\" src=\"file:///etc/passwd\">", ""},
        {"<img src=//ours.test/a.png src=file:/b width=20 height=99999>",
         "<img src=\"https://ours.test/a.png\" width=\"20\">"},
        {"<table background=file:/a style='background:url(file:/a)'><tr><td>1</table>",
         "<table><tr><td>1</table>"},
        {"<!-- <p> --><style>p{}</style><SCRIPT>a('<p>')</script >1<script>2", "1"},
        {"<head><title>1</title><body>2<svg id=a />3", "23"}, // the end of a head may be left out
        {"1<a href=\"2>3", "1"}};
    for (const auto& [page, expected] : pages)
        EXPECT_EQ(ReadablePage(page, QUrl("https://ours.test/")), expected) << page;
}

// The layout of tables within tables took twice as long for each.
TEST(ReadablePage, WritesDeeplyNestedTablesAsLines) {
    std::string page;
    for (int i = 0; i < 3000; ++i) page += "<table><tr><td>" + std::to_string(i);
    QTextDocument document;
    document.setHtml(QString::fromStdString(ReadablePage(page, QUrl("https://ours.test/"))));
    EXPECT_GT(document.size().height(), 2900);
    EXPECT_TRUE(document.toPlainText().contains("2999"));
}

TEST_F(PagesTest, LeaveTheFrameWhenTheyLeadToAnotherHost) {
    Pages.Load("https://ours.test/away");
    EXPECT_EQ(Pages.Page().Html, "");
    Pages.Load("https://ours.test/1");
    Pages.Follow("/away");
    EXPECT_EQ(Pages.Page().Address, "https://ours.test/1");
    EXPECT_EQ(Browser.Opened, "https://others.test/ https://others.test/ ");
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
    EXPECT_TRUE(Pages.OpenForeign("https://ours.test/day one"));
    EXPECT_EQ(Pages.Page().Address, "https://ours.test/day%20one");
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

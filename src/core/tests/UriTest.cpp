#include "core/Uri.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(Uri, ResolvesReferences) {
    const struct {
        const char *Base, *Reference, *Expected;
    } cases[] = {
        {"https://a.test/game/", "api/player?x=1", "https://a.test/game/api/player?x=1"},
        {"https://a.test/game", "api/player", "https://a.test/api/player"},
        {"https://a.test", "health", "https://a.test/health"},
        {"https://a.test/game/", "/api/player/events?location=1,2",
         "https://a.test/api/player/events?location=1,2"},
        {"https://a.test/game/?old=1", "api/empires//members/", "https://a.test/game/api/empires//members/"},
        {"https://a.test/game/v1/", "../1.2.3.json", "https://a.test/game/1.2.3.json"},
        {"https://a.test/", "../..", "https://a.test/"},
        {"https://a.test/game/x?old=1", "?new=2", "https://a.test/game/x?new=2"},
        {"https://a.test/game/x?old=1#top", "#end", "https://a.test/game/x?old=1#end"},
        {"https://a.test/game/x?old=1#top", "", "https://a.test/game/x?old=1"},
        {"https://a.test/game/", "//b.test/x", "https://a.test//b.test/x"},
    };
    for (const auto& it : cases) EXPECT_EQ(ResolveUri(it.Base, it.Reference), it.Expected);
}

TEST(Uri, TellsAbsoluteAddresses) {
    EXPECT_EQ(AbsoluteUri("https://a.test/x"), "https://a.test/x");
    for (const char* text : {"", "/api", "a.test/x", "https:///x", "https://a .test/", "1s://a.test"})
        EXPECT_EQ(AbsoluteUri(text), "") << text;
}

TEST(Uri, EscapesAllButUnreservedCharacters) {
    EXPECT_EQ(EscapeUri("aZ0-._~"), "aZ0-._~");
    EXPECT_EQ(EscapeUri("a/b?c=d&e #ü"), "a%2Fb%3Fc%3Dd%26e%20%23%C3%BC");
}

TEST(Uri, TellsWhatIsOnTheWeb) {
    for (const char* text : {"https://a.test/b.png", "HTTP://a.test"}) EXPECT_TRUE(IsWebUri(text)) << text;
    for (const char* text : {"", " ", "b.png", "/b.png", "http:///b", "file:///etc/passwd", "file://a.test/b",
                             "ftp://a.test/", "data:image/png;base64,AA", "javascript://a.test/"})
        EXPECT_FALSE(IsWebUri(text)) << text;
}

TEST(Uri, TellsWhatStaysPrivate) {
    for (const char* text : {"https://a.test/", "HTTPS://a.test", "http://127.0.0.1:8080/x",
                             "http://localhost/", "http://[::1]:80/", "wss://a.test/", "ws://127.0.0.1:80/"})
        EXPECT_TRUE(IsPrivateUri(text)) << text;
    for (const char* text : {"http://a.test/", "http://localhost.a.test/", "http://localhost@a.test/",
                             "ftp://a.test/", "http://127.0.0.1.a.test/", "ws://a.test/"})
        EXPECT_FALSE(IsPrivateUri(text)) << text;
}

} // namespace
} // namespace Palvo

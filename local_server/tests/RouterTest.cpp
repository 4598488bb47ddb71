#include "Router.h"

#include <gtest/gtest.h>

namespace LocalServer {
namespace {

TEST(Router, FindsHandlersByPattern) {
    const struct {
        const char* pattern;
        const char* path;
        const char* captured; // of {a}, or nothing where it does not match
    } cases[] = {
        {"api/player", "api/player", ""},
        {"api/player", "api/player/", nullptr},
        {"tile/{a},{b}/parcel/{c}", "tile/12,5/parcel/7", "12"},
        {"manifest/{a}.json", "manifest/1.4.0.json", "1.4.0"},
        {"friends/{a}", "friends/a%2Fb", "a/b"},
        {"friends/{a}", "friends/a/b", nullptr},
        {"friends/{a}", "friends/", nullptr},
        {"content/{v}/{p}-{a}.bundle", "content/1.4.0/windows-text.en-us.bundle", "text.en-us"},
    };
    for (const auto& c : cases) {
        std::map<std::string, std::string> captures;
        EXPECT_EQ(MatchPattern(c.pattern, c.path, captures), c.captured != nullptr) << c.path;
        if (c.captured) EXPECT_EQ(captures["a"], c.captured);
    }
}

TEST(Router, RefusesPatternsThatAreTaken) {
    const auto answer = [](const Request& request) { return Response::Text(request.Path); };
    Router router;
    router.On("GET", "friends/all", answer);
    router.On("GET", "friends/{a}", answer);
    router.On("PUT", "friends/{b}", answer);
    router.On("GET", "friends/{a}/base", answer);
    EXPECT_THROW(router.On("GET", "friends/{b}", answer), std::logic_error);
    EXPECT_THROW(router.On("GET", "friends/mine", answer), std::logic_error);
}

} // namespace
} // namespace LocalServer

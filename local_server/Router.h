#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace LocalServer {

// What a request says besides its path, by name.
using Arguments = std::map<std::string, std::string>;
std::string ValueOf(const Arguments& arguments, const std::string& name); // empty without it

struct Request {
    std::string Method;
    std::string Path; // without the leading slash, still percent-encoded
    Arguments Query;
    Arguments Headers; // names in lower case
    std::string Body;
    Arguments Captures; // what stood in place of the pattern's {names}, decoded

    std::string Capture(const std::string& name) const;
    int64_t Number(const std::string& name) const; // 0 for what is no number
    // The token of "Authorization: Bearer ...", or an empty text.
    std::string BearerToken() const;
};

struct Response {
    int Status = 200;
    std::string Body;
    std::string ContentType = "application/octet-stream";
    std::map<std::string, std::string> Headers;

    static Response Text(std::string text) { return {200, std::move(text), "text/plain", {}}; }
    static Response Json(std::string json) { return {200, std::move(json), "application/json", {}}; }
    static Response NotFound() { return {404, "Not found", "text/plain", {}}; }
};

using Handler = std::function<Response(const Request&)>;

// Finds the handler of a request. In patterns, {name} stands for at least one character other than a slash:
// "api/tile/{x},{y}/parcel/{parcel}".
class Router {
public:
    // Throws if an earlier pattern would take all its requests.
    void On(const std::string& method, const std::string& pattern, Handler handler);
    Response Answer(Request request) const;

private:
    struct Route {
        std::string Method;
        std::string Pattern;
        Handler Run;
    };
    std::vector<Route> _routes;
};

bool MatchPattern(std::string_view pattern, std::string_view path,
                  std::map<std::string, std::string>& captures);
std::string DecodePercent(std::string_view text);

} // namespace LocalServer

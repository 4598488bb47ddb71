#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"

#include <string>
#include <utility>
#include <vector>

namespace Palvo {

ENUMERATION(HttpMethod, Get = 0, Head = 1, Post = 2, Put = 3, Delete = 4, Patch = 5, Merge = 6, Options = 7)

// How a request ended. Only Finished brings an answer, whatever its status.
ENUMERATION(HttpEnd, Finished, Error, Aborted, ConnectionTimedOut, TimedOut)

struct HttpRequest {
    HttpMethod Method = HttpMethod::Get;
    std::string Url;
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;          // any method may carry one
    float TimeoutSeconds = 60; // for the whole request
    // The PEM certificate whose key the server must have. It is judged before a byte of the request is sent,
    // and it alone decides; without one the system's usual trust applies.
    std::string PinnedCertificate;
    size_t LongestBody = 4 << 20; // bytes of the answer; one that goes on after them is an error
    float LongestSilence = 10;    // seconds without a sign of it, once it has been sent

    HttpRequest After(const struct HttpResponse& failure) const; // for the next try
};

struct HttpResponse {
    HttpEnd End = HttpEnd::Finished;
    bool WasOffline = false; // the network was away: its silence says nothing of the server
    int Status = 0;
    std::string StatusMessage;
    std::vector<std::pair<std::string, std::string>> Headers; // names in lower case
    std::string Body;

    // The first value of a header, named in lower case, or an empty text.
    const std::string& Header(const std::string& name) const {
        static const std::string none;
        for (const auto& [key, value] : Headers)
            if (key == name) return value;
        return none;
    }
    bool IsSuccess() const {
        return End == HttpEnd::Finished && ((Status >= 200 && Status < 300) || Status == 304);
    }
};

// A slow server gets more time, or nobody would ever hear it out.
inline HttpRequest HttpRequest::After(const HttpResponse& failure) const {
    HttpRequest next = *this;
    if (failure.End == HttpEnd::TimedOut && !failure.WasOffline) next.LongestSilence *= 2;
    return next;
}

// Sends HTTP requests. Redirects are not followed, nothing is repeated or cached. The promise resolves on the
// main thread however the request ended, and reports the progress of the download. What has been given up
// does not arrive later.
class IHttpTransport {
public:
    virtual ~IHttpTransport() = default;
    virtual Promise<HttpResponse> Send(const HttpRequest& request) = 0;
    // The network was away, and is back: what was sent before and has not been heard of after so many seconds
    // is given up.
    virtual void GiveUpSilent(float seconds) = 0;
    // Sends everything of this process through an HTTP proxy, "http://user:password@host:port", from now on.
    // An address that is none is an error.
    virtual void UseProxy(const std::string& address) = 0;
};

} // namespace Palvo

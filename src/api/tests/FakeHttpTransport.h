#pragma once

#include "engine/contracts/IHttpTransport.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace Palvo {

// A transport that keeps every request. Each is answered at once by Respond if there is one, else when the
// test says so:
//
//     transport.Answer(500);
//     transport.Answer(200, body, {{"etag", "7"}});
//     transport.End(HttpEnd::TimedOut);
struct FakeHttpTransport : IHttpTransport {
    using Headers = std::vector<std::pair<std::string, std::string>>;

    std::vector<HttpRequest> Requests;
    std::vector<Promise<HttpResponse>> Responses; // one for each request
    std::function<HttpResponse(const HttpRequest&)> Respond;
    std::string Proxy;
    float GivenUpAfter = 0; // seconds of silence

    Promise<HttpResponse> Send(const HttpRequest& request) override {
        Requests.push_back(request);
        const Promise<HttpResponse> response =
            Respond ? Promise<HttpResponse>::Resolved(Respond(request)) : Promise<HttpResponse>();
        Responses.push_back(response);
        return response;
    }

    void GiveUpSilent(float seconds) override { GivenUpAfter = seconds; }
    void UseProxy(const std::string& address) override { Proxy = address; }

    // Answers the oldest request that still waits.
    void Answer(int status, std::string body = "", Headers headers = {}) {
        Settle({.Status = status, .Headers = std::move(headers), .Body = std::move(body)});
    }
    void End(HttpEnd end) { Settle({.End = end}); }

    size_t WaitingCount() const {
        size_t count = 0;
        for (const Promise<HttpResponse>& response : Responses) count += response.IsPending();
        return count;
    }
    const HttpRequest& Last() const { return Requests.at(Requests.size() - 1); }
    // The value of a header of the last request, or an empty text.
    std::string Header(const std::string& name) const {
        for (const auto& [key, value] : Last().Headers)
            if (key == name) return value;
        return "";
    }

    void Settle(HttpResponse response) {
        for (size_t i = 0; i < Responses.size(); ++i)
            if (Responses[i].IsPending()) return Promise(Responses[i]).Resolve(std::move(response));
        throw std::logic_error("No request waits for an answer");
    }
};

} // namespace Palvo

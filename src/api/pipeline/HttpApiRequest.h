#pragma once

#include "api/contracts/IResponseHandler.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/contracts/BaseUrl.h"

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

namespace Palvo {

// How often a request is sent again after a failure, and how many seconds before the first, second ... time.
struct RetryPolicy {
    int Count = 0;
    std::function<float(int retry)> Wait; // none: at once
    std::function<void(const std::exception& reason, int retry)> OnRetry;
    bool IsPaid = false; // it is not sent again if the server may have carried it out
};

// What the pipeline must know about the messages that answer a request.
struct ResponseType {
    using Message = std::shared_ptr<const void>;

    std::string Name;
    const std::type_info* Type;
    const char* MediaType;                      // of the request's body too
    Message (*Decode)(const std::string& body); // an empty body gives a message at its defaults
    bool (*IsSuccess)(const void* message);
    uint32_t (*ErrorType)(const void* message);
    ResponseUpdates (*Updates)(const void* message);
};

// One call to a server.
struct HttpApiRequest {
    BaseUrl Base = BaseUrl::Universe;
    HttpMethod Method = HttpMethod::Get;
    std::string Path; // relative to the base address, with its query
    std::string Body;
    const ResponseType* Response = nullptr;
    RetryPolicy Retry;
    bool UsesSslPinning = true;
    bool ChecksToken = true; // the refresh of the token must not wait for itself
};

// A successful answer.
struct HttpApiAnswer {
    ResponseType::Message Data;
    HttpResponse Http;
};

} // namespace Palvo

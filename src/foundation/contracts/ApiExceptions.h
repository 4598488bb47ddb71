#pragma once

#include "core/Errors.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/contracts/BaseUrl.h"
#include "protocol/enumerations/ErrorCodes.h"

#include <exception>
#include <memory>
#include <string>
#include <typeinfo>
#include <utility>

// The ways in which a call to a server fails.
namespace Palvo {

// The server understood the request and refused it.
struct ApiResponseException : Error {
    explicit ApiResponseException(ErrorTypeEnum errorType, std::shared_ptr<const void> responseData = nullptr,
                                  const std::type_info& responseType = typeid(void))
        : Error("Api responded with success false and error type " + ToString(errorType)),
          ApiErrorType(errorType), _responseData(std::move(responseData)), _responseType(&responseType) {}

    ErrorTypeEnum ApiErrorType;

    // The refusing answer if it is of this kind, else null.
    template <class Response> const Response* ResponseData() const {
        return *_responseType == typeid(Response) ? static_cast<const Response*>(_responseData.get())
                                                  : nullptr;
    }

private:
    std::shared_ptr<const void> _responseData;
    const std::type_info* _responseType;
};

// The refusal that a failed call ended with, or null if it failed otherwise. It lives as long as the error.
inline const ApiResponseException* RefusalIn(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const ApiResponseException& refusal) {
        return &refusal;
    } catch (...) {
        return nullptr;
    }
}

struct ClientRequiresUpdateException : Error {
    ClientRequiresUpdateException() : Error("Client must upgrade!") {}
};

struct InvalidBaseUrlException : Error {
    explicit InvalidBaseUrlException(BaseUrl baseUrl)
        : Error("BaseUrl of type " + ToString(baseUrl) + " is not valid!"), InvalidBaseUrl(baseUrl) {}
    BaseUrl InvalidBaseUrl;
};

struct ServerDownException : Error {
    ServerDownException() : Error("Server is down") {}
};

// The request failed on its way, or the answer has an error status.
struct HTTPErrorException : Error {
    HTTPErrorException(int statusCode, const std::string& message) : Error(message), StatusCode(statusCode) {}
    int StatusCode; // 0 without an answer
};

// The answer is no message of the server's: it may come from a network on the way.
struct UnreadableAnswerException : Error {
    using Error::Error;
};

// Nobody can tell yet whether the server has carried out what it was asked for.
struct InDoubtException : HTTPErrorException {
    explicit InDoubtException(const std::string& message) : HTTPErrorException(0, message) {}
};

inline bool IsInDoubt(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const InDoubtException&) {
        return true;
    } catch (...) {
        return false;
    }
}

// Whether the player had too little to pay with. Builders and room are no payment: they also lack once the
// server has begun with what was asked for.
bool IsForTooLittle(ErrorTypeEnum refusal);

// Whether the server may have carried out a request that failed. Even one that is refused may have been:
// then it was refused for having been carried out before, when its answer was lost. Whoever has too little
// to pay with hears a plain no.
inline bool MayBeDone(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const HTTPErrorException& failure) {
        return failure.StatusCode == 0 || failure.StatusCode >= 500;
    } catch (const UnreadableAnswerException&) {
        return true;
    } catch (...) {
        const ApiResponseException* refusal = RefusalIn(error);
        return refusal && !IsForTooLittle(refusal->ApiErrorType);
    }
}

// What the player reads when a request ended badly. A status of 0 or 200 is not shown.
struct HTTPRequestErrorHandler {
    explicit HTTPRequestErrorHandler(std::string errorDetails) : Message(std::move(errorDetails)) {}
    explicit HTTPRequestErrorHandler(HttpEnd end, int statusCode = 0) {
        if (end == HttpEnd::Aborted)
            Message = "Cancelled by User.";
        else if (end == HttpEnd::ConnectionTimedOut || end == HttpEnd::TimedOut)
            Message = "User Connection Timed Out! Please check connection then try again. Sorry!";
        else
            Message = "An error " +
                      (statusCode == 0 || statusCode == 200 ? std::string() : std::to_string(statusCode)) +
                      " has occured! Sorry! Please Try again.";
    }
    std::string Message;
};

} // namespace Palvo

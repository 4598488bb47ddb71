#pragma once

#include "api/contracts/BaseUrl.h"
#include "core/Errors.h"
#include "engine/contracts/IHttpTransport.h"
#include "protocol/enumerations/ErrorCodes.h"

#include <string>
#include <utility>

// The ways in which a call to a server fails.
namespace Palvo {

// The server understood the request and refused it.
struct ApiResponseException : Error {
    explicit ApiResponseException(ErrorTypeEnum errorType)
        : Error("Api responded with success false and error type " + ToString(errorType)),
          ApiErrorType(errorType) {}
    ErrorTypeEnum ApiErrorType;
};

// The same with the answer that says so.
template <class Response> struct ApiResponseExceptionWith : ApiResponseException {
    ApiResponseExceptionWith(ErrorTypeEnum errorType, Response responseData)
        : ApiResponseException(errorType), ResponseData(std::move(responseData)) {}
    Response ResponseData;
};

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

#include "api/pipeline/HttpApiPipeline.h"

#include "api/contracts/ILumoraApiAccessTokenProvider.h"
#include "api/contracts/IRefreshTokenService.h"
#include "api/contracts/IRequestInfoService.h"
#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/records/ApiRoute.h"
#include "api/records/RequestNumbers.h"
#include "core/HttpDate.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/downtime/ServerDowntimeService.h"
#include "foundation/time/ServerDate.h"
#include "protocol/Responses.h"

#include <ctime>

namespace Palvo {
namespace {

constexpr float TimeoutSeconds = 61;
constexpr float SecondsToFinish = 5;

// The device's local time on a 12-hour clock: what the server reads.
std::string LocalTimeText(DateTime utc) {
    const auto seconds = time_t(utc.ToUnixSeconds());
    tm local{};
    localtime_r(&seconds, &local);
    char text[32];
    return std::string(text, strftime(text, sizeof text, "%Y-%m-%dT%I-%M-%S", &local));
}

bool HasAnswer(const HttpResponse& response) { return response.End == HttpEnd::Finished; }

} // namespace

// A request under way.
struct HttpApiPipeline::Sending {
    HttpApiRequest Request;
    HttpRequest Http;
    DateTime SentAt;
    uint64_t Number = 0;
    int Retries = 0;
    unsigned Session = 0;
    Promise<HttpApiAnswer> Result;
};

HttpApiPipeline::HttpApiPipeline(const Needs& needs)
    : _needs(needs), _silence(needs.Transport, needs.RequestInfo, needs.Timers) {
    const std::string proxy = Configuration::CurProxy();
    if (!proxy.empty()) _needs.Transport.UseProxy(proxy);
    needs.LogoutSignal.Subscribe(this, [this] { ++_session; });
}

Promise<HttpApiAnswer> HttpApiPipeline::Send(HttpApiRequest request) {
    const auto sending = std::make_shared<Sending>();
    sending->Session = _session;
    sending->Request = std::move(request);

    ServerDowntimeServiceExtentions::IsCurrentlyInDowntime(_needs.Downtime, _needs.Time.NtpUtcTime())
        .Then(this,
              [this](bool isDown) {
                  if (isDown) throw ServerDownException();
                  return _needs.RequestInfo->GetBaseApiUri();
              })
        .Then(this,
              [this, sending](const Ref<ApiRoute>& manifest) {
                  if (manifest->UpgradeRequired) throw ClientRequiresUpdateException();
                  sending->Http.Url = AddressOf(sending->Request, *manifest);
                  return sending->Request.ChecksToken
                             ? _needs.RefreshTokenService->CheckAndUpdateJwtExpiration()
                             : Promise<>::Resolved();
              })
        .Then(this,
              [this, sending] {
                  Complete(sending->Http, sending->Request);
                  Attempt(sending);
              })
        .Catch(this, [](const ServerDownException&) {}) // the client starts again: nobody waits any more
        .Catch(this, [sending](const std::exception_ptr& error) { sending->Result.Reject(error); });
    return sending->Result;
}

std::string HttpApiPipeline::AddressOf(const HttpApiRequest& request, const ApiRoute& manifest) {
    const std::string base = manifest.GetRoute(request.Base);
    // Without TLS there is no certificate to judge, and anybody on the way could read the token.
    const bool mustBePrivate = request.UsesSslPinning || request.Base != BaseUrl::Leaderboard;
    if (base.empty() || (mustBePrivate && !IsPrivateUri(base))) throw InvalidBaseUrlException(request.Base);
    return ResolveUri(base, request.Path);
}

void HttpApiPipeline::Complete(HttpRequest& http, const HttpApiRequest& request) {
    http.Method = request.Method;
    http.Body = request.Body;
    http.TimeoutSeconds = TimeoutSeconds;
    http.Headers = {
        {"Content-Length", std::to_string(request.Body.size())},
        {"Content-Type", request.Response->MediaType},
        {"Accept", request.Response->MediaType},
        {"User-Agent",
         "VeyraRealms-" + ToString(_needs.Application.Platform()) + "/" + _needs.Application.Version()},
        {"Accept-Language", ToString(_needs.Application.SystemLanguage())},
        {"X-Local-Time", LocalTimeText(_needs.Time.NtpUtcTime())},
    };
    const bool bearsToken = request.Base == BaseUrl::Universe || request.Base == BaseUrl::Auth;
    if (bearsToken && _needs.JwtProvider.HasJwt())
        http.Headers.emplace_back("Authorization", "Bearer " + _needs.JwtProvider.PlayerJwt());
    if (request.Base == BaseUrl::Lumora)
        http.Headers.emplace_back("x-access-token", _needs.LumoraToken.AccessToken());
    // Only a server on this very device may be spoken to without TLS, and it shows no certificate.
    if (request.UsesSslPinning && !http.Url.starts_with("http:")) {
        http.PinnedCertificate = Configuration::CurConfig().ServerCertificate.value_or("");
        // An absent certificate must fit no server, not every one.
        if (http.PinnedCertificate.empty()) http.PinnedCertificate = "none";
    }
}

void HttpApiPipeline::Attempt(const SendingRef& sending) {
    sending->SentAt = _needs.Time.SystemUtcTime();
    sending->Number = ++RequestNumbers::Last;
    const Promise<HttpResponse> response = _needs.Transport.Send(sending->Http);
    response.Progress(this, [sending](float progress) {
        if (progress > sending->Result.CurrentProgress() && progress <= 1)
            sending->Result.ReportProgress(progress);
    });
    response
        .Then(this,
              [this, sending](const HttpResponse& ended) {
                  Report(*sending, ended);
                  // Behind a gateway that has given up, or while nothing is heard of it, the server may still
                  // be at work. Whoever asks it at once whether something was paid for would hear that it was
                  // not.
                  const bool isAtWork = (ended.Status == 504 || ended.End == HttpEnd::TimedOut) &&
                                        sending->Request.Retry.IsPaid;
                  return (isAtWork ? _needs.Timers.Wait(this, SecondsToFinish) : Promise<>::Resolved())
                      .Then(this, [this, sending, ended] { OnEnded(sending, ended); });
              })
        .Catch(this, [sending](const std::exception_ptr& error) { sending->Result.Reject(error); });
}

void HttpApiPipeline::OnEnded(const SendingRef& sending, const HttpResponse& response) {
    if (sending->Session != _session) {
        // What it tells is about somebody else than who plays now.
        sending->Result.Reject(Error("The player has signed out"));
        return;
    }
    const int status = response.Status;
    if (response.End == HttpEnd::TimedOut && !response.WasOffline) _silence.OnSilence();
    if (CanRetry(*sending, response)) {
        Retry(sending, response);
        _needs.Connectivity.ShowSlowNetworkWarning();
    } else if (HasAnswer(response) && (status == 200 || status == 304)) {
        OnAnswered(*sending, response);
    } else {
        if (status == 401 || status == 403) _needs.LogoutSignal.Fire();
        Fail(*sending, HTTPErrorException(status, HTTPRequestErrorHandler(response.End, status).Message));
    }
}

void HttpApiPipeline::Report(const Sending& sending, const HttpResponse& response) {
    WebRequestInfo info;
    info.Url = sending.Http.Url;
    info.Method = sending.Http.Method;
    info.StartMs = sending.SentAt.ToUnixMilliseconds();
    info.EndMs = _needs.Time.SystemUtcTime().ToUnixMilliseconds();
    info.BytesIn = int32_t(response.Body.size());
    info.BytesOut = int32_t(sending.Http.Body.size());
    info.Code = HasAnswer(response) ? response.Status : 504;
    if (!response.IsSuccess()) info.Error = HasAnswer(response) ? response.StatusMessage : "Timed out";
    _needs.WebRequestInfoSignal.Fire(info);
}

bool HttpApiPipeline::CanRetry(const Sending& sending, const HttpResponse& response) const {
    const int status = response.Status;
    // Whatever fails on the way back has been carried out. Only a server that is away has done nothing.
    const bool mayBeDone =
        HasAnswer(response) ? status >= 500 && status != 503 : response.End != HttpEnd::ConnectionTimedOut;
    if (sending.Request.Retry.IsPaid && mayBeDone) return false;
    return !response.IsSuccess() && status != 401 && status != 403 && status != 404 &&
           (response.WasOffline || sending.Retries < sending.Request.Retry.Count);
}

void HttpApiPipeline::Retry(const SendingRef& sending, const HttpResponse& failure) {
    const RetryPolicy& policy = sending->Request.Retry;
    const int status = failure.Status;
    const int retry = failure.WasOffline ? std::max(sending->Retries, 1) : ++sending->Retries;
    sending->Http = sending->Http.After(failure);
    const Promise<> wait = policy.Wait ? _needs.Timers.Wait(this, policy.Wait(retry)) : Promise<>::Resolved();
    wait.Then(this,
              [this, sending, retry, status] {
                  TellOfRetry(*sending, retry, status);
                  Attempt(sending);
              })
        .Catch(this, [this, sending](const std::exception& error) {
            Fail(*sending, Error(std::string("Retry went wrong: ") + error.what()));
        });
}

void HttpApiPipeline::TellOfRetry(const Sending& sending, int retry, int status) const {
    if (!sending.Request.Retry.OnRetry) return;
    try {
        sending.Request.Retry.OnRetry(Error(status ? std::to_string(status) : ""), retry);
    } catch (const std::exception& error) {
        Log::Exception("_onRetry callback failed when retrying request: " + sending.Http.Url +
                           " \n Reason: " + error.what(),
                       "OnRetry Failure");
    }
}

void HttpApiPipeline::OnAnswered(const Sending& sending, const HttpResponse& response) {
    const ResponseType& type = *sending.Request.Response;
    ResponseType::Message message;
    try {
        message = type.Decode(response.Body);
    } catch (const std::exception& error) {
        const std::string text = std::string("Received incorrect response: ") + error.what();
        Log::Exception(text, "HttpApiRequest for " + type.Name);
        return Fail(sending, UnreadableAnswerException(text));
    }
    if (!type.IsSuccess(message.get()))
        return Fail(sending,
                    ApiResponseException(ErrorTypeOf(type.ErrorType(message.get())), message, *type.Type));
    NoteServerDate(_needs.Time, sending.SentAt, response);
    RequestNumbers::Use(sending.Number, ReadHttpDate(response.Header("date")));
    _needs.RequestInfo->GetResponseHandler().Use(type.Updates(message.get()));
    sending.Result.Resolve(HttpApiAnswer{message, response});
}

template <class E> void HttpApiPipeline::Fail(const Sending& sending, E error) {
    const std::exception_ptr failure = std::make_exception_ptr(std::move(error));
    const bool isRefusal = RefusalIn(failure) != nullptr; // then the network is well
    if (!isRefusal) _needs.Connectivity.ShowSlowNetworkWarning();
    if (sending.Request.Retry.IsPaid && !isRefusal && MayBeDone(failure))
        _needs.RequestInfo->GetResponseHandler().HandleLostAnswer();
    sending.Result.Reject(failure);
}

} // namespace Palvo

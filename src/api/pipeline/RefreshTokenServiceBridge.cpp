#include "api/pipeline/RefreshTokenServiceBridge.h"

#include "api/contracts/IApiClientLogin.h"
#include "api/records/ApiRoute.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {
namespace {

constexpr float LongestWaitForTheTime = 1; // seconds since the game was started
// A request and its next tries may be on their way for so long, and the server's clock may be ahead.
const TimeSpan LastMoments = TimeSpan::FromMinutes(3);

// Only the server's own word ends a session: one that restarts, is out of reach or too busy has not said
// anything.
bool IsRefused(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const HTTPErrorException& failure) {
        const int status = failure.StatusCode;
        return status >= 400 && status < 500 && status != 408 && status != 429;
    } catch (...) {
        return RefusalIn(error) != nullptr;
    }
}

} // namespace

Promise<> RefreshTokenServiceBridge::CheckAndUpdateJwtExpiration() {
    if (!_jwtProvider.HasJwt()) return Promise<>::Resolved();
    if (_jwtProvider.Expiration() - LastMoments > _time.NtpUtcTime()) {
        // By a clock that is slow, the token seems to last longer than it does.
        const auto isKnown = [this] {
            return _time.IsNtpTimeKnown() || _time.RealtimeSinceStartup() > LongestWaitForTheTime;
        };
        if (isKnown()) return Promise<>::Resolved();
        return _timers.Until(this, isKnown).Then(this, [this] { return CheckAndUpdateJwtExpiration(); });
    }
    if (_jwtProvider.RefreshToken().find_first_not_of(" \t\r\n") != std::string::npos)
        return RefreshJwt().Catch(this, [this](const std::exception_ptr& error) {
            // Until it ends, the old one will do.
            const bool lasts = _jwtProvider.HasJwt() && _jwtProvider.Expiration() > _time.NtpUtcTime();
            return lasts ? Promise<>::Resolved() : Promise<>::Rejected(error);
        });
    _logoutSignal.Fire();
    return Promise<>::Rejected(HTTPErrorException(401, HTTPRequestErrorHandler(HttpEnd::Error, 401).Message));
}

Promise<> RefreshTokenServiceBridge::RefreshJwt() {
    if (_refreshJwtPromise) return *_refreshJwtPromise;
    const Promise<> refreshed;
    _refreshJwtPromise = refreshed;
    _login.Refresh.Post()
        .Then(this,
              [this, refreshed](const Ref<PalvoJwt>& tokens) {
                  _refreshJwtPromise.reset();
                  _jwtProvider.SetJwt(tokens->Jwt, tokens->RefreshToken);
                  refreshed.Resolve();
              })
        .Catch(this, [this, refreshed](const std::exception_ptr& error) {
            _refreshJwtPromise.reset();
            Log::Exception(error, "RefreshTokenServiceBridge.RefreshJwt Request Failed!");
            if (IsRefused(error)) {
                _jwtProvider.SetJwt("", "");
                _logoutSignal.Fire();
            }
            refreshed.Reject(error);
        });
    return refreshed;
}

} // namespace Palvo

#pragma once

#include "api/contracts/IRefreshTokenService.h"
#include "core/Owner.h"

#include <optional>

namespace Palvo {

class IJwtProvider;
class ITime;
class PromiseTimerRunner;
struct IApiClientLogin;
struct LogoutSignal;

class RefreshTokenServiceBridge final : public IRefreshTokenService, private Owner {
public:
    RefreshTokenServiceBridge(IApiClientLogin& login, IJwtProvider& jwtProvider, ITime& time,
                              PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
        : _login(login), _jwtProvider(jwtProvider), _time(time), _timers(timers),
          _logoutSignal(logoutSignal) {}

    Promise<> CheckAndUpdateJwtExpiration() override;
    Promise<> RefreshJwt() override;

private:
    IApiClientLogin& _login;
    IJwtProvider& _jwtProvider;
    ITime& _time;
    PromiseTimerRunner& _timers;
    LogoutSignal& _logoutSignal;
    std::optional<Promise<>> _refreshJwtPromise; // the one under way
};

} // namespace Palvo

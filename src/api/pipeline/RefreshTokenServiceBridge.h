#pragma once

#include "api/contracts/IRefreshTokenService.h"
#include "core/Owner.h"

#include <optional>

namespace Palvo {

class IJwtProvider;
class ITime;
struct IApiClientLogin;
struct LogoutSignal;

class RefreshTokenServiceBridge final : public IRefreshTokenService, private Owner {
public:
    RefreshTokenServiceBridge(IApiClientLogin& login, IJwtProvider& jwtProvider, ITime& time,
                              LogoutSignal& logoutSignal)
        : _login(login), _jwtProvider(jwtProvider), _time(time), _logoutSignal(logoutSignal) {}

    Promise<> CheckAndUpdateJwtExpiration() override;
    Promise<> RefreshJwt() override;

private:
    IApiClientLogin& _login;
    IJwtProvider& _jwtProvider;
    ITime& _time;
    LogoutSignal& _logoutSignal;
    std::optional<Promise<>> _refreshJwtPromise; // the one under way
};

} // namespace Palvo

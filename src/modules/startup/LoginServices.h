#pragma once

#include "core/Owner.h"
#include "core/Ref.h"
#include "foundation/contracts/ISettings.h"
#include "modules/startup/Authentication.h"

#include <functional>

namespace Palvo::inline Api::inline Poco {
struct PalvoJwt;
}

namespace Palvo {

class IJwtProvider;
class Navigator;
struct IApiClientLogin;

// What the three services share: the kit's proof is exchanged for the game's tokens, which are kept.
class TokenExchange final : private Owner {
public:
    using Exchange = std::function<Promise<Ref<PalvoJwt>>(const std::string& proof)>;

    TokenExchange(LoginProviderEnum provider, ISignInKit& kit, Exchange exchange, IJwtProvider& jwtProvider,
                  ISettings& settings, Navigator& navigator);
    Promise<std::string> Login();
    // Leaves neither an account nor a token behind.
    Promise<std::string> LoginOrSignOut();

private:
    LoginProviderEnum _provider;
    ISignInKit& _kit;
    Exchange _exchange;
    IJwtProvider& _jwtProvider;
    ISettings& _settings;
    Navigator& _navigator;
};

class GoogleLoginService final : public IGoogleLoginService {
public:
    GoogleLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider, ISettings& settings,
                       Navigator& navigator, IGoogleSignIn& kit);
    Promise<std::string> Login() override { return _exchange.LoginOrSignOut(); }
    Promise<> Logout() override { return _kit.SignOut(); }

private:
    IGoogleSignIn& _kit;
    TokenExchange _exchange;
};

class FacebookLoginService final : public IFacebookLoginService {
public:
    FacebookLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider, ISettings& settings,
                         Navigator& navigator, IFacebookSignIn& kit);
    Promise<std::string> Login() override { return _exchange.LoginOrSignOut(); }
    Promise<> Logout() override { return _kit.SignOut(); }

private:
    IFacebookSignIn& _kit;
    TokenExchange _exchange;
};

class AppleLoginService final : public IAppleLoginService {
public:
    AppleLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider, ISettings& settings,
                      Navigator& navigator, IAppleSignIn& kit);
    Promise<std::string> Login() override { return _exchange.Login(); }
    Promise<> Logout() override { return Promise<>::Resolved(); }

private:
    TokenExchange _exchange;
};

} // namespace Palvo

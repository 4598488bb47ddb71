/*
 * Exchanges the proof from a provider's sign-in kit for the game's own tokens. TokenExchange holds
 * the shared steps: ask the kit, post the proof, store the tokens and remember the provider. The
 * Google, Facebook and Apple services differ in the kit, the enum value and the API route they
 * pass to it.
 */
#include "modules/startup/LoginServices.h"

#include "api/contracts/IApiClientLogin.h"
#include "api/records/ApiRoute.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IJwtProvider.h"
#include "screens/Navigator.h"

namespace Palvo {

TokenExchange::TokenExchange(LoginProviderEnum provider, ISignInKit& kit, Exchange exchange,
                             IJwtProvider& jwtProvider, ISettings& settings, Navigator& navigator)
    : _provider(provider), _kit(kit), _exchange(std::move(exchange)), _jwtProvider(jwtProvider),
      _settings(settings), _navigator(navigator) {}

Promise<std::string> TokenExchange::Login() {
    return _kit.SignIn()
        .Then(this,
              [this](const std::string& proof) {
                  const Promise<Ref<PalvoJwt>> answer = _exchange(proof);
                  // The navigator and the next step get the same promise, so what the navigator
                  // keeps is tied to the server's answer and not to the kit's dialog before it.
                  _navigator.KeepUntil(answer);
                  return answer;
              })
        .Then(this, [this](const Ref<PalvoJwt>& answer) {
            AttributionEvents::Log("SignedIn");
            // Reached only when both the kit and the server succeeded. If either fails, Login
            // leaves the stored tokens and the last used provider as they were.
            _jwtProvider.SetJwt(answer->Jwt, answer->RefreshToken);
            _settings.SetLastUsedLoginProvider(_provider);
            return answer->Jwt;
        });
}

// Unlike Login alone, a failure here also signs out of the kit and overwrites both stored tokens
// with empty strings. The original error is passed on, so callers still learn why the login
// failed.
Promise<std::string> TokenExchange::LoginOrSignOut() {
    return Login().Catch(this, [this](const std::exception_ptr& error) {
        // The sign-out is not waited for, and its own failure is swallowed so that it cannot
        // replace the login error.
        _kit.SignOut().Catch(this, [](const std::exception&) {});
        _jwtProvider.SetJwt("", "");
        return Promise<std::string>::Rejected(error);
    });
}

GoogleLoginService::GoogleLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider, ISettings& settings,
                                       Navigator& navigator, IGoogleSignIn& kit)
    : _kit(kit),
      _exchange(
          LoginProviderEnum::Google, kit, [&api](const std::string& proof) { return api.Google.Post(proof); },
          jwtProvider, settings, navigator) {}

FacebookLoginService::FacebookLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider,
                                           ISettings& settings, Navigator& navigator, IFacebookSignIn& kit)
    : _kit(kit), _exchange(
                     LoginProviderEnum::Facebook, kit,
                     [&api](const std::string& proof) { return api.Facebook.Post(proof); }, jwtProvider,
                     settings, navigator) {}

AppleLoginService::AppleLoginService(IApiClientLogin& api, IJwtProvider& jwtProvider, ISettings& settings,
                                     Navigator& navigator, IAppleSignIn& kit)
    : _exchange(
          LoginProviderEnum::Apple, kit, [&api](const std::string& proof) { return api.Apple.Post(proof); },
          jwtProvider, settings, navigator) {}

} // namespace Palvo

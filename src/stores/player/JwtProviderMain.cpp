/*
 * Keeps the player's token and refresh token in the preferences and answers questions about the
 * token from its payload. The payload is parsed at the first question and the result is cached
 * until SetJwt stores another token. From it come the player id, the expiry time and replacement
 * routes for base addresses. A missing or unreadable token yields default claims instead of an
 * error.
 */
#include "stores/player/JwtProviderMain.h"

#include "core/Base64.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/IPreferences.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Palvo {
namespace {

// Tokens already stored on devices are found by this name, so changing it would lose them. Unlike
// the key of the main token, it is the same on every platform.
constexpr const char* RefreshTokenKey = "palvoplayerrefreshtoken";

// The second of the token's three parts, in the alphabet for addresses and without padding.
nlohmann::json PayloadOf(const std::string& jwt) {
    // Without a first dot, find gives npos and adding 1 wraps it to 0, which is what the next line
    // tests for.
    const size_t start = jwt.find('.') + 1, end = jwt.find('.', start);
    if (start == 0 || end == jwt.npos) throw Error("The token does not have three parts");
    std::string payload = jwt.substr(start, end - start);
    std::replace(payload.begin(), payload.end(), '-', '+');
    std::replace(payload.begin(), payload.end(), '_', '/');
    // Base64 text is filled up to a multiple of four: 6 characters get 2 signs and 8 get none,
    // thanks to the outer remainder.
    payload.append((4 - payload.size() % 4) % 4, '=');
    return nlohmann::json::parse(FromBase64(payload));
}

// JSON keys are matched by exact case, so the name is put in lower case before the lookup.
std::string ClaimOf(BaseUrl baseUrl) {
    std::string name = ToString(baseUrl) + "rt";
    std::transform(name.begin(), name.end(), name.begin(), [](char c) { return char(std::tolower(c)); });
    return name;
}

} // namespace

JwtProviderMain::JwtProviderMain(IPreferences& preferences, IApplication& application)
    : _preferences(preferences),
      _jwtStorageKey(application.Platform() == ApplicationPlatform::IPhonePlayer ? "palvoplayerjwtIOS"
                                                                                 : "palvoplayerjwt") {}

std::string JwtProviderMain::PlayerJwt() { return _preferences.GetString(_jwtStorageKey, ""); }

std::string JwtProviderMain::RefreshToken() { return _preferences.GetString(RefreshTokenKey, ""); }

void JwtProviderMain::SetJwt(const std::string& jwt, const std::string& refreshToken) {
    _preferences.SetString(_jwtStorageKey, jwt);
    _preferences.SetString(RefreshTokenKey, refreshToken);
    _preferences.Save();
    // The cached claims must go before the event is raised, or a listener asking for the expiry
    // would get that of the old token.
    _claims.reset();
    OnPlayerJwtChanged.Raise();
}

bool JwtProviderMain::HasRouteOverride(BaseUrl baseUrl, std::string& routeOverride) {
    const std::string* route = CurrentClaims().Routes.Find(baseUrl);
    // The output is emptied when there is no route, so the caller never keeps a text from an
    // earlier call.
    routeOverride = route ? *route : "";
    return route;
}

const JwtProviderMain::Claims& JwtProviderMain::CurrentClaims() {
    if (!_claims) _claims = Read(PlayerJwt());
    return *_claims;
}

// A token that cannot be read counts as expired, which renews it or signs the player out.
JwtProviderMain::Claims JwtProviderMain::Read(const std::string& jwt) {
    Claims claims;
    if (jwt.empty()) return claims;
    try {
        const nlohmann::json payload = PayloadOf(jwt);
        // A claim that is missing or is not a string gives no value, so one odd claim does not
        // spoil the others.
        const auto text = [&](const std::string& claim) {
            const auto found = payload.find(claim);
            return found != payload.end() && found->is_string() ? std::optional(found->get<std::string>())
                                                                : std::nullopt;
        };
        claims.PlayerId = text("nameid");
        const auto end = payload.find("exp");
        if (end != payload.end() && end->is_number_integer())
            claims.Expiration = DateTime::FromUnixSeconds(end->get<int64_t>());
        // The player's tokens will be sent there, so the way must be private.
        for (const EnumerationTable::Member& member : TableOf<BaseUrl>().Members()) {
            const std::string route = AbsoluteUri(text(ClaimOf(BaseUrl(member.Value))).value_or(""));
            if (!route.empty() && IsPrivateUri(route)) claims.Routes.Set(BaseUrl(member.Value), route);
        }
    } catch (const std::exception&) {
        Log::Exception("The stored token cannot be read", "JwtProviderMain.Read"); // and is not for the log
        // Returns fresh claims, not the partly filled ones, so a failure halfway leaves no player
        // id or route behind.
        return Claims();
    }
    return claims;
}

} // namespace Palvo

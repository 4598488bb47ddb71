#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Palvo {

// The client's start-up configuration, from the file config.json. Signing in may change the two API addresses; a
// reset of the client keeps such changes.
struct Configuration {
    std::optional<std::string> BaseAuthAPIUrl;
    std::optional<std::string> BaseUniverseAPIUrl;
    std::optional<std::string> BaseAssetUrl;
    std::optional<std::string> ApiManifestUrl;
    std::optional<std::string> Proxy;
    std::optional<std::string> ServerCertificate;  // PEM: the key that the game server must have
    std::optional<std::string> GooglePlayStoreUri; // store pages, when the manifest names none
    std::optional<std::string> AppleAppStoreUri;
    std::optional<std::string> ContentHostUrl;       // of the pages that the game links to
    std::optional<std::string> LumoraApiAccessToken; // identifies the game to the card partner
    // Where open vector tiles of the map come from: an address with {z}, {x}, {y} and, where the service
    // wants it, {token}.
    std::optional<std::string> MapTilesUrl;
    int MapTilesDeepestZoom = 16;              // from 12 on; the map cuts its own tiles out of larger ones
    std::optional<std::string> MapTilesNotice; // what a corner of the map says of its data
    std::optional<std::string>
        MapTilesDocument; // in place of these three, the address of a TileJSON document
    std::optional<std::string> MapTilesAccessToken;
    std::optional<std::string> RemoteSettingsUrl; // a JSON document; without one the defaults count
    std::optional<std::string> SignalsUrl;        // a WebSocket that tells what has changed
    std::optional<std::string> PrizeMailbox;      // where players write to who have won money
    std::vector<std::string> WebViewHosts;        // whose pages links may open inside the game
    bool UseFakeAds = false;                      // a question in place of an ad, for trying the game
    bool UseFakePermissions = false;              // ... and in place of what the system lets the game do
    bool LocalLogsEnabled = false;
    // The names of AttributionEvents, with the tokens that the operator's account has for them.
    std::unordered_map<std::string, std::string> AttributionTokens;
    // "latitude,longitude": where players without a base begin on a device that has no positioning.
    std::optional<std::string> StartPlace;
    // The time server, and its address for when its name cannot be looked up.
    std::string NtpServer = "time.nist.gov";
    std::string NtpFallbackAddress = "129.6.15.28";
    uint16_t NtpPort = 123;

    static Configuration& CurConfig();
    static std::string CurBaseAuthAPIUrl() { return CurConfig().BaseAuthAPIUrl.value_or(""); }
    static std::string CurBaseUniverseAPIUrl() { return CurConfig().BaseUniverseAPIUrl.value_or(""); }
    static std::string CurBaseAssetUrl() { return CurConfig().BaseAssetUrl.value_or(""); }
    static std::string CurApiManifestUrl() { return CurConfig().ApiManifestUrl.value_or(""); }
    static std::string CurProxy() { return CurConfig().Proxy.value_or(""); }
    static std::string CurContentHostUrl() { return CurConfig().ContentHostUrl.value_or(""); }
    static bool CurLocalLogsEnabled() { return CurConfig().LocalLogsEnabled; }

    // Text that cannot be read counts as an empty configuration.
    static Configuration Parse(const std::string& text);
};

} // namespace Palvo

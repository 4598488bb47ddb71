#include "foundation/Configuration.h"

#include <nlohmann/json.hpp>

namespace Palvo {
namespace {

template <class Value = std::string, class Member>
void ReadMember(const nlohmann::json& file, const char* name, Member& member) {
    const auto found = file.find(name);
    if (found != file.end() && !found->is_null()) member = found->get<Value>();
}

} // namespace

Configuration& Configuration::CurConfig() {
    static Configuration config = Parse("");
    return config;
}

Configuration Configuration::Parse(const std::string& text) {
    try {
        const nlohmann::json file = nlohmann::json::parse(text);
        if (file.is_object()) {
            Configuration config;
            ReadMember(file, "BaseAuthAPIUrl", config.BaseAuthAPIUrl);
            ReadMember(file, "BaseUniverseAPIUrl", config.BaseUniverseAPIUrl);
            ReadMember(file, "BaseAssetUrl", config.BaseAssetUrl);
            ReadMember(file, "ApiManifestUrl", config.ApiManifestUrl);
            ReadMember(file, "Proxy", config.Proxy);
            ReadMember(file, "ContentHostUrl", config.ContentHostUrl);
            ReadMember(file, "LumoraApiAccessToken", config.LumoraApiAccessToken);
            ReadMember(file, "ServerCertificate", config.ServerCertificate);
            ReadMember(file, "GooglePlayStoreUri", config.GooglePlayStoreUri);
            ReadMember(file, "AppleAppStoreUri", config.AppleAppStoreUri);
            ReadMember(file, "RemoteSettingsUrl", config.RemoteSettingsUrl);
            ReadMember(file, "MapTilesUrl", config.MapTilesUrl);
            ReadMember<int>(file, "MapTilesDeepestZoom", config.MapTilesDeepestZoom);
            ReadMember(file, "MapTilesNotice", config.MapTilesNotice);
            ReadMember(file, "MapTilesDocument", config.MapTilesDocument);
            ReadMember(file, "MapTilesAccessToken", config.MapTilesAccessToken);
            ReadMember(file, "StartPlace", config.StartPlace);
            ReadMember(file, "SignalsUrl", config.SignalsUrl);
            ReadMember(file, "PrizeMailbox", config.PrizeMailbox);
            ReadMember<std::vector<std::string>>(file, "WebViewHosts", config.WebViewHosts);
            ReadMember<bool>(file, "UseFakeAds", config.UseFakeAds);
            ReadMember<bool>(file, "UseFakePermissions", config.UseFakePermissions);
            ReadMember<bool>(file, "LocalLogsEnabled", config.LocalLogsEnabled);
            ReadMember<std::unordered_map<std::string, std::string>>(file, "AttributionTokens",
                                                                     config.AttributionTokens);
            ReadMember(file, "NtpServer", config.NtpServer);
            ReadMember(file, "NtpFallbackAddress", config.NtpFallbackAddress);
            ReadMember<uint16_t>(file, "NtpPort", config.NtpPort);
            return config;
        }
    } catch (const nlohmann::json::exception&) {
    }
    Configuration empty;
    empty.ApiManifestUrl = "";
    empty.BaseAssetUrl = "";
    return empty;
}

} // namespace Palvo

/*
 * Loads remote settings in two steps: first the document kept in the preferences, then the one
 * fetched from the configured address. Questions wait for _isSetup, which a readable kept document
 * resolves at once, so that they need not wait for the network.
 */
#include "foundation/settings/EngineRemoteSettings.h"

#include "core/Log.h"
#include "engine/contracts/IHttpTransport.h"
#include "engine/contracts/IPreferences.h"
#include "foundation/Configuration.h"
#include "foundation/ReadJson.h"

namespace Palvo {
namespace {
const std::string KeptDocumentKey = "RemoteSettings";
}

EngineRemoteSettings::EngineRemoteSettings(IHttpTransport& transport, IPreferences& preferences) {
    if (Read(preferences.GetString(KeptDocumentKey, ""))) _isSetup.Resolve();
    const std::optional<std::string>& address = Configuration::CurConfig().RemoteSettingsUrl;
    if (!address) {
        // With no address nothing will be fetched, so the values at hand are final.
        _isSetup.Resolve();
        return;
    }
    transport.Send({.Url = *address}).Then(this, [this, &preferences](const HttpResponse& response) {
        // Only a document that could be read replaces the kept one, so a broken answer does not
        // cost the next run its settings.
        if (response.IsSuccess() && Read(response.Body))
            preferences.SetString(KeptDocumentKey, response.Body);
        _isSetup.Resolve();
    });
}

bool EngineRemoteSettings::Read(const std::string& document) {
    if (document.empty()) return false;
    try {
        // Filled apart from _values, so that a failed read leaves those untouched.
        Values values;
        ReadJson(document, values);
        _values = values;
        return true;
    } catch (const nlohmann::json::exception& error) {
        Log::Exception(error, "EngineRemoteSettings cannot read the settings");
        return false;
    }
}

template <class T> Promise<T> EngineRemoteSettings::Ask(T Values::*value) {
    // The value is read when the promise continues, not when the question is asked.
    return _isSetup.Then(this, [this, value] { return _values.*value; });
}

Promise<float> EngineRemoteSettings::MatchmakingInterstitialsReshowDelay() {
    return Ask(&Values::MatchmakingInterstitialsReshowDelay);
}
Promise<int32_t> EngineRemoteSettings::MatchmakingInterstitialsTriggerAmount() {
    return Ask(&Values::MatchmakingInterstitialsTriggerAmount);
}
Promise<bool> EngineRemoteSettings::MatchmakingInterstitialsEnabled() {
    return Ask(&Values::MatchmakingInterstitialsEnabled);
}

} // namespace Palvo

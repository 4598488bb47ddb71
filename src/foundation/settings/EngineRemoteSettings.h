#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IRemoteSettings.h"

#include <string>

namespace Palvo {

class IHttpTransport;
class IPreferences;

// Fetches the settings once a run from the address in the configuration. What an earlier run has fetched
// counts until then, and the defaults count for what the document lacks.
class EngineRemoteSettings final : public IRemoteSettings, private Owner {
public:
    EngineRemoteSettings(IHttpTransport& transport, IPreferences& preferences);

    Promise<float> MatchmakingInterstitialsReshowDelay() override;
    Promise<int32_t> MatchmakingInterstitialsTriggerAmount() override;
    Promise<bool> MatchmakingInterstitialsEnabled() override;

private:
    struct Values {
        float MatchmakingInterstitialsReshowDelay = 5;
        int32_t MatchmakingInterstitialsTriggerAmount = 2;
        bool MatchmakingInterstitialsEnabled = false;
    };
    bool Read(const std::string& document);
    template <class T> Promise<T> Ask(T Values::*value);

    Values _values;
    Promise<> _isSetup;
};

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "modules/outside/ads/IAdNetwork.h"

namespace Palvo {

class AdVerification;
class AdViewModel;
class IHttpTransport;
class PromiseTimerRunner;

// Where the device has no ad network: the local server plays its part, and the ad is a page of the game's
// own.
class LocalAdNetwork final : public IAdNetwork, private Owner {
public:
    LocalAdNetwork(IHttpTransport& transport, AdVerification& verification, AdViewModel& page,
                   PromiseTimerRunner& timers);

    void Load() override;
    bool IsReady() override { return _isReady; }
    void Show(const std::string& payload) override;

private:
    // Networks call the game's server until it answers.
    Promise<> Confirm(const std::string& payload);
    void Reward();
    void Close();
    void Hide();

    IHttpTransport& _transport;
    AdVerification& _verification;
    AdViewModel& _page;
    PromiseTimerRunner& _timers;
    bool _isReady = false;
    bool _isLoading = false;
    bool _willFail = false; // to show itself
    bool _isOver = false;   // and its reward is due
    int _shown = 0;         // so many
    Scope _showing;
};

} // namespace Palvo

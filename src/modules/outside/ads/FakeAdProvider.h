#pragma once

#include "stores/shop/AdBonuses.h"

namespace Palvo {

class AdVerification;
class IDialogService;
class IJwtProvider;

// For trying the game without an ad network: a question in place of the video.
class FakeAdProvider final : public AdBonuses {
public:
    FakeAdProvider(IApiClientPlayer& api, IDialogService& dialogService, IJwtProvider& jwtProvider,
                   AdVerification& verification, PromiseTimerRunner& timers)
        : AdBonuses(api, timers), _dialogService(dialogService), _jwtProvider(jwtProvider),
          _verification(verification) {}

    Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(true); }
    Promise<> ShowAd(const std::string& adInstanceId, const PlayerPlace& asked) override;

private:
    IDialogService& _dialogService;
    IJwtProvider& _jwtProvider;
    AdVerification& _verification;
};

} // namespace Palvo

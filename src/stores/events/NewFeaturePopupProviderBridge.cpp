#include "stores/events/NewFeaturePopupProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/player/Player.h"
#include "core/Errors.h"

namespace Palvo {

NewFeaturePopupProviderBridge::NewFeaturePopupProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                                             LogoutSignal& logoutSignal)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
}

Promise<bool> NewFeaturePopupProviderBridge::HasNewFeaturePopup() {
    return WhenSetup([this] { return _pending != nullptr; });
}

Promise<Ref<NewFeaturePopup>> NewFeaturePopupProviderBridge::GetLatestNewFeaturePopup() {
    return WhenSetup([this] {
        if (!_pending) throw Error("No latest new feature popup!");
        return std::exchange(_pending, nullptr);
    });
}

Promise<> NewFeaturePopupProviderBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(player->LatestNewFeature); });
}

void NewFeaturePopupProviderBridge::Setup(const Ref<NewFeaturePopup>& newFeaturePopup) {
    _pending = newFeaturePopup;
    FinishSetup();
}

} // namespace Palvo

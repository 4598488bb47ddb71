#pragma once

#include "stores/Store.h"
#include "stores/events/INewFeaturePopupProvider.h"

namespace Palvo {

struct IApiClientPlayer;

class NewFeaturePopupProviderBridge final : public INewFeaturePopupProvider, private Store {
public:
    NewFeaturePopupProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                  LogoutSignal& logoutSignal);

    Promise<bool> HasNewFeaturePopup() override;
    Promise<Ref<NewFeaturePopup>> GetLatestNewFeaturePopup() override;
    Promise<> Setup() override;
    void Setup(const Ref<NewFeaturePopup>& newFeaturePopup) override;

private:
    IApiClientPlayer& _api;
    Ref<NewFeaturePopup> _pending; // until somebody takes it
};

} // namespace Palvo

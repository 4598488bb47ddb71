#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/player/Player.h"
#include "stores/StandIn.h"
#include "stores/events/INewFeaturePopupProvider.h"

namespace Palvo {

class NewFeatureStandIn final : public INewFeaturePopupProvider, private Store {
public:
    NewFeatureStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<bool> HasNewFeaturePopup() override {
        return WhenSetup([this] { return _popup != nullptr; });
    }
    Promise<Ref<NewFeaturePopup>> GetLatestNewFeaturePopup() override {
        return WhenSetup([this] { return std::exchange(_popup, nullptr); });
    }
    Promise<> Setup() override {
        return Refresh([this] { return _api.Get(); },
                       [this](const Ref<PlayerRetrieve>& player) { Setup(player->LatestNewFeature); });
    }
    void Setup(const Ref<NewFeaturePopup>& newFeaturePopup) override {
        _popup = newFeaturePopup;
        FinishSetup();
    }

private:
    IApiClientPlayer& _api;
    Ref<NewFeaturePopup> _popup;
};

} // namespace Palvo

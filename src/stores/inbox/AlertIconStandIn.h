#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/player/Player.h"
#include "stores/Lists.h"
#include "stores/StandIn.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {

class AlertIconStandIn final : public IAlertIconService, private Store {
public:
    AlertIconStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    void Setup(const std::vector<Ref<AlertIcon>>& alertIcons) override {
        _icons = alertIcons;
        FinishSetup();
    }
    Promise<> Setup() override {
        return Refresh([this] { return _api.Get(); },
                       [this](const Ref<PlayerRetrieve>& player) { Setup(player->AlertIcons); });
    }
    void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>& alertIconsToUpdate) override {
        _icons = Merged(_icons, alertIconsToUpdate, &AlertIcon::AlertType);
        for (const Ref<AlertIcon>& icon : alertIconsToUpdate)
            (icon->IsActive() ? OnAlertIconActivated : OnAlertIconDeactivated).Raise(icon->AlertType);
    }
    Promise<> DismissAlertIcons(const std::vector<AlertTypeEnum>& alertTypesToDismiss) override {
        std::erase_if(_icons, [&](const Ref<AlertIcon>& icon) {
            return std::ranges::count(alertTypesToDismiss, icon->AlertType) > 0;
        });
        for (const AlertTypeEnum type : alertTypesToDismiss) OnAlertIconDeactivated.Raise(type);
        return _api.Alerts.Deactivate.Put(alertTypesToDismiss);
    }
    Promise<int32_t> CheckActiveAlertIcons(const std::vector<AlertTypeEnum>& alertTypes) override {
        return WhenSetup([this, alertTypes] {
            return int32_t(std::ranges::count_if(_icons, [&](const Ref<AlertIcon>& icon) {
                return icon->IsActive() && std::ranges::count(alertTypes, icon->AlertType);
            }));
        });
    }
    void AddToDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}
    void RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}

private:
    IApiClientPlayer& _api;
    std::vector<Ref<AlertIcon>> _icons;
};

} // namespace Palvo
